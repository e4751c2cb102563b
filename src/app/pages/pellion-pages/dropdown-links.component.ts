import { Component, input, output } from '@angular/core';

import type { MenuEntry } from '../../../records/theme';
import { linkEntries } from '../../components/link-list/link-entries';

/** The links that an entry of the feature menu holds. */
@Component({
  selector: 'app-dropdown-links',
  standalone: false,
  styles: `
    :host {
      display: block;
      padding-inline-start: 24px;
      background: var(--ground);
    }
  `,
  template: `
    <app-sortable [list]="links()" (moved)="changed.emit()">
      @for (link of links(); track $index) {
        <app-text-row label="Title" placeholder="name" [value]="link.title" (valueChange)="link.title = $event; changed.emit()">
          <ion-button end slot="end" icon="return-left" [attr.aria-label]="'Move out ' + link.title" (click)="leave.emit($index)" />
          <ion-button end slot="end" icon="brush" [attr.aria-label]="'Edit ' + link.title" (click)="entries.edit($index)" />
          <ion-reorder end slot="end" />
        </app-text-row>
      }
    </app-sortable>
    <ion-item lines="none">
      <ion-button slot="end" icon="add-circle" aria-label="Add links to this entry" (click)="add.emit()" />
    </ion-item>
  `,
})
export class DropdownLinksComponent {
  /** An entry that has just been picked has no list of its own yet. */
  readonly links = input.required({ transform: (links: MenuEntry[] | undefined) => links ?? [] });
  readonly changed = output();
  readonly add = output();
  /** The link at this place wants to stand in the menu itself. */
  readonly leave = output<number>();
  readonly entries = linkEntries(this.links, () => false, { changed: () => this.changed.emit(), home: () => {} });
}
