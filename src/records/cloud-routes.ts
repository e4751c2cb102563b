import type { Booking } from './booking';
import type { FriendEntry } from './friend';
import type { CartItem, CheckedLine, Order, ShippingAddress } from './order';
import type { CardSource, ChargeMeta, ChargeRecord, Invoice, PaymentCustomer, PlanInterval } from './payment';
import type { UserRecord } from './user';

/** `staff` routes are served to the business's team only, `developer` routes to the developers in it. */
export type RouteCaller = 'anybody' | 'user' | 'staff' | 'developer';

/** A function of the server. `Body` and `Answer` exist for the compiler alone: both sides take them from here. */
export interface CloudRoute<Body = unknown, Answer = unknown> {
  readonly method: 'GET' | 'POST' | 'PUT';
  readonly path: string;
  readonly caller: RouteCaller;
  readonly types?: (body: Body) => Answer;
}

/** A record on its way through JSON. */
export type Sent<T> = { [K in keyof T]: T[K] extends Date | null ? (null extends T[K] ? string | null : string) : T[K] };

export interface ChargePage {
  data: ChargeRecord[];
  has_more: boolean;
}

/** What a card payment is for. The server notes it there by itself: the answer may be lost, and the app be closed by then. */
export interface Sale {
  /** As they were before the payment: an order, or bookings that are paid together. What is stored already needs its id alone, as `paidFor`. */
  records?: readonly (Order | Booking)[];
  inappFeesApplied: number;
  tip: number;
}

export interface CardPayment {
  /** At least what the store asks, unless staff charge it. */
  amount: number;
  /** The location's own goes before it. */
  currency: string;
  sourceId: CardSource['id'];
  meta: ChargeMeta;
  /** The id of what is paid for: whoever asks for it once more gets the charge that was made, whose amount may be another. */
  paidFor: string;
  sale: Sale;
}

export interface ImportedUser {
  email: string;
  emailVerified: boolean;
  phoneNumber: string | null;
  password: string | null;
  displayName: string | null;
  photoUrl: string | null;
}

const route =
  (method: CloudRoute['method'], caller: RouteCaller) =>
  <Body, Answer = unknown>(path: string): CloudRoute<Body, Answer> => ({ method, path, caller });

type Nothing = Record<string, never>;
const get = route('GET', 'user');
const post = route('POST', 'user');
const put = route('PUT', 'user');
const staff = route('POST', 'staff');
const developer = route('POST', 'developer');
const open = route('POST', 'anybody');

/**
 * Every function that the app calls, by the name of its operation. The paths stand below `stripeExpressApp` at the address of the functions.
 * The server answers a path with and without its last slash.
 */
export const CLOUD_ROUTES = {
  getCustomer: get<void, PaymentCustomer>('/customer/'),
  createCustomer: post<Nothing>('/createCustomer'),
  getSubordinateCustomer: staff<{ uid: string }, PaymentCustomer>('/retrieveSubordinateCustomer/'),
  attachSourceWithToken: post<{ token: unknown }>('/createsource/'),
  attachSource: post<{ sourceId: string; userId: string }>('/sources'),
  detachSource: put<{ sourceId: string }>('/source/remove'),
  chargeSource: post<CardPayment, ChargeRecord>('/charges/'),
  chargeSubordinateSource: staff<CardPayment & { uid: string }, ChargeRecord>('/chargeSubordinateCustomer/'),
  /**
   * `refundedBefore` in cents, as the caller knows it: the same refund asked for twice is given once. Staff refund any charge, a customer
   * what the terms of a booking that he has cancelled give back. `paidFor` is the order or booking whose payment it is: the server notes the
   * refund there.
   */
  refundCharge: post<{
    chargeId: string;
    refundAmount: number;
    refundedBefore?: number;
    bookingId?: string | null;
    paidFor?: string | null;
  }>('/charges/refund'),
  listCharges: staff<{ startingAfter?: string }, ChargePage>('/charges/getAll'),
  listChargesDateRestricted: staff<{ gte: number; lte: number; startingAfter?: string }, ChargePage>('/charges/getAllBetween'),
  listCustomerCharges: get<void, Pick<ChargePage, 'data'>>('/charges/getUser'),
  getInvoice: post<{ invoiceId: string }, Invoice>('/invoice'),
  createProduct: staff<{ name: string }, { id: string }>('/product/add'),
  addProductPricingPlan: staff<
    { productid: string; currency: string; interval: PlanInterval; amount: number; nickname: string },
    { id: string }
  >('/product/addplan'),

  /**
   * The server stores the subscription as the billing begins. Who tries again before that gets the billing that has begun; a second one on the
   * same plan is refused.
   */
  subscribeToPlan: post<{ customerId: string; planId: string; shippingAddress?: ShippingAddress | null }, { id: string }>(
    '/subscribe/plan',
  ),
  // These two are also for staff, about anybody's subscription.
  /** The move is settled as the stored plan says, whatever the call does. */
  editPlan: post<{ subscriptionId: string; newPlanId: string; oldPlanId: string; prorationBehaviour?: Proration }>('/subscribe/edit'),
  /** With the provider's id of it a subscription ends on whatever plan it is: the answer to a change may have been lost. */
  unsubscribeToPlan: put<{ planId: string; customerId: string; subscriptionId?: string }>('/unsubscribe'),

  checkInventory: post<{ cart: CartItem[]; activeLocation: string | null }, CheckedLine[]>('/product/inventory'),
  /** Staff name the booking that they move: its present time is free for it. */
  checkBooking: post<{ bookable: object; item: object; time: Date; moved?: string }, { allow: boolean; message: string | null }>(
    '/bookings/check',
  ),
  updateBookables: staff<Nothing>('/bookables/update'),

  addUser: staff<{ email: string; password: string; displayName: string }, { uid: string }>('/users/add'),
  addUserPasswordUnset: staff<{ user: ImportedUser; source: string }>('/webhooks/endpoints/create_user'),
  checkUserPasswordUnset: open<{ email: string }, boolean>('/users/checkPasswordUnknown'),
  deleteUser: developer<{ uid: string }>('/user/delete'),
  getUsersByGroup: staff<{ gid: string }, string[]>('/users/get'),
  getUsersLastActiveBefore: staff<{ days: number }, string[]>('/users/getByLastActive'),
  getUsersEngagement: staff<{ id: string; time: number; date: Date | null }, string[]>('/users/getByEngagement'),
  getUsersRewards: staff<{ id: string; lowerLimit: number; upperLimit: number }, string[]>('/users/getByReward'),
  getUsersCart: staff<Nothing, string[]>('/users/getByCart'),
  exchangeUidsForUsers: staff<{ uids: string[] }, Sent<UserRecord>[]>('/users/exchangeuids'),

  friendsGet: post<Nothing, FriendEntry[]>('/friends/get'),
  addFriend: post<{ email: string; requestMessage: string | null }>('/friend/request'),
  friendConfirm: post<{ friendUid: string }>('/friend/confirm'),
  friendGet: post<{ friendUid: string }, FriendEntry>('/friend/get'),
  friendDelete: post<{ friendUid: string }>('/friend/delete'),

  addWebhook: staff<{ url: string; enabled_events: string[] }, { secret: string }>('/webhook/add'),
  testNotification: staff<{ type: 'email' | 'text'; templateId: string | null }>('/test/notifications'),
} as const;

export const PRORATIONS = ['none', 'create_prorations', 'always_invoice'] as const;
export type Proration = (typeof PRORATIONS)[number];
export type CloudOperation = keyof typeof CLOUD_ROUTES;
