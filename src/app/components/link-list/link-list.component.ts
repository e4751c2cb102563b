import { booleanAttribute, Component, inject, input, output } from '@angular/core';

import type { MenuEntry } from '../../../records/theme';
import { Pickers } from '../../services/overlays/pickers.service';
import { type EntryAnswer, entryList } from '../entries/entry-list';

/** Links that staff arrange: dragged, edited and deleted in the list itself, which the page stores. */
@Component({
  selector: 'app-link-list',
  standalone: false,
  template: `
    <app-sortable [list]="links()" (moved)="changed.emit()">
      @for (link of links(); track $index) {
        <app-entry-row noun="link" [entries]="entries" [place]="$index">
          <ion-icon start slot="start" [name]="link.icon" />{{ link.title }}
        </app-entry-row>
      } @empty {
        <ion-item><ion-icon slot="start" name="remove-circle" /><ion-label>None</ion-label></ion-item>
      }
    </app-sortable>
  `,
})
export class LinkListComponent {
  private readonly pickers = inject(Pickers);
  readonly links = input.required<MenuEntry[]>();
  /** The links may hold others, and one of them can become the home page. */
  readonly top = input(false, { transform: booleanAttribute });
  readonly changed = output();
  /** Staff want this link's page as the home page. */
  readonly home = output<MenuEntry>();

  readonly entries = entryList<MenuEntry>(
    () => this.links(),
    (link) => this.edit(link),
    () => this.changed.emit(),
  );

  private async edit(link?: MenuEntry): Promise<EntryAnswer<MenuEntry> | undefined> {
    const answer = link && (await this.pickers.editLink(link, this.top()));
    if (answer?.role !== 'home') return answer;
    this.home.emit(answer.data);
    return { role: 'edit', data: answer.data };
  }
}
