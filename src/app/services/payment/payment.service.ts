import { HttpClient } from '@angular/common/http';
import { inject, Injectable } from '@angular/core';
import { firstValueFrom } from 'rxjs';

import { environment } from '../../../environments/environment';
import { CardPayment, CLOUD_ROUTES, CloudRoute, ImportedUser, Proration, Sale } from '../../../records/cloud-routes';
import type { CartItem, ShippingAddress } from '../../../records/order';
import {
  CardSource,
  ChargeMeta,
  ChargeRecord,
  PaymentCustomer,
  PlanInterval,
  PUBLISHABLE_KEY,
  PublishableKey,
  SECRET_KEY,
} from '../../../records/payment';
import { Database } from '../database/database.service';
import { LocationService } from '../location/location.service';
import { type Charge, Charges, isOpen, Unanswered } from './charges.service';
import { PendingCall } from './pending-call';

/** What the provider's card form answers: a source, or why there is none. */
export interface SourceCreation {
  source?: { id: string };
  error?: { message?: string };
}

/** A card that was chosen, and what is to be paid with it. */
export interface ChosenPayment {
  card: CardSource;
  /** Fees and tip included. */
  price: number;
  inappFeesApplied: number;
  tip: number;
}

/** The price is what was charged: a first try whose answer was lost may have come to another amount. */
export interface PaidByCard extends ChosenPayment {
  charge: Charge;
}

/**
 * The app's one client of its cloud functions. Each operation answers a `PendingCall`: await it to send it. Amounts are whole cents.
 * A refusal is an HTTP error whose body holds a `message`; `reasonOf` reads it.
 */
@Injectable({ providedIn: 'root' })
export class PaymentService {
  private readonly database = inject(Database);
  private readonly http = inject(HttpClient);
  private readonly locations = inject(LocationService);
  private readonly charges = inject(Charges);

  readonly api = `${environment.functionsURL}/stripeExpressApp`;
  /** Card payments are offered only while this is true. It never turns back during the run. */
  stripeKeyAvailable = false;
  stripeKeyChecked = false;

  constructor() {
    this.database.live<PublishableKey>(PUBLISHABLE_KEY).subscribe((stored) => {
      this.stripeKeyAvailable ||= !!stored?.publishableKey;
      this.stripeKeyChecked = true;
    });
  }

  // ---- Cards and charges ----

  getCustomer = () => this.call(CLOUD_ROUTES.getCustomer, undefined);
  createCustomer = () => this.call(CLOUD_ROUTES.createCustomer, {});
  getSubordinateCustomer = (uid: string) => this.call(CLOUD_ROUTES.getSubordinateCustomer, { uid });
  attachSourceWithToken = (token: unknown) => this.call(CLOUD_ROUTES.attachSourceWithToken, { token });
  detachSource = (source: CardSource) => this.call(CLOUD_ROUTES.detachSource, { sourceId: source.id });

  attachSource = (creation: PromiseLike<SourceCreation>, uid: string) =>
    new PendingCall(async () => {
      const { source, error } = await creation;
      if (!source) throw error;
      return this.call(CLOUD_ROUTES.attachSource, { sourceId: source.id, userId: uid });
    });

  chargeSource = (...payment: Parameters<typeof this.cardPayment>) =>
    this.charge(CLOUD_ROUTES.chargeSource, () => this.cardPayment(...payment));
  chargeSubordinateSource = (uid: string, ...payment: Parameters<typeof this.cardPayment>) =>
    this.charge(CLOUD_ROUTES.chargeSubordinateSource, () => ({ uid, ...this.cardPayment(...payment) }));

  /** Customers name the cancelled booking for which they get money back, staff the order or booking whose payment it is. */
  refundCharge = (chargeId: string, amount: number, refundedBefore?: number, bookingId?: string | null, paidFor?: string | null) =>
    new PendingCall(() =>
      this.call(CLOUD_ROUTES.refundCharge, { chargeId, refundAmount: amount, refundedBefore, bookingId, paidFor }).then(
        null,
        (error: unknown) => {
          throw isOpen(error) ? new Unanswered() : error;
        },
      ),
    );
  listCharges = (startingAfter?: string) => this.call(CLOUD_ROUTES.listCharges, { startingAfter });
  listChargesDateRestricted = (gte: number, lte: number, startingAfter?: string) =>
    this.call(CLOUD_ROUTES.listChargesDateRestricted, { gte, lte, startingAfter });
  listCustomerCharges = () => this.call(CLOUD_ROUTES.listCustomerCharges, undefined);
  getInvoice = (id: string) => this.call(CLOUD_ROUTES.getInvoice, { invoiceId: id });

  /** The signed-in user's payment customer if he has a card. Fails with null when he has none. */
  async checkPaymentMethod(): Promise<PaymentCustomer> {
    const customer = await this.getCustomer();
    if (!customer.sources.data.length) throw null;
    return customer;
  }

  // ---- Subscriptions ----

