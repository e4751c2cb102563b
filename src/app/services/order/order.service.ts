import { inject, Injectable, signal } from '@angular/core';
import { distinctUntilChanged, filter, of, pairwise, skip, startWith, switchMap, take } from 'rxjs';

import { CHECKOUT_SETTINGS, type CheckoutSettings } from '../../../records/checkout-settings';
import type { DiscountCode } from '../../../records/discount-code';
import { completed } from '../../../records/kind';
import { CartItem, cartPath, CartProduct, type CheckedLine, type Order, orderCopies } from '../../../records/order';
import type { Product } from '../../../records/product';
import type { UserRecord } from '../../../records/user';
import { isSameLine, newLine, withClaim, withCode, withQuantity, withRewards } from '../../../rules/cart';
import { mayOrder, needsShipping, type ShippingChoice } from '../../../rules/checkout';
import { automaticCode, type Claimant, type DiscountUse, grantedCode, isWorthTheSame } from '../../../rules/discount';
import { type Buyer, newOrder, routeAfter, THANKS } from '../../../rules/purchase';
import { cartTotals, isBelowMinimum, type Totals } from '../../../rules/totals';
import { AnalyticsService } from '../analytics/analytics.service';
import { AuthService } from '../auth/auth.service';
import { LinksService } from '../auth/links.service';
import { Database } from '../database/database.service';
import { Raise } from '../database/raise';
import { GroupsService } from '../groups/groups.service';
import { LocationService } from '../location/location.service';
import { logged } from '../logged';
import { PaymentService } from '../payment/payment.service';
import { RewardProgramsService } from '../rewardPrograms/rewardPrograms.service';
import { ShippingService } from '../shipping/shipping.service';
import { UiFeedbackService } from '../uiFeedback/uiFeedback.service';
import { isLost, orFound } from '../unanswered';
import { OrderRefusal } from './order-refusal';
import { PurchaseResultsService } from './purchase-results.service';

export type NewOrder = Order & { id: string };

const UNKNOWN = 'There was no answer, but your order may have been sent all the same. Please look at your purchases before you try again.';

/**
 * The customer's cart and what becomes of it. A visitor's cart lives in memory, that of a signed-in user is stored and followed live. Codes
 * and claims that are made at the checkout change the lines in memory only: the next change of the stored cart takes them back.
 */
@Injectable({ providedIn: 'root' })
export class OrderService implements Totals {
  private readonly database = inject(Database);
  private readonly auth = inject(AuthService);
  private readonly links = inject(LinksService);
  private readonly payment = inject(PaymentService);
  private readonly shippingChoice = inject(ShippingService);
  private readonly rewards = inject(RewardProgramsService);
  private readonly groups = inject(GroupsService);
  private readonly locations = inject(LocationService);
  private readonly analytics = inject(AnalyticsService);
  private readonly results = inject(PurchaseResultsService);
  private readonly ui = inject(UiFeedbackService);

  cart: CartItem[] = [];
  /** Until the stored cart has arrived. */
  loading = false;
  /** The code of the whole order. */
  activeDiscountCode: DiscountCode | null = null;
  /** The customer's note; it stays for his next order. */
  orderNotes: string | null = null;
  private readonly settings = signal<CheckoutSettings | null>(null);
  discount = 0;
  shipping = 0;
  total = 0;
  gst = 0;

  /** The lines as they are stored, without what was claimed since. */
  private stored: readonly CartItem[] = [];

  constructor() {
    this.auth.account
      .pipe(
        startWith(null), // a visitor's cart may be older than the news that nobody is signed in
        distinctUntilChanged(),
        skip(1),
        switchMap((uid) => {
          this.activeDiscountCode = this.orderNotes = null;
          this.loading = uid !== null;
          if (uid) this.handOver(uid);
          return uid ? this.database.liveList<CartItem>(cartPath(uid)) : of([]);
        }),
      )
      .subscribe((lines) => {
        this.loading = false;
        this.stored = lines.map((line) => withQuantity(line, line.quantity)); // raised on two devices at once, each with the price of its own sum
        this.show(this.stored);
      });
    this.auth.account
      .pipe(
        filter((uid) => uid !== null),
        take(1),
        switchMap(() => this.database.live<CheckoutSettings>(CHECKOUT_SETTINGS.path)),
      )
      .subscribe((settings) => this.settings.set(settings && completed(CHECKOUT_SETTINGS.blank(), settings)));
    this.rewards.changed.subscribe(() => this.show(this.cart));
    this.auth.user.pipe(pairwise()).subscribe(([before, now]) => {
      if (!before?.activeLocation || !now?.activeLocation || before.activeLocation === now.activeLocation) return;
      this.shippingChoice.clearSelection(); // a pick-up belongs to its location
      this.calculateTotal();
    });
  }

