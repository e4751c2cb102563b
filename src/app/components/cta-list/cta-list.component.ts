import { Component, inject, input } from '@angular/core';

import type { ContentCta } from '../../../records/content';
import { Overlays } from '../../services/overlays/overlays.service';
import { entryList } from '../entries/entry-list';

/** The buttons under content or a sequence, which staff arrange in its editor. */
@Component({
  selector: 'app-cta-list',
  standalone: false,
  template: `
    <app-entries noun="call to action" folds [open]="false" [heading]="heading()" [entries]="entries">
      @for (call of ctas(); track $index) {
        <app-entry-row noun="call to action" [entries]="entries" [place]="$index">
          @if (call.icon) {
            <ion-icon start slot="start" [name]="call.icon" />
          }
          <h2>{{ call.cta }} - {{ call.route }} -</h2>
          <p>{{ call.position }}</p>
        </app-entry-row>
      }
    </app-entries>
  `,
  styles: ':host { display: contents; }', // the section itself is the part of the page's layout
})
export class CtaListComponent {
  private readonly overlays = inject(Overlays);
  readonly heading = input.required<string>();
  readonly ctas = input.required<ContentCta[]>();

  readonly entries = entryList<ContentCta>(
    () => this.ctas(),
    (cta) => {
      const load = () => import('../../pages/content-cta-crud/content-cta-crud.page').then((file) => file.ContentCtaCrudPage);
      return this.overlays.openModal(load, { mode: cta ? 'edit' : 'add', cta });
    },
  );
}
