import { Component, inject } from '@angular/core';

import type { CartItem } from '../../../records/order';
import { AuthService } from '../../services/auth/auth.service';
import { UserDetailService } from '../../services/userDetail/user-detail.service';

/** One order as it was when it was opened, for the customer and for staff. */
@Component({ standalone: false, templateUrl: './staff-detail-order.page.html' })
export class StaffDetailOrderPage {
  readonly auth = inject(AuthService);
  readonly detail = inject(UserDetailService);

  options({ product }: CartItem): string {
    return product.options
      .filter(({ active }) => active)
      .map(({ name }) => ` ${name},`)
      .join('');
  }
}
