import { booleanAttribute, Component, inject, input, output } from '@angular/core';

import type { MenuEntry } from '../../../records/theme';
import { LinksService } from '../../services/auth/links.service';
import { linkEntries } from './link-entries';

/** Links that staff arrange: dragged, edited and deleted in the list itself, which the page stores. */
@Component({
  selector: 'app-link-list',
  standalone: false,
  template: `
    <app-sortable [list]="links()">
      @for (link of links(); track $index) {
        <app-entry-row noun="link" [entries]="entries" [place]="$index">
          @if (!plain()) {
            <ion-icon start slot="start" [name]="link.icon" />
          }
          {{ link.title || 'none' }}
          @if (!link.title) {
            <p>{{ link.route }}</p>
          }
          @if (opens()) {
            <ion-button end slot="end" icon="open" [attr.aria-label]="'Open ' + link.title" (click)="linksService.follow(link.route)" />
          }
        </app-entry-row>
      } @empty {
        <ion-item>
          @if (!none()) {
            <ion-icon slot="start" name="remove-circle" />
          }
          <ion-label>{{ none() || 'None' }}</ion-label>
        </ion-item>
      }
    </app-sortable>
  `,
})
export class LinkListComponent {
  readonly linksService = inject(LinksService);
  readonly links = input.required<MenuEntry[]>();
  /** The links may hold others, and one of them can become the home page. */
  readonly top = input(false, { transform: booleanAttribute });
  /** Without icons. */
  readonly plain = input(false, { transform: booleanAttribute });
  /** Each row leads to its page. */
  readonly opens = input(false, { transform: booleanAttribute });
  /** What an empty list is for. */
  readonly none = input('');
  /** A link has been edited or deleted; the order alone tells itself. */
  readonly changed = output();
  readonly home = output<MenuEntry>();

  readonly entries = linkEntries(this.links, this.top, {
    changed: () => this.changed.emit(),
    home: (link) => this.home.emit(link),
  });
}