  /** What a visitor has put together goes with him into his account, before its own cart shows. */
  private handOver(uid: string): void {
    for (const line of this.cart.filter(({ id }) => id === null)) void logged(this.store(uid, line));
  }

  private show(lines: readonly CartItem[]): void {
    this.cart = this.auth.uid ? withRewards(lines, this.offers) : [...lines];
    this.calculateTotal();
  }

  private readonly offers = {
    offers: (productId: string) =>
      this.rewards
        .checkClaimablesArrayForClaimable('product', productId)
        .map((offer) => ({ ...offer, rewardProgramId: offer.rewardProgramId as string })),
    claimable: (program: string, units: number) => this.rewards.claimable(program, units),
    required: (program: string) => this.rewards.returnProgramFromId([program])?.requiredStamps ?? 0,
  };

  get user(): UserRecord | null {
    return this.auth.userObject;
  }

  get checkoutSettings(): CheckoutSettings | null {
    return this.settings();
  }

  /** The signed-in user as discount codes see him. */
  get claimant(): Claimant | null {
    const { user } = this;
    return (
      user && { uid: user.uid, lastPurchase: user.lastPurchase ?? null, inGroup: (id: string) => this.groups.checkIfUserIsInGroup(id) }
    );
  }

  // ---- The cart ----

  /** Adds a product with its chosen options; an equal line takes the quantity instead. The cart holds it when this is done. */
  async addToOrder(product: CartProduct, quantity = 1, toggleCart = true): Promise<void> {
    if (this.activeDiscountCode) {
      const removed = 'Removed activate order discount code. You can re-add if your discount code is compatible with this product.';
      void this.ui.presentToastWithOptions(removed, true, 'Ok');
      this.activeDiscountCode = null;
    }
    const code = this.checkForAutoApplyDiscountCode('product', product.id);
    if (code) void this.ui.presentToastWithOptions(`discount code ${code.name?.toLowerCase() ?? ''} auto applied.`, true, 'Ok');
    const line = withCode(newLine(product, quantity), code);
    const equal = this.cart.find((other) => isSameLine(other, line));
    const written = equal ? this.raise(equal, quantity) : this.append(line);
    if (toggleCart) this.ui.utilityMode = 'cart';
    this.track('add_to_cart', product);
    await logged(written);
  }

  private async append(line: CartItem): Promise<void> {
    const { uid } = this.auth;
    if (uid) await this.store(uid, line);
    else this.show([...this.cart, line]);
  }

  private store(uid: string, line: CartItem): Promise<void> {
    return this.database.replace(`${cartPath(uid)}/${this.database.newId()}`, line);
  }

  private async raise(line: CartItem, by: number): Promise<void> {
    const { quantity, ...raised } = this.priced(line, line.quantity + by);
    await this.change(line, { ...raised, quantity: new Raise(by) }, quantity);
  }

  /** Any number above 0. */
  async changeQuantity(line: CartItem, quantity: number): Promise<void> {
    await logged(this.change(line, this.priced(line, quantity), quantity));
  }

  /** Counted from the stored line: a price with a claim in it would outlive the claim. */
  private priced(line: CartItem, quantity: number): Pick<CartItem, 'quantity' | 'price' | 'discount'> {
    const { price, discount } = withQuantity(this.stored.find(({ id }) => id === line.id) ?? line, quantity);
    return { quantity, price, discount };
  }

  private async change(line: CartItem, patch: object, quantity: number): Promise<void> {
    const { uid } = this.auth;
    if (uid && line.id) await this.database.update(`${cartPath(uid)}/${line.id}`, patch);
    else this.replaceLine(line, (each) => withQuantity(each, quantity));
  }

  /** Nobody waits for it: the live cart follows. A caller may go on walking the list that he has. */
  removeFromOrder(line: CartItem): void {
    const { uid } = this.auth;
    this.track('remove_from_cart', line.product);
    if (uid) void logged(this.database.remove(`${cartPath(uid)}/${line.id}`));
    else this.show(this.cart.filter((other) => other !== line));
    this.ui.utilityMode = 'utility';
  }

  /** Empties the cart and the choices that belong to it. A line that cannot be removed ends it, and the rest stays. */
  async resetCart(): Promise<void> {
    const { uid } = this.auth;
    if (uid) for (const { id } of this.cart) await this.database.remove(`${cartPath(uid)}/${id}`);
    else this.show([]);
    this.forgetChoices();
  }

