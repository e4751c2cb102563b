import { inject, Injectable } from '@angular/core';
import { distinctUntilChanged, of, switchMap } from 'rxjs';

import { CartItem, cartPath, CartProduct, customerOrdersPath, ORDERS } from '../../../records/order';
import type { ChargeRecord } from '../../../records/payment';
import { isSameLine, newLine, withQuantity } from '../../../rules/cart';
import { cents } from '../../../rules/money';
import { cartTotals, type Totals } from '../../../rules/totals';
import { AuthService } from '../auth/auth.service';
import { Database } from '../database/database.service';
import { ChosenPayment, PaymentService } from '../payment/payment.service';
import { reasonOf, UiFeedbackService } from '../uiFeedback/uiFeedback.service';

/** The cart: a visitor's in memory, that of a signed-in user stored. */
@Injectable({ providedIn: 'root' })
export class OrderService implements Totals {
  private readonly database = inject(Database);
  private readonly auth = inject(AuthService);
  private readonly payment = inject(PaymentService);
  private readonly ui = inject(UiFeedbackService);

  cart: CartItem[] = [];
  discount = 0;
  shipping = 0;
  total = 0;
  gst = 0;

  constructor() {
    this.auth.user
      .pipe(
        distinctUntilChanged((before, now) => before?.uid === now?.uid),
        switchMap((user) => (user ? this.database.liveList<CartItem>(cartPath(user.uid)) : of([]))),
      )
      .subscribe((cart) => {
        this.cart = cart;
        this.calculateTotal();
      });
  }

  /** Adds a product with its chosen options; an equal line takes the quantity instead. */
  async addToOrder(product: CartProduct, quantity = 1, toggleCart = true): Promise<void> {
    const line = newLine(product, quantity);
    const equal = this.cart.find((other) => isSameLine(other, line));
    const raised = equal && withQuantity(equal, equal.quantity + quantity);
    const { uid } = this.auth;
    if (uid && raised) await this.database.update(`${cartPath(uid)}/${raised.id}`, { quantity: raised.quantity, price: raised.price });
    else if (uid) await this.database.add(cartPath(uid), line);
    else {
      this.cart = raised ? this.cart.map((other) => (other === equal ? raised : other)) : [...this.cart, line];
      this.calculateTotal();
    }
    if (toggleCart) this.ui.utilityMode = 'cart';
  }

  /** Nobody waits for it: the live cart follows. */
  removeFromOrder(line: CartItem): void {
    const { uid } = this.auth;
    if (uid) this.database.remove(`${cartPath(uid)}/${line.id}`).catch((error: unknown) => console.error(error));
    else {
      this.cart = this.cart.filter((other) => other !== line);
      this.calculateTotal();
    }
    this.ui.utilityMode = 'utility';
  }

  calculateTotal(): void {
    Object.assign(this, cartTotals(this.cart, null, null));
  }

  /** Charges a card for an order that is stored unpaid. The payment sheet may be gone by then. */
  async payStored(orderId: string, { card, price, inappFeesApplied, tip }: ChosenPayment): Promise<void> {
    const uid = this.auth.uid as string;
    const location = this.auth.getCurrentActiveLocationLid();
    let charge: ChargeRecord;
    try {
      charge = await this.payment.chargeSource(card, cents(price), { type: 'product', location, uid }, location);
    } catch (error) {
      return this.ui.presentAlert('Payment Error', null, reasonOf(error));
    }
    try {
      await this.markPaid(orderId, uid, price, true, 'stripe', charge.id, inappFeesApplied, tip);
    } catch (error) {
      console.error(error);
      await this.ui.presentAlert('Error', null, 'Your order has not been marked as paid.');
    }
  }

  /** Both copies are tried, and the order counts as marked only when both are: otherwise it could be charged a second time. */
  async markPaid(
    orderId: string,
    uid: string | null,
    price: number,
    paid: boolean,
    paymentType: string,
    chargeId: string | null,
    inappFeesApplied: number | null,
    tipIncluded: number | null,
  ): Promise<void> {
    const patch = { price, paid, paymentType, chargeId, inappFeesApplied, tipIncluded, paidAt: new Date() };
    const copies = [`${ORDERS}/${orderId}`, ...(uid ? [`${customerOrdersPath(uid)}/${orderId}`] : [])];
    const marks = await Promise.allSettled(copies.map((copy) => this.database.update(copy, patch)));
    const refused = marks.find((mark) => mark.status === 'rejected');
    if (refused) throw refused.reason;
  }
}
