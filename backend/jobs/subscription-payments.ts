import {
  customerSubscriptionsPath,
  SUBSCRIPTION_SETTINGS,
  type Subscription,
  type SubscriptionSettings,
  SUBSCRIPTIONS,
} from '../../src/records/subscription';
import {
  FAILED,
  INVOICE_EVENTS,
  type InvoiceEvent,
  SUBSCRIPTION_PAYMENTS,
  type SubscriptionPayment,
} from '../../src/records/subscription-payment';
import type { Records } from '../context';
import { holdToBilling, recordsOf } from '../subscriptions';
import type { Job } from './job';
import { once } from './marks';

/** Where a payment begins on the desk. */
function firstStep(own: Records, { type }: InvoiceEvent): string {
  if (type === 'invoice.payment_failed') return FAILED;
  const settings = own.read<SubscriptionSettings>(SUBSCRIPTION_SETTINGS.path);
  return settings?.subscriptionPaymentStatus?.[0]?.name ?? 'paid';
}

const eventsOf = (own: Records, subscription: Subscription | null): InvoiceEvent[] =>
  own.readList<InvoiceEvent>(INVOICE_EVENTS, { where: [['data.object.subscription', '==', subscription?.subscriptionId ?? null]] });

export const holdToBillings: Job = {
  follows: [`${SUBSCRIPTIONS}/{id}`, `${customerSubscriptionsPath('{uid}')}/{id}`],
  async settle({ id, uid }, context) {
    const owner = uid ?? context.own.read<Subscription>(`${SUBSCRIPTIONS}/${id}`)?.uid;
    if (owner) await holdToBilling(context, id, owner);
  },
};

/**
 * A record for each bill of a subscription. The provider tells of the first bill before the app has stored the subscription, so its event waits for
 * that; told of it again, after staff have archived the record, this changes nothing.
 */
export const recordPayments: Job = {
  follows: [`${INVOICE_EVENTS}/{event}`, `${SUBSCRIPTIONS}/{id}`],
  async settle({ event: told, id }, { own }) {
    const waiting = told
      ? [own.read<InvoiceEvent>(`${INVOICE_EVENTS}/${told}`)]
      : eventsOf(own, own.read<Subscription>(`${SUBSCRIPTIONS}/${id}`));
    for (const event of waiting) {
      if (!event) continue;
      const [subscription] = recordsOf(own, event.data.object.subscription);
      if (!subscription || (id && subscription.id !== id)) continue;
      const { location, subscribable } = subscription;
      const date = new Date(event.data.object.date * 1000);
      const payment: SubscriptionPayment = {
        id: event.id,
        location,
        status: firstStep(own, event),
        date,
        subscription,
        subscribable,
        invoice: event,
      };
      await once(own, `${INVOICE_EVENTS}/${event.id}`, 'payment', (batch) =>
        batch.replace(`${SUBSCRIPTION_PAYMENTS}/${event.id}`, payment),
      );
      await own.remove(`${INVOICE_EVENTS}/${event.id}`);
    }
  },
};