  createProduct = (name: string) => this.call(CLOUD_ROUTES.createProduct, { name });
  addProductPricingPlan = (productid: string, interval: PlanInterval, amount: number, nickname: string, lid: string | null) =>
    this.call(CLOUD_ROUTES.addProductPricingPlan, () => ({ productid, currency: this.currencyAt(lid), interval, amount, nickname }));
  subscribeToPlan = (customerId: string, planId: string, shippingAddress?: ShippingAddress | null) =>
    this.call(CLOUD_ROUTES.subscribeToPlan, { customerId, planId, shippingAddress });
  editPlan = (subscriptionId: string, newPlanId: string, oldPlanId: string, prorationBehaviour?: Proration) =>
    this.call(CLOUD_ROUTES.editPlan, { subscriptionId, newPlanId, oldPlanId, prorationBehaviour });
  unsubscribeToPlan = (planId: string, customerId: string, subscriptionId?: string) =>
    this.call(CLOUD_ROUTES.unsubscribeToPlan, { planId, customerId, subscriptionId });

  // ---- Stock and free times ----

  checkInventory = (cart: CartItem[], location: string | null) =>
    this.call(CLOUD_ROUTES.checkInventory, { cart, activeLocation: location });
  checkBooking = (bookable: object, item: object, time: Date, moved?: string) =>
    this.call(CLOUD_ROUTES.checkBooking, { bookable, item, time, moved });
  updateBookables = () => this.call(CLOUD_ROUTES.updateBookables, {});

  // ---- Users ----

  addUser = (email: string, password: string, displayName: string) => this.call(CLOUD_ROUTES.addUser, { email, password, displayName });
  addUserPasswordUnset = (user: ImportedUser, source?: string | null) =>
    this.call(CLOUD_ROUTES.addUserPasswordUnset, { user, source: source || 'manual' });
  checkUserPasswordUnset = (email: string) => this.call(CLOUD_ROUTES.checkUserPasswordUnset, { email });
  deleteUser = (uid: string) => this.call(CLOUD_ROUTES.deleteUser, { uid });
  getUsersByGroup = (groupId: string) => this.call(CLOUD_ROUTES.getUsersByGroup, { gid: groupId });
  getUsersLastActiveBefore = (days: number) => this.call(CLOUD_ROUTES.getUsersLastActiveBefore, { days });
  /** Seconds to exceed; null counts the engagement of all time. */
  getUsersEngagement = (id: string, time: number, date: Date | null) => this.call(CLOUD_ROUTES.getUsersEngagement, { id, time, date });
  getUsersRewards = (id: string, lowerLimit: number, upperLimit: number) =>
    this.call(CLOUD_ROUTES.getUsersRewards, { id, lowerLimit, upperLimit });
  getUsersCart = () => this.call(CLOUD_ROUTES.getUsersCart, {});
  exchangeUidsForUsers = (uids: string[]) => this.call(CLOUD_ROUTES.exchangeUidsForUsers, { uids });

  // ---- Friends ----

  friendsGet = () => this.call(CLOUD_ROUTES.friendsGet, {});
  addFriend = (email: string, requestMessage: string | null = null) => this.call(CLOUD_ROUTES.addFriend, { email, requestMessage });
  friendConfirm = (friendUid: string) => this.call(CLOUD_ROUTES.friendConfirm, { friendUid });
  friendGet = (friendUid: string) => this.call(CLOUD_ROUTES.friendGet, { friendUid });
  friendDelete = (friendUid: string) => this.call(CLOUD_ROUTES.friendDelete, { friendUid });

  // ---- Integrations ----

  /** Both or none: with one of them alone every payment would fail. */
  storeKeys(publishableKey: string, secretKey: string): Promise<void> {
    return this.database.commit([
      { act: 'replace', path: PUBLISHABLE_KEY, record: { publishableKey } },
      { act: 'replace', path: SECRET_KEY, record: { secretKey } },
    ]);
  }

  /** The provider will call this path of the cloud functions. */
  addWebhook = (path: string, enabledEvents: string[]) =>
    this.call(CLOUD_ROUTES.addWebhook, { url: this.api + path, enabled_events: enabledEvents });
  testNotification = (type: 'email' | 'text', templateId: string | null) => this.call(CLOUD_ROUTES.testNotification, { type, templateId });

  /** A body that cannot be made fails the call before anything is sent. */
  private call<Body, Answer>({ method, path }: CloudRoute<Body, Answer>, body: Body | (() => Body)): PendingCall<Answer> {
    return new PendingCall(async () => {
      const content = body instanceof Function ? body() : body;
      return firstValueFrom(this.http.request<Answer>(method, this.api + path, { body: content }));
    });
  }

  private cardPayment(source: CardSource, amount: number, meta: ChargeMeta, lid: string | null, paidFor: string, sale: Sale): CardPayment {
    return { amount, currency: this.currencyAt(lid), sourceId: source.id, meta, paidFor, sale };
  }

  private charge<Body extends CardPayment>(route: CloudRoute<Body, ChargeRecord>, makeBody: () => Body): PendingCall<Charge> {
    return new PendingCall(async () => {
      const body = makeBody();
      return this.charges.once(body, async () => this.call(route, body));
    });
  }

  private currencyAt(lid: string | null): string {
    const location = this.locations.returnLocationObjectFromId(lid);
    if (!location) throw new Error('Your location could not be found.');
    return location.currency;
  }
}
