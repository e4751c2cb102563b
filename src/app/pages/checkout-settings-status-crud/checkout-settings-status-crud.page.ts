import { Component, input, linkedSignal } from '@angular/core';

import { blankStatus, type OrderStatus } from '../../../records/checkout-settings';
import { modalResult } from '../../services/overlays/modal-result';

/** Adds or changes one status of a list that its opener stores. A given status is changed itself: the list behind the modal follows. */
@Component({ standalone: false, templateUrl: './checkout-settings-status-crud.page.html' })
export class CheckoutSettingsStatusCrudPage {
  readonly mode = input.required<'add' | 'edit'>();
  readonly status = input<OrderStatus>();
  readonly type = input<'order' | null>(null);
  readonly result = modalResult<OrderStatus, 'add' | 'edit' | 'delete'>();
  readonly subjectStatus = linkedSignal(() => this.status() ?? blankStatus());

  addStatus = (): Promise<void> => this.named('add');
  editStatus = (): Promise<void> => this.named('edit');
  deleteStatus = (): Promise<void> => this.result.close('delete', this.subjectStatus());

  /** Records name their status in small letters. */
  private async named(role: 'add' | 'edit'): Promise<void> {
    const status = this.subjectStatus();
    if (status.name !== null) await this.result.close(role, Object.assign(status, { name: status.name.toLowerCase() }));
  }
}
