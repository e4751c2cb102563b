import { inject, Injectable } from '@angular/core';

import type { DiscountCode } from '../../../records/discount-code';
import { claimCode, type DiscountUse } from '../../../rules/discount';
import { UiFeedbackService } from '../uiFeedback/uiFeedback.service';
import { OrderService } from './order.service';

/** The questions about discount codes, for orders and bookings. */
@Injectable({ providedIn: 'root' })
export class DiscountClaims {
  private readonly order = inject(OrderService);
  private readonly ui = inject(UiFeedbackService);

  /** Asks for a code and says why it can't be used. */
  async claim(use: DiscountUse): Promise<DiscountCode | null> {
    const answer = await this.ui.prompt('Please enter your discount code below', [{ name: 'code', placeholder: 'code' }], 'Claim');
    const { claimant, checkoutSettings } = this.order;
    if (!answer || !claimant) return null;
    const { code, refusal } = claimCode(checkoutSettings?.discountCodes ?? [], answer['code'], use, claimant, new Date());
    if (refusal) await this.ui.presentToast(refusal, 3000);
    return code;
  }

  mayRemove(): Promise<boolean> {
    return this.ui.confirm('Remove discount code', 'Do you really want to remove this discount code', 'Remove');
  }
}
