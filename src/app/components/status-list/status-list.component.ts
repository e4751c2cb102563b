import { Component, inject, input } from '@angular/core';

import type { OrderStatus } from '../../../records/checkout-settings';
import { Overlays } from '../../services/overlays/overlays.service';
import { entryList } from '../entries/entry-list';

/** The steps of a workflow in their order. The list itself is changed; the page stores it. */
@Component({
  selector: 'app-status-list',
  standalone: false,
  styles: ':host { display: contents; }', // the section itself is the part of the page's layout
  template: `
    <app-entries noun="status" [heading]="title()" [none]="none()" [warning]="warning()" [entries]="entries">
      @for (status of statuses(); track $index) {
        <app-entry-row noun="status" [entries]="entries" [place]="$index">
          <ion-icon
            start
            slot="start"
            [name]="status.notify ? 'notifications' : 'notifications-off'"
            [attr.aria-label]="status.notify ? 'notifies' : 'does not notify'"
          />
          <h2>{{ $index + 1 }} - {{ status.name }}</h2>
          <p>{{ status.description }}</p>
        </app-entry-row>
      }
    </app-entries>
  `,
})
export class StatusListComponent {
  private readonly overlays = inject(Overlays);
  readonly title = input.required<string>();
  readonly statuses = input.required<OrderStatus[]>();
  /** Orders are printed: their statuses have templates for it. */
  readonly type = input<'order' | null>(null);
  /** Said while there is no status, with what comes of it. */
  readonly none = input('None');
  readonly warning = input('');
  readonly entries = entryList<OrderStatus>(
    () => this.statuses(),
    (status) => this.overlays.openModal(editor, { mode: status ? 'edit' : 'add', status, type: this.type() }),
  );
}

const editor = () =>
  import('../../pages/checkout-settings-status-crud/checkout-settings-status-crud.page').then(
    (file) => file.CheckoutSettingsStatusCrudPage,
  );