  private forgetChoices(): void {
    this.shippingChoice.clearSelection();
    this.activeDiscountCode = null;
    this.calculateTotal();
  }

  // ---- Codes and rewards on a line ----

  addProductDiscountCode = (line: CartItem, code: DiscountCode): void => this.replaceLine(line, (each) => withCode(each, code));
  removeProductDiscountCode = (line: CartItem): void => this.replaceLine(line, (each) => withCode(each, null));
  removeRewardClaimFromCartItem = (line: CartItem): void => this.replaceLine(line, (each) => withClaim(each, null, 0));

  applyRewardToCartItem(line: CartItem): void {
    const { rewardEligible, product } = line;
    if (!rewardEligible) return;
    const percentage = product.rewardPercentageDiscount || (this.rewards.returnProgramFromId([rewardEligible])?.discountOnClaim ?? 0);
    this.replaceLine(line, (each) => withClaim(each, rewardEligible, percentage));
  }

  /** A menu that is open may still hold the line as it was before the last change. */
  private replaceLine(line: CartItem, changed: (line: CartItem) => CartItem): void {
    this.show(this.cart.map((each) => (each === line || (line.id && each.id === line.id) ? changed(each) : each)));
  }

  checkForAutoApplyDiscountCode(type: 'product' | 'bookable', id: string | null): DiscountCode | null {
    return automaticCode(this.checkoutSettings?.discountCodes ?? [], type, id, this.claimant);
  }

  /** Codes may have been used up, changed or deleted since they were chosen: then the customer sees the new price before he orders. */
  private renewCodes(): boolean {
    const code = this.granted(this.activeDiscountCode, { kind: 'order' });
    const lines = this.cart
      .map((line) => ({ line, code: this.granted(line.discountActive, { kind: 'line', id: line.product.id }) }))
      .filter(({ line, code: now }) => !isWorthTheSame(line.discountActive, now));
    if (!lines.length && isWorthTheSame(this.activeDiscountCode, code)) return false;
    this.activeDiscountCode = code;
    for (const { line, code: now } of lines) this.replaceLine(line, (each) => withCode(each, now));
    this.calculateTotal();
    return true;
  }

  /** What a chosen code is at this moment; null when it can't be used any more. */
  granted(code: DiscountCode | null, use: DiscountUse): DiscountCode | null {
    const { claimant, checkoutSettings } = this;
    return claimant ? grantedCode(checkoutSettings?.discountCodes ?? [], code, use, claimant, new Date()) : code;
  }

  /** Claims count too. */
  checkIfAnyProductDiscountCodesInOrder(): boolean {
    return this.cart.some(({ discount }) => discount > 0);
  }

  // ---- Totals and gates ----

  calculateTotal(): void {
    Object.assign(this, cartTotals(this.cart, this.activeDiscountCode, this.shippingChoice.selectedShippingMethod));
  }

  private get chosenShipping(): ShippingChoice {
    return { method: this.shippingChoice.selectedShippingMethod, address: this.shippingChoice.selectedShippingAddress };
  }

  showPay = (): boolean => this.admits('paid');
  showSend = (): boolean => this.admits('unpaid');

  private admits(way: 'paid' | 'unpaid'): boolean {
    const inGroup = (id: string) => this.groups.checkIfUserIsInGroup(id);
    return !!this.checkoutSettings && !!this.user && mayOrder(this.checkoutSettings, way, this.chosenShipping, inGroup);
  }

  showInventoryMarker(product: Pick<Product, 'inventoryTrackers'>): boolean {
    return product.inventoryTrackers.length > 0;
  }

  displayInventoryAlert(): Promise<void> {
    const message = [
      'We have limited numbers of this product available.',
      'Adding the product to your cart does not secure it for you, only by placing your order will you secure yours. If the product sells out in the meantime you will not be able to place your order.',
      'Please place your order to secure yours.',
    ];
    return this.ui.presentAlert('Inventory', null, message.join('<br><br>'));
  }

  // ---- The order ----

  /** Fails with an `OrderRefusal` when the stock could not be asked. */
  async checkInventoryAvailable(cart = this.cart): Promise<{ code: 1; cart: CheckedLine[] } | { code: 99; verifiedCart: CheckedLine[] }> {
    let lines: CheckedLine[];
    try {
      lines = await this.payment.checkInventory(cart, this.auth.getCurrentActiveLocationLid());
    } catch (error) {
      console.error(error);
      throw new OrderRefusal(101);
    }
    return lines.some(({ valid }) => !valid) ? { code: 99, verifiedCart: lines } : { code: 1, cart: lines };
  }

