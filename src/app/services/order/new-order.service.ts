import { inject, Injectable } from '@angular/core';

import { CHECKOUT_SETTINGS } from '../../../records/checkout-settings';
import { type CartItem, cartPath, type CheckedLine, type Order, orderCopies } from '../../../records/order';
import { newOrder, routeAfter, type Sale, unitsOfPurchase } from '../../../rules/purchase';
import { AnalyticsService } from '../analytics/analytics.service';
import { AuthService } from '../auth/auth.service';
import { Database } from '../database/database.service';
import { LocationService } from '../location/location.service';
import { logged } from '../logged';
import { PaymentService } from '../payment/payment.service';
import { RewardProgramsService } from '../rewardPrograms/rewardPrograms.service';
import { UiFeedbackService } from '../uiFeedback/uiFeedback.service';
import { isLost, orFound } from '../unanswered';
import { OrderRefusal } from './order-refusal';
import { OrderService } from './order.service';
import { PurchaseResultsService } from './purchase-results.service';

export type NewOrder = Order & { id: string };
/** An order begins in the store's first status and unpaid, unless something else is given here. */
type SaleOf = Pick<Sale, 'buyer'> & { status?: string | null; paymentType?: string | null };

const UNKNOWN = 'There was no answer, but your order may have been sent all the same. Please look at your purchases before you try again.';

/** Makes an order of the cart. */
@Injectable({ providedIn: 'root' })
export class NewOrderService {
  private readonly order = inject(OrderService);
  private readonly database = inject(Database);
  private readonly auth = inject(AuthService);
  private readonly payment = inject(PaymentService);
  private readonly rewards = inject(RewardProgramsService);
  private readonly locations = inject(LocationService);
  private readonly analytics = inject(AnalyticsService);
  private readonly results = inject(PurchaseResultsService);
  private readonly ui = inject(UiFeedbackService);

  /** Writes the cart as an order, once there is stock for it, and leads on. Fails as `place` does. */
  async createOrder(sale: SaleOf): Promise<string> {
    const order = this.prepare(sale);
    await this.place(order);
    return order.id;
  }

  /** The order holds what the customer saw when he pressed the button, whatever happens to the cart meanwhile. */
  prepare({ buyer, status = this.order.checkoutSettings?.orderStatus[0]?.name, paymentType = null }: SaleOf): NewOrder {
    if (!status) throw new Error('The store has no order status to begin with.');
    const lid = this.auth.getCurrentActiveLocationLid();
    if (!lid) throw new Error('The store has no location whose staff would see the order.');
    const basket = this.order.basket();
    if (!basket) throw new OrderRefusal('changed');
    const settings = this.order.checkoutSettings ?? CHECKOUT_SETTINGS.blank();
    const location = this.locations.returnLocationObjectFromId(lid) ?? { id: lid, taxRate: 0 };
    return { ...newOrder({ buyer, status, paymentType }, basket, settings, location, new Date()), id: this.database.newId() };
  }

  /** Fails with an `OrderRefusal` when something has sold out, or the stock could not be asked. */
  async checkInventoryAvailable(cart: CartItem[]): Promise<void> {
    let lines: CheckedLine[];
    try {
      lines = await this.payment.checkInventory(cart, this.auth.getCurrentActiveLocationLid());
    } catch (error) {
      console.error(error);
      throw new OrderRefusal(101);
    }
    if (lines.some(({ valid }) => !valid)) throw new OrderRefusal(99, lines);
  }

  /**
   * Writes a prepared order, unless the server has stored it with its payment. Fails with an `OrderRefusal` or the database's error;
   * `handleOrderError` tells the customer.
   */
  async place(order: NewOrder): Promise<void> {
    const { cart, uid } = order;
    const own = orderCopies(order.id, uid).at(-1) as string;
    const isStored = order.chargeId !== null && (await orFound(this.database.read(own), this.database.live(own))) !== null;
    if (!isStored) {
      await this.checkInventoryAvailable(cart);
      await this.write(order);
    }
    if (uid) this.results[isStored ? 'tell' : 'follow'](order, uid);
    this.order.takeOut(cart);
    const route = routeAfter(cart);
    if (route) this.auth.routeTo(route);
  }

  /**
   * An order takes its lines out of the stored cart as it is written: a cart that is open in two windows is ordered once. This needs an
   * answer of the database, since a card is charged for what stands in it.
   */
  private async write(order: NewOrder): Promise<void> {
    const copies = orderCopies(order.id, order.uid);
    const lines = order.cart.map(({ id }) => `${cartPath(this.auth.uid as string)}/${id}`);
    const own = copies.at(-1) as string;
    const written = this.database.transaction(async (transaction) => {
      const [stored, ...inCart] = await Promise.all([own, ...lines].map((path) => transaction.read(path)));
      if (stored) return stored; // the first try has got through, and only its answer was lost
      const claims = order.uid === this.auth.uid ? unitsOfPurchase(order.cart, []) : [];
      if (inCart.includes(null) || !(await this.rewards.spend(transaction, claims))) throw new OrderRefusal('changed');
      for (const copy of copies) transaction.replace(copy, order);
      for (const line of lines) transaction.remove(line);
      return order;
    });
    try {
      await orFound(written, this.database.live(own));
    } catch (error) {
      if (error instanceof OrderRefusal) throw error;
      this.analytics.sendError(String(error));
      console.error(error);
      throw error;
    }
  }

  /** Tells the customer why there is no order, and offers to take out what has sold out. */
  async handleOrderError(error: unknown): Promise<void> {
    const code = error instanceof OrderRefusal ? error.code : null;
    if (code === 'changed') return this.ui.presentToastWithOptions('Your cart has changed. Please check it and try again.', true, 'Ok');
    if (isLost(error)) return this.ui.presentAlert('Error', null, UNKNOWN);
    if (!(error instanceof OrderRefusal) || code === 101) {
      const reason = code === 101 ? 'verifying that we have available stock' : '';
      const occurred = `An unidentified error occurred${reason && ` ${reason}`}.`;
      return this.ui.presentAlert('Error', null, `${occurred} Could not complete order. Please contact support.`);
    }
    const { uid } = this.auth;
    const gone = error.verifiedCart.filter(({ verified }) => !verified);
    const count = `${gone.length}/${error.verifiedCart.length} items in your cart have now sold out.`;
    const message = `Someone beat you to it!<br><br>${count}<br><br>To remove the out of stock items from your cart press below.`;
    if ((await this.ui.ask('Inventory', null, ['Cancel', 'Remove Unavailable'], message)) !== 'Remove Unavailable' || !uid) return;
    for (const { id } of gone) void logged(this.database.remove(`${cartPath(uid)}/${id}`));
  }
}
