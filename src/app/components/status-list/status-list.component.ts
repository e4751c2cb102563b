import { Component, inject, input } from '@angular/core';

import type { OrderStatus } from '../../../records/checkout-settings';
import { Overlays } from '../../services/overlays/overlays.service';

/** The steps of a workflow in their order. The list itself is changed; the page stores it. */
@Component({
  selector: 'app-status-list',
  standalone: false,
  styles: ':host { display: contents; }', // the section itself is the part of the page's layout
  template: `
    <app-section [title]="title()">
      <ion-button end icon="add-circle" aria-label="Add status" (click)="addStatus()" />
      <app-sortable [list]="statuses()">
        @for (status of statuses(); track $index) {
          <ion-item>
            <ion-icon
              slot="start"
              [name]="status.notify ? 'notifications' : 'notifications-off'"
              [attr.aria-label]="status.notify ? 'notifies' : 'does not notify'"
            />
            <ion-label>
              <h2>{{ $index + 1 }} - {{ status.name }}</h2>
              <p>{{ status.description }}</p>
            </ion-label>
            <ion-button slot="end" icon="brush" aria-label="Edit status" (click)="editStatus($index)" />
            <ion-reorder slot="end" />
          </ion-item>
        } @empty {
          <ion-item>
            <ion-icon slot="start" name="remove-circle" />
            <ion-label>
              <h2>{{ none() }}</h2>
              <p>{{ warning() }}</p>
            </ion-label>
          </ion-item>
        }
      </app-sortable>
    </app-section>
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

  async addStatus(): Promise<void> {
    const answer = await this.overlays.openModal(editor, { mode: 'add', type: this.type() });
    if (answer?.role === 'add') this.statuses().push(answer.data);
  }

  async editStatus(place: number): Promise<void> {
    const answer = await this.overlays.openModal(editor, { mode: 'edit', status: this.statuses()[place], type: this.type() });
    if (answer?.role === 'edit') this.statuses()[place] = answer.data;
    if (answer?.role === 'delete') this.statuses().splice(place, 1);
  }
}

const editor = () =>
  import('../../pages/checkout-settings-status-crud/checkout-settings-status-crud.page').then(
    (file) => file.CheckoutSettingsStatusCrudPage,
  );
