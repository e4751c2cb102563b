import { Component, inject } from '@angular/core';
import { MenuController } from '@ionic/angular/menu-controller';
import { NavController } from '@ionic/angular/nav-controller';

import type { CartItem } from '../../../records/order';
import { claimCode, type DiscountUse } from '../../../rules/discount';
import { sum } from '../../../rules/money';
import { AnalyticsService } from '../../services/analytics/analytics.service';
import { AuthService } from '../../services/auth/auth.service';
import { LocationService } from '../../services/location/location.service';
import { OpencloseService } from '../../services/openclose/openclose.service';
import { oneAtATime } from '../../services/one-at-a-time';
import { CardOrderService } from '../../services/order/card-order.service';
import { OrderRefusal } from '../../services/order/order-refusal';
import { OrderService } from '../../services/order/order.service';
import { Overlays } from '../../services/overlays/overlays.service';
import { CardWalletService } from '../../services/payment/card-wallet.service';
import { PaymentService } from '../../services/payment/payment.service';
import { RewardProgramsService } from '../../services/rewardPrograms/rewardPrograms.service';
import { ShippingService } from '../../services/shipping/shipping.service';
import { ThemeService } from '../../services/theme/theme.service';
import { UiFeedbackService } from '../../services/uiFeedback/uiFeedback.service';

/** What the customer has put together, what he may still choose, and the two ways to order it. */
@Component({ standalone: false, templateUrl: './checkout.page.html', styleUrl: './checkout.page.scss' })
export class CheckoutPage {
  readonly order = inject(OrderService);
  private readonly cardOrder = inject(CardOrderService);
  readonly shipping = inject(ShippingService);
  readonly places = inject(LocationService);
  readonly payment = inject(PaymentService);
  readonly theme = inject(ThemeService);
  readonly menus = inject(MenuController);
  private readonly auth = inject(AuthService);
  private readonly hours = inject(OpencloseService);
  private readonly rewards = inject(RewardProgramsService);
  private readonly wallet = inject(CardWalletService);
  private readonly analytics = inject(AnalyticsService);
  private readonly overlays = inject(Overlays);
  private readonly ui = inject(UiFeedbackService);
  private readonly nav = inject(NavController);

  readonly sum = sum;
  private readonly once = oneAtATime();

  get location() {
    return this.places.returnLocationObjectFromId(this.auth.userObject?.activeLocation);
  }

  /** Hours that are not known yet keep nobody from buying. */
  get isOpen(): boolean {
    return this.hours.open || !this.location?.applyOpeningHours;
  }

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

  // ---- Lines ----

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

  // ---- Discount codes ----

  async claimDiscountCode(): Promise<void> {
    const code = await this.claim({ kind: 'order' });
    if (!code) return;
    this.order.activeDiscountCode = code;
    this.order.calculateTotal();
    this.trackProgress('discount_code_added', 'discount_code_added');
  }

  async claimDiscountCodeProduct(line: CartItem): Promise<void> {
    const code = await this.claim({ kind: 'line', id: line.product.id });
    if (code) this.order.addProductDiscountCode(line, code);
  }

  private async claim(use: DiscountUse) {
    const answer = await this.ui.prompt('Please enter your discount code below', [{ name: 'code', placeholder: 'code' }], 'Claim');
    const { claimant, checkoutSettings } = this.order;
    if (!answer || !claimant) return null;
    const { code, refusal } = claimCode(checkoutSettings?.discountCodes ?? [], answer['code'], use, claimant, new Date());
    if (refusal) await this.ui.presentToast(refusal, 3000);
    return code;
  }

  async removeDiscountCode(): Promise<void> {
    if (!(await this.ui.confirm('Remove discount code', 'Do you really want to remove this discount code', 'Remove'))) return;
    this.order.activeDiscountCode = null;
    this.order.calculateTotal();
  }

  // ---- Shipping and note ----

  async shippingSelectionsModal(): Promise<void> {
    this.trackProgress('shipping_select', 'shipping');
    await this.overlays.openModal(() =>
      import('../checkout-shipping-selections/checkout-shipping-selections.page').then((m) => m.CheckoutShippingSelectionsPage),
    );
  }

  async removeShippingMethod(): Promise<void> {
    if (!(await this.ui.confirm('Remove Shipping Method', 'Do you wish to remove the selected shipping method.', 'Remove'))) return;
    this.shipping.clearSelection();
    this.order.calculateTotal();
  }

  /** "Cancel" takes the note away. */
  async addNote(): Promise<void> {
    const answer = await this.ui.prompt('Notes', [{ name: 'notes', placeholder: '...', value: this.order.orderNotes }], 'Done');
    this.order.orderNotes = answer?.['notes'] || null;
  }

  // ---- Ordering ----

  async paymentConfirmation(): Promise<void> {
    const { total: amount, checkoutSettings: settings } = this.order;
    const uid = this.auth.uid;
    if (!settings || !uid) return;
    const meta = { type: 'product', location: this.auth.getCurrentActiveLocationLid(), uid } as const;
    await this.overlays.openModal(
      () => import('../checkout-payment-confirm/checkout-payment-confirm.page').then((m) => m.CheckoutPaymentConfirmPage),
      {
        label: 'Order',
        amount,
        settings,
        meta,
        pay: async (payment) => {
          if (this.order.total === amount) return this.cardOrder.orderAndPay(payment);
          await this.order.handleOrderError(new OrderRefusal('changed')); // the sheet still asks for the old amount
          return true;
        },
      },
    );
  }

  /** The store may ask for a card on the account: then it is tried again as often as the customer has been to his wallet. */
  async sendUnpaidHandler(): Promise<void> {
    await this.once(async () => {
      try {
        while (!(await this.ui.busy(this.sendUnpaidOrder()))) {
          const message = this.order.checkoutSettings?.reqCardOnAccountMessage;
          if ((await this.ui.ask('Add Card', null, ['Cancel', 'Add Card'], message)) !== 'Add Card') return;
          await this.wallet.openCardWallet();
        }
      } catch (error) {
        await this.order.handleOrderError(error);
      }
    });
  }

  /** False when a card is missing. */
  private async sendUnpaidOrder(): Promise<boolean> {
    const { order, auth } = this;
    if (order.checkoutSettings?.reqCardOnAccountForSend && !(await this.hasCard())) return false;
    if (!auth.userObject) throw new Error('Nobody is signed in.');
    await order.createOrder(auth.userObject, order.checkoutSettings?.orderStatus[0]?.name, order.total, false, null, null, 0, 0);
    return true;
  }

  private hasCard(): Promise<boolean> {
    return this.payment.checkPaymentMethod().then(
      () => true,
      () => false,
    );
  }

  private trackProgress(action: string, step: string): void {
    this.analytics.sendEvent('checkout_progress', action, null, null, { checkout_step: step, checkout_option: null });
  }
}
