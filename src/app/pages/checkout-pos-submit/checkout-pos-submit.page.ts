import { Component, inject } from '@angular/core';

import { DEFAULT_PHOTO } from '../../../records/user';
import type { Buyer } from '../../../rules/purchase';
import type { Customer } from '../../components/customer-search/customer-search.component';
import { oneAtATime } from '../../services/one-at-a-time';
import { OrderService } from '../../services/order/order.service';
import { modalResult } from '../../services/overlays/modal-result';
import { UiFeedbackService } from '../../services/uiFeedback/uiFeedback.service';

/** Staff order what lies in their own cart for a customer. */
@Component({ standalone: false, templateUrl: './checkout-pos-submit.page.html' })
export class CheckoutPosSubmitPage {
  readonly order = inject(OrderService);
  private readonly ui = inject(UiFeedbackService);
  readonly result = modalResult();
  private readonly once = oneAtATime();

  private readonly settings = this.order.checkoutSettings;
  readonly methods = [...(this.settings?.instorePaymentMethods ?? []), { value: null, label: 'none' }];
  readonly statuses = (this.settings?.orderStatus ?? []).map(({ name }) => name);
  selectedUser: (Customer & Buyer) | null = null;
  /** Null leaves the order unpaid. */
  paymentType: string | null = null;
  status = this.statuses[0] ?? null;

  /** A customer without an account. */
  async guestUserDetails(): Promise<void> {
    const typed = await this.ui.prompt(
      'Checkout POS',
      [
        { name: 'firstName', label: 'First Name', placeholder: 'jane' },
        { name: 'lastName', label: 'Last Name', placeholder: 'citizen' },
        { name: 'email', label: 'email', type: 'email', placeholder: 'jane@example.com' },
        { name: 'phone', label: 'Phone', type: 'tel', placeholder: '04915700060' },
      ],
      'Ok',
    );
    if (typed) {
      const { firstName, lastName, email, phone } = typed;
      this.selectedUser = { uid: null, firstName, lastName, email, phone, photo: DEFAULT_PHOTO };
    }
  }

  async postOrderSubmit(): Promise<void> {
    const { selectedUser, status, paymentType, order } = this;
    if (!selectedUser) return;
    await this.once(async () => {
      try {
        await this.ui.busy(order.createOrder(selectedUser, status, order.total, paymentType !== null, paymentType, null, 0, 0));
        await this.result.close();
      } catch (error) {
        await order.handleOrderError(error);
      }
    });
  }
}
