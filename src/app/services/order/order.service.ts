import { inject, Injectable } from '@angular/core';
import { distinctUntilChanged, filter, of, pairwise, skip, startWith, switchMap, take } from 'rxjs';

import { CHECKOUT_SETTINGS, type CheckoutSettings } from '../../../records/checkout-settings';
import type { DiscountCode } from '../../../records/discount-code';
import { completed } from '../../../records/kind';
import { CartItem, cartPath, CartProduct } from '../../../records/order';
import type { Product } from '../../../records/product';
import type { UserRecord } from '../../../records/user';
import { isSameLine, newLine, withClaim, withCode, withQuantity, withRewards } from '../../../rules/cart';
import { mayOrder, needsShipping, type ShippingChoice } from '../../../rules/checkout';
import { automaticCode, type Claimant, type DiscountUse, grantedCode, isWorthTheSame } from '../../../rules/discount';
import type { Basket } from '../../../rules/purchase';
import { cartTotals, isBelowMinimum, type Totals } from '../../../rules/totals';
import { AnalyticsService } from '../analytics/analytics.service';
import { AuthService } from '../auth/auth.service';
import { Database } from '../database/database.service';
import { Raise } from '../database/raise';
import { GroupsService } from '../groups/groups.service';
import { logged } from '../logged';
import { RewardProgramsService } from '../rewardPrograms/rewardPrograms.service';
import { ShippingService } from '../shipping/shipping.service';
import { UiFeedbackService } from '../uiFeedback/uiFeedback.service';

/**
 * The customer's cart. A visitor's lives in memory, that of a signed-in user is stored and followed live. Codes and claims that are made
 * at the checkout change the lines in memory only: the next change of the stored cart takes them back.
 */
@Injectable({ providedIn: 'root' })
export class OrderService implements Totals {
  private readonly database = inject(Database);
  private readonly auth = inject(AuthService);
  private readonly shippingChoice = inject(ShippingService);
  private readonly rewards = inject(RewardProgramsService);
  private readonly groups = inject(GroupsService);
  private readonly analytics = inject(AnalyticsService);
  private readonly ui = inject(UiFeedbackService);

  cart: CartItem[] = [];
  /** Until the stored cart has arrived. */
  loading = false;
  /** The code of the whole order. */
  activeDiscountCode: DiscountCode | null = null;
  /** The customer's note; it stays for his next order. */
  orderNotes: string | null = null;
  checkoutSettings: CheckoutSettings | null = null;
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
        this.stored = lines;
        this.show(lines);
      });
    this.auth.account
      .pipe(
        filter((uid) => uid !== null),
        take(1),
        switchMap(() => this.database.live<CheckoutSettings>(CHECKOUT_SETTINGS.path)),
      )
      .subscribe((settings) => (this.checkoutSettings = settings && completed(CHECKOUT_SETTINGS.blank(), settings)));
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

  // ---- For its order ----

  /** What the customer sees when he presses the button; null when it is gone, or costs something else by now. */
  basket(): Basket | null {
    if (!this.cart.length || this.renewCodes()) return null;
    const { cart, activeDiscountCode: code, orderNotes: notes, discount, shipping, total, gst } = this;
    return { cart, totals: { discount, shipping, total, gst }, code, shipping: this.chosenShipping, notes };
  }

  /** The stored cart loses these lines as their order is written. */
  takeOut(ordered: readonly CartItem[]): void {
    for (const { product } of ordered) this.track('remove_from_cart', product);
    this.show(this.cart.filter(({ id }) => !ordered.some((line) => line.id === id)));
    this.ui.utilityMode = 'utility';
    this.forgetChoices();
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
