import type { OrderStatus } from './checkout-settings';
import type { SettingsKind } from './kind';
import type { ShippingAddress } from './order';
import type { Stored } from './stored';
import type { Subscribable } from './subscribable';

/** A pause is no status: it stands in `manualPause`. */
export type SubscriptionStatus = 'active' | 'cancelled';

/** What a customer has subscribed to. Stored twice under one id: for staff, and for the customer. */
export interface Subscription extends Stored {
  uid: string;
  email: string;
  firstName: string | null;
  lastName: string | null;
  photo: string | null;
  /** The card provider's own id of it. */
  subscriptionId: string;
  customerId: string;
  planId: string;
  status: SubscriptionStatus;
  /** As it was on the day of subscribing; null where a customer has written a record of his own. */
  subscribable: Subscribable | null;
  subscribableId: string;
  subscribableTitle: string | null;
  created: Date;
  location: string | null;
  shippingAddress: ShippingAddress | null;
  /** Staff have paused the billing at the provider. */
  manualPause: boolean;
  cancelledDate?: Date;
  reasonWhyCancelled?: string;
}

export const SUBSCRIPTIONS = 'subscriptions';
export const customerSubscriptionsPath = (uid: string) => `users/${uid}/subscriptions`;

/** Both copies: the desk's, then the customer's own. */
export const subscriptionCopies = (id: string, uid: string): [desk: string, own: string] => [
  `${SUBSCRIPTIONS}/${id}`,
  `${customerSubscriptionsPath(uid)}/${id}`,
];

export interface SubscriptionSettings {
  /** The steps through which staff work a payment; a refused one stands at "failed", after all of them. */
  subscriptionPaymentStatus: OrderStatus[];
  /** Staff have paused every subscription at the provider. */
  allPaused: boolean;
}

export const SUBSCRIPTION_SETTINGS: SettingsKind<SubscriptionSettings> = {
  path: 'subscribables/subscribables',
  blank: () => ({ subscriptionPaymentStatus: [], allPaused: false }),
};
