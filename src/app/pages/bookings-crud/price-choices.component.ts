import { Component, inject } from '@angular/core';

import { DiscountClaims } from '../../services/order/discount-claims.service';
import { OrderService } from '../../services/order/order.service';
import { UiFeedbackService } from '../../services/uiFeedback/uiFeedback.service';
import { BookingDraft } from './booking-draft';

/** What lowers the price of a booking: a discount code, or stamps that pay for it. Never both. */
@Component({
  selector: 'app-price-choices',
  standalone: false,
  template: `
    @if (draft.form; as form) {
      @if (orders.checkoutSettings?.allowDiscountBookings && !form.claimed) {
        <ion-item button lines="none" [detail]="false" (click)="handleDiscountClick()">
          <ion-label>
            <h2 class="header">Discount</h2>
            <p class="subheader">{{ form.code ? '- $' + draft.off + ' applied' : 'Press to add discount code.' }}</p>
          </ion-label>
          <ion-icon slot="end" [name]="form.code ? 'close-circle' : 'help-circle'" />
        </ion-item>
      }
      @if (isRewardClaimable() || form.claimed) {
        <ion-item button lines="none" [detail]="false" (click)="handleRewardClick()">
          <ion-label>
            <h2 class="header">Rewards</h2>
            <p class="subheader">{{ form.claimed ? '- $' + draft.off : 'Use reward points?' }}</p>
          </ion-label>
          <ion-icon slot="end" [name]="form.claimed ? 'close-circle' : 'help-circle'" />
        </ion-item>
      }
    }
  `,
})
export class PriceChoicesComponent {
  readonly draft = inject(BookingDraft);
  readonly orders = inject(OrderService);
  private readonly claims = inject(DiscountClaims);
  private readonly ui = inject(UiFeedbackService);

  async handleDiscountClick(): Promise<void> {
    if (this.draft.form?.code) await this.removeDiscountCode();
    else if (this.draft.total !== 0) await this.claimDiscountCode();
  }

  async claimDiscountCode(): Promise<void> {
    const code = await this.claims.claim({ kind: 'booking', id: this.draft.form?.bookable.id ?? null });
    if (code) this.draft.change({ code }, 'discount_code_added');
  }

  async removeDiscountCode(): Promise<void> {
    if (!(await this.claims.mayRemove())) return;
    if (this.isKept('discount code')) return;
    this.draft.change({ code: null });
  }

  isRewardClaimable(): boolean {
    const { code, claim, claimed } = this.draft.form ?? {};
    return !!claim && !code && !claimed;
  }

  async handleRewardClick(): Promise<void> {
    await (this.isRewardClaimable() ? this.activateRewardClaim() : this.deactivateRewardClaim());
  }

  async activateRewardClaim(): Promise<void> {
    if (await this.ui.confirm('Apply Reward', 'You have qualified for a reward. Do you wish to claim?', 'Apply'))
      this.draft.change({ claimed: true });
  }

  async deactivateRewardClaim(): Promise<void> {
    if (!(await this.ui.confirm('Deactivate Reward.', 'Deactivate reward program claim?', 'Okay'))) return;
    if (this.isKept('reward claim')) return;
    this.draft.change({ claimed: false });
  }

  /** What was taken off several classes stays. */
  private isKept(reduction: string): boolean {
    if (this.draft.form?.lines.length === 1) return false;
    const message = `You cannot remove a ${reduction} that has been applied to mutliple bookings manually.`;
    void this.ui.presentAlert('Not Supported', null, message);
    return true;
  }
}