  /** Writes the cart as an order, once there is stock for it, and leads on. Fails as `place` does. */
  async createOrder(...sale: Parameters<OrderService['prepare']>): Promise<string> {
    const order = this.prepare(...sale);
    await this.place(order);
    return order.id;
  }

  /** The order holds what the customer saw when he pressed the button, whatever happens to the cart meanwhile. */
  prepare(
    user: Buyer,
    status: string | null | undefined,
    total: number,
    paid: boolean,
    paymentType: string | null,
    chargeId: string | null,
    inappFees: number | null,
    tip: number | null,
  ): NewOrder {
    if (!status) throw new Error('The store has no order status to begin with.');
    const lid = this.auth.getCurrentActiveLocationLid();
    if (!lid) throw new Error('The store has no location whose staff would see the order.');
    if (!this.cart.length || this.renewCodes()) throw new OrderRefusal('changed');
    const { cart, activeDiscountCode: code, orderNotes: notes, discount, shipping, gst } = this;
    const basket = { cart, totals: { discount, shipping, total: this.total, gst }, code, shipping: this.chosenShipping, notes };
    const payment = { status, price: total, paid, paymentType, chargeId, inappFeesApplied: inappFees, tipIncluded: tip };
    const settings = this.checkoutSettings ?? CHECKOUT_SETTINGS.blank();
    const location = this.locations.returnLocationObjectFromId(lid) ?? { id: lid, taxRate: 0 };
    return { ...newOrder(user, basket, payment, settings, location, new Date()), id: this.database.newId() };
  }

  /** Writes a prepared order and leads on. Fails with an `OrderRefusal` or the database's error; `handleOrderError` tells the customer. */
  async place(order: NewOrder): Promise<void> {
    const check = await this.checkInventoryAvailable(order.cart);
    if (check.code === 99) throw new OrderRefusal(99, check.verifiedCart);
    await this.writeOrder(order);
    if (order.uid) this.results.follow(order, order.uid);
    this.leadOn(order);
  }

  /** All that is left to do for an order that is stored, by the app or by the server with its payment. */
  leadOn(order: NewOrder): void {
    const { cart, uid } = order;
    if (uid) this.results.tell(order, uid);
    for (const { product } of cart) this.track('remove_from_cart', product);
    this.show(this.cart.filter(({ id }) => !cart.some((line) => line.id === id)));
    this.ui.utilityMode = 'utility';
    this.forgetChoices();
    const route = routeAfter(cart);
    if (route) void this.links.leadOn(route, THANKS);
  }

  /**
   * An order takes its lines out of the stored cart as it is written: a cart that is open in two windows is ordered once. This needs an
   * answer of the database, since a card is charged for what stands in it.
   */
  private async writeOrder(order: NewOrder): Promise<void> {
    const copies = orderCopies(order.id, order.uid);
    const lines = order.cart.map(({ id }) => `${cartPath(this.auth.uid as string)}/${id}`);
    const own = copies.at(-1) as string;
    const written = this.database.transaction(async (transaction) => {
      const [stored, ...inCart] = await Promise.all([own, ...lines].map((path) => transaction.read(path)));
      if (stored) return stored; // the first try has got through, and only its answer was lost
      const isSettled = !order.uid || (await this.rewards.settle(transaction, order.uid, this.results.unitsOf(order)));
      if (inCart.includes(null) || !isSettled) throw new OrderRefusal('changed');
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
    const copies = orderCopies(orderId, uid);
    const own = await this.database.read<Order>(copies.at(-1) as string).catch(() => null); // the marks wait for the connection
    if (chargeId && own?.chargeId === chargeId) return; // the server has marked them
    const marks = await Promise.allSettled(copies.map((copy) => this.database.update(copy, patch)));
    const refused = marks.find((mark) => mark.status === 'rejected');
    if (refused) throw refused.reason;
  }

  private track(event: 'add_to_cart' | 'remove_from_cart', { id, title }: Pick<CartProduct, 'id' | 'title'>): void {
    this.analytics.sendEvent(event, id, title, null, { item_id: id, item_name: title });
  }

  // ---- @public: agreed names that no screen asks for yet ----

  minPaymentReached(orderPrice: number): boolean {
    return !!this.checkoutSettings && !!this.user && isBelowMinimum(orderPrice, this.checkoutSettings);
  }

  showShippingSelector(): boolean {
    return !!this.checkoutSettings && !!this.user && needsShipping(this.checkoutSettings, this.chosenShipping);
  }
}
