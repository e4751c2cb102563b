import { inject, Injectable } from '@angular/core';
import { Router } from '@angular/router';
import { NavController } from '@ionic/angular/nav-controller';

import { CHECKOUT_SETTINGS, type CheckoutSettings } from '../../../records/checkout-settings';
import { completed } from '../../../records/kind';
import { type CartProduct, orderCopies } from '../../../records/order';
import { isSameLine } from '../../../rules/cart';
import { cents } from '../../../rules/money';
import { orderPaidByCard } from '../../../rules/purchase';
import { AuthService } from '../auth/auth.service';
import { Database } from '../database/database.service';
import { logged } from '../logged';
import { oneAtATime } from '../one-at-a-time';
import { CardWalletService } from '../payment/card-wallet.service';
import type { Charge } from '../payment/charges.service';
import { PaymentService } from '../payment/payment.service';
import { MUST_SIGN_IN, reasonOf, UiFeedbackService } from '../uiFeedback/uiFeedback.service';
import { OrderRefusal } from './order-refusal';
import { type NewOrder, OrderService } from './order.service';

/** Sells one product at once, without the checkout. It takes the place of whatever was in the cart. */
@Injectable({ providedIn: 'root' })
export class InstantOrderService {
  private readonly order = inject(OrderService);
  private readonly payment = inject(PaymentService);
  private readonly wallet = inject(CardWalletService);
  private readonly auth = inject(AuthService);
  private readonly database = inject(Database);
  private readonly ui = inject(UiFeedbackService);
  private readonly router = inject(Router);
  private readonly nav = inject(NavController);
  private readonly once = oneAtATime();
  private recorded = Promise.resolve();
  /** The last one whose payment was tried and not confirmed. The bank may still accept it, so the same purchase goes on under its id. */
  private tried: NewOrder | null = null;

  /** Lets the customer choose how to order, as far as the store leaves a choice. */
  async offer(product: CartProduct, quantity: number): Promise<void> {
    await this.once(() => this.chooseWay(product, quantity));
  }

  private async chooseWay(product: CartProduct, quantity: number): Promise<void> {
    try {
      if (!this.auth.uid) return await this.askToSignIn();
      const settings = await this.settings();
      const unpaid = settings.allowedUnpaidOrderingGroups.includes('all');
      const paid = settings.allowedPaidOrderingGroups.includes('all');
      const way = unpaid && paid ? await this.ui.ask('Purchase', null, ['Send', 'Pay Now', 'Cancel']) : unpaid ? 'Send' : paid && 'Pay Now';
      if (!way || way === 'Cancel') return;
      if (!settings.orderStatus[0]?.name) throw new Error('The store has no order status to begin with.');
      if (way === 'Pay Now') await this.payNow(product, quantity);
      else await this.ui.busy(this.fill(product, quantity).then(() => this.write(false, null)));
    } catch (error) {
      await this.order.handleOrderError(error);
    }
  }

  /** The order of a purchase that an app store was paid for; several wait for each other. Fails when it could not be written. */
  record(product: CartProduct): Promise<void> {
    const written = this.recorded.then(() => this.ui.busy(this.fill(product, 1).then(() => this.write(true, 'iap'))));
    this.recorded = written.catch(() => {});
    return written;
  }

  private async payNow(product: CartProduct, quantity: number): Promise<void> {
    let order: NewOrder;
    let charge: Charge | null = null;
    try {
      const prepared = this.fill(product, quantity).then(() => this.prepare(false, null));
      order = await this.ui.busy(prepared.then((made) => this.again(made)));
      if (order.price) {
        if (!this.auth.myPaymentSources.length) await this.ui.busy(this.auth.checkLatestCards()); // they may still be on their way
        if (!this.auth.myPaymentSources.length) await this.wallet.openCardWallet();
        this.tried = order;
        charge = await this.ui.busy(this.charge(order));
        this.tried = null;
      }
    } catch (error) {
      if (error instanceof OrderRefusal) throw error;
      await this.emptyCart();
      await this.ui.ask('Not Purchased', null, ['Cancel'], reasonOf(error));
      return;
    }
    if (!charge) return this.ui.busy(this.order.place(order)); // it costs nothing
    this.order.leadOn({ ...order, ...orderPaidByCard({ charge, price: order.price, inappFeesApplied: 0, tip: 0 }, new Date()) });
  }

  /** One that has arrived since is told of before the customer pays again. */
  private async again(order: NewOrder): Promise<NewOrder> {
    const { tried: earlier } = this;
    const [line] = order.cart;
    const isSame = earlier?.cart.every((other) => isSameLine(line, other) && line.quantity === other.quantity);
    if (!isSame || earlier?.uid !== order.uid) return order;
    const arrived = await this.database.read(orderCopies(earlier.id, earlier.uid).at(-1) as string);
    return arrived ? order : { ...order, id: earlier.id };
  }

  /** Whatever could refuse the order is asked first. */
  private async charge(order: NewOrder): Promise<Charge> {
    if (order.uid !== this.auth.uid) throw new Error('Somebody else has signed in. You have not been charged.');
    const [card] = this.auth.myPaymentSources;
    if (!card) throw new Error('No cards on account. Add a card to purchase. You have not been charged.');
    const check = await this.order.checkInventoryAvailable(order.cart);
    if (check.code === 99) throw new OrderRefusal(99, check.verifiedCart);
    const { location } = order;
    const meta = { type: 'product', location, uid: order.uid as string } as const;
    return this.payment.chargeSource(card, cents(order.price), meta, location, order.id, { records: [order], inappFeesApplied: 0, tip: 0 });
  }

  private async fill(product: CartProduct, quantity: number): Promise<void> {
    await this.order.resetCart();
    await this.order.addToOrder(product, quantity, false);
    if (this.order.cart.length !== 1) throw new Error('The product could not be put into your cart.');
  }

  private async write(paid: boolean, paymentType: string | null): Promise<void> {
    await this.order.place(await this.prepare(paid, paymentType));
  }

  private async prepare(paid: boolean, paymentType: string | null): Promise<NewOrder> {
    const { userObject } = this.auth;
    if (!userObject) throw new Error('Nobody is signed in.');
    const status = (await this.settings()).orderStatus[0]?.name;
    return this.order.prepare(userObject, status, this.order.total, paid, paymentType, null, 0, 0);
  }

  private async emptyCart(): Promise<void> {
    await logged(this.order.resetCart());
  }

  /** The service follows them live, but a purchase may come before their first answer. */
  private async settings(): Promise<CheckoutSettings> {
    return this.order.checkoutSettings ?? completed(CHECKOUT_SETTINGS.blank(), await this.database.read(CHECKOUT_SETTINGS.path));
  }

  private async askToSignIn(): Promise<void> {
    this.auth.signupRoute = this.router.url;
    void this.ui.presentToastWithOptions(MUST_SIGN_IN, true, 'Ok');
    await this.nav.navigateForward('/signin');
  }
}
