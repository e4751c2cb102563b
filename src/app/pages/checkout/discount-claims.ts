import { inject, Injectable } from '@angular/core';

import { claimCode, type DiscountUse } from '../../../rules/discount';
import { OrderService } from '../../services/order/order.service';
import { UiFeedbackService } from '../../services/uiFeedback/uiFeedback.service';

/** Asks for a code and says why it can't be used. */
@Injectable({ providedIn: 'root' })
export class DiscountClaims {
  private readonly order = inject(OrderService);
  private readonly ui = inject(UiFeedbackService);

  async claim(use: DiscountUse) {
    const answer = await this.ui.prompt('Please enter your discount code below', [{ name: 'code', placeholder: 'code' }], 'Claim');
    const { claimant, checkoutSettings } = this.order;
    if (!answer || !claimant) return null;
    const { code, refusal } = claimCode(checkoutSettings?.discountCodes ?? [], answer['code'], use, claimant, new Date());
    if (refusal) await this.ui.presentToast(refusal, 3000);
    return code;
  }
}
