import { Component, inject } from '@angular/core';
import { NavController } from '@ionic/angular/nav-controller';

import type { CartItem } from '../../../records/order';
import { sum } from '../../../rules/money';
import { DiscountClaims } from '../../services/order/discount-claims.service';
import { OrderService } from '../../services/order/order.service';
import { RewardProgramsService } from '../../services/rewardPrograms/rewardPrograms.service';
import { ThemeService } from '../../services/theme/theme.service';
import { UiFeedbackService } from '../../services/uiFeedback/uiFeedback.service';

/** The lines of the cart, each with what may be done with it. */
@Component({
  selector: 'app-cart-lines',
  standalone: false,
  styles: `
    :host {
      display: contents;
    }
    // The old price stands over the new one: beside it, both would leave a row no room for its title.
    .price {
      flex-direction: column;
      align-items: flex-end;
    }
  `,
  template: `
    <ion-card class="displayItem">
      @for (line of order.cart; track line.id ?? $index) {
        <ion-item-sliding>
          <ion-item button lines="none" [detail]="false" (click)="manageOrderItem(line)">
            <ion-thumbnail slot="start"><img alt="" [src]="line.product.imageUrls[0] || theme.images.inappicon" /></ion-thumbnail>
            <ion-label>
              <h2 class="header">{{ line.product.title | capitals }} {{ line.quantity > 1 ? '(' + line.quantity + ')' : '' }}</h2>
              <p class="subheader">{{ details(line) }}</p>
            </ion-label>
            <ion-chip slot="end" class="price">
              @if (line.discount > 0 && (line.discountActive || line.rewardActive)) {
                <span>(<s [textContent]="'$' + sum([line.price, line.discount])"></s>)</span>
              }
              \${{ line.price }}
            </ion-chip>
          </ion-item>
          <ion-item-options side="end">
            <app-swipe-option label="Remove" icon="trash" color="danger" (press)="order.removeFromOrder(line)" />
          </ion-item-options>
        </ion-item-sliding>
      }
    </ion-card>
  `,
})
export class CartLinesComponent {
  readonly order = inject(OrderService);
  readonly theme = inject(ThemeService);
  private readonly rewards = inject(RewardProgramsService);
  private readonly claims = inject(DiscountClaims);
  private readonly ui = inject(UiFeedbackService);
  private readonly nav = inject(NavController);
  readonly sum = sum;

  /** Code, claim and options of a line, in one sentence. */
  details(line: CartItem): string {
    const { product, discountActive, rewardActive, rewardEligible } = line;
    const program = rewardActive ?? rewardEligible;
    const units = (product.rewardCost ?? 0) * line.quantity;
    const cost = program && `${units} ${this.rewards.returnProgramUnit(program, units)}`;
    const options = product.options.map(({ name }) => name).join(', ');
    return [
      line.discount > 0 && discountActive && `(dc: ${discountActive.name ?? ''})`,
      rewardActive && `(claiming ${cost})`,
      rewardEligible && !rewardActive && !this.order.activeDiscountCode && `(claim ${cost}?)`,
      options && `${options}.`,
    ]
      .filter(Boolean)
      .join(' ')
      .toLowerCase();
  }

  async manageOrderItem(line: CartItem): Promise<void> {
    const { order } = this;
    const { product } = line;
    const noCode = !order.activeDiscountCode;
    const acts: [name: string, shown: boolean, run: () => unknown][] = [
      ['Inventory', order.showInventoryMarker(product), () => order.displayInventoryAlert()],
      ['Remove', true, () => order.removeFromOrder(line)],
      ['Change Quantity', product.allowQuantitySelect, () => this.adjustQuantity(line)],
      ['To Product', !!product.id, () => this.nav.navigateForward(`/products/${product.id}`)],
      ['Discount', !line.discount && noCode, () => this.claimDiscountCodeProduct(line)],
      ['Remove Discount', !!line.discountActive && !(!line.discount && noCode), () => order.removeProductDiscountCode(line)],
      ['Claim Reward', !!line.rewardEligible && !line.rewardActive && noCode, () => order.applyRewardToCartItem(line)],
      ['Remove Reward', !!line.rewardActive, () => order.removeRewardClaimFromCartItem(line)],
    ];
    const offered = acts.filter(([, shown]) => shown);
    const message = 'Select from the following options or swipe the item for more options.';
    const chosen = await this.ui.ask(`Edit "${product.title}"`, null, ['Cancel', ...offered.map(([name]) => name)], message);
    await offered.find(([name]) => name === chosen)?.[2]();
  }

  async adjustQuantity(line: CartItem): Promise<void> {
    const field = { name: 'quantity', type: 'number', value: line.quantity, min: 0, max: 100 } as const;
    const answer = await this.ui.prompt('Adjust Quantity', [field], 'Change');
    if (!answer) return;
    const quantity = parseFloat(answer['quantity']);
    if (quantity > 0 && Number.isFinite(quantity)) await this.order.changeQuantity(line, quantity);
    else await this.ui.presentToastWithOptions('Invalid quantity entered. Please try again.', true, 'Ok');
  }

  async claimDiscountCodeProduct(line: CartItem): Promise<void> {
    const code = await this.claims.claim({ kind: 'line', id: line.product.id });
    if (code) this.order.addProductDiscountCode(line, code);
  }
}
