import { Component, inject } from '@angular/core';

import type { CartItem, Order } from '../../../records/order';
import { addressLine } from '../../../rules/locations';
import { storedNumber } from '../../../rules/typed-number';
import { AuthService } from '../../services/auth/auth.service';
import { Overlays } from '../../services/overlays/overlays.service';
import { UserDetailService } from '../../services/userDetail/userDetail.service';

/** One order as it was when it was opened, for the customer and for staff. */
@Component({ standalone: false, templateUrl: './staff-detail-order.page.html' })
export class StaffDetailOrderPage {
  readonly auth = inject(AuthService);
  readonly detail = inject(UserDetailService);
  readonly addressLine = addressLine;
  readonly storedNumber = storedNumber;
  private readonly overlays = inject(Overlays);

  options({ product }: CartItem): string {
    return product.options
      .filter(({ active }) => active)
      .map(({ name }) => ` ${name},`)
      .join('');
  }

  async displayInvoice(order: Order): Promise<void> {
    await this.overlays.openModal(() => import('../invoice/invoice.page').then((m) => m.InvoicePage), { order });
  }
}
