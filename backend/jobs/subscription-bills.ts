import type { Invoice } from '../../src/records/payment';
import { USERS, type UserRecord } from '../../src/records/user';
import { DAY, MINUTE } from '../../src/rules/duration';
import { earnedWith } from '../../src/rules/rewards';
import type { Context } from '../context';
import { type Billed, chargesSince } from '../payments/provider';
import { changeUnits, rewardPrograms } from '../sales/results';
import { offerOf, recordsOf, storeSubscription } from '../subscriptions';
import { once } from './marks';

/** Up to when the charges have been looked through, in seconds since 1970. */
const LOOKED = 'server/subscriptionBills';
/** A bill bears the time at which its period ended, and is made some seconds later. */
const LATE = MINUTE / 1000;

/** Looks for the bills of subscriptions that were paid since the last time. Staff need not have asked the provider to tell of them. */
export async function followBills(context: Context): Promise<void> {
  const { own, payments, clock } = context;
  const until = Math.floor(clock.now().getTime() / 1000);
  const from = own.read<{ until: number }>(LOOKED)?.until ?? until - DAY / 1000;
  const charges = await chargesSince(payments, from - LATE);
  for (const { invoice: id, paid } of charges) {
    if (!id || !paid) continue;
    const invoice = await payments.invoice(id);
    const billing = await payments.billing(invoice.subscription);
    // A customer may have filled his records until they take no more. The bills of the others do not wait for his.
    await follow(context, invoice, billing).catch((error: unknown) => console.error(`The bill ${id} could not be followed:`, error));
  }
  if (charges.length) await own.replace(LOOKED, { until }); // a quiet minute writes nothing
}

/** Each bill earns what the reward programmes promise. A subscription that a crash has left unwritten gets its record. */
async function follow(context: Context, { id, customer: customerId, subscription }: Invoice, billing: Billed | null): Promise<void> {
  const { own, clock } = context;
  const [user] = own.readList<UserRecord>(USERS, { where: [['stripeCustomerId', '==', customerId]] });
  const subscribable = billing && offerOf(own, billing.plan)?.subscribable;
  if (!user || !subscribable) return;
  if (billing.active && !recordsOf(own, subscription).length)
    await storeSubscription(context, user.uid, { subscribable, planId: billing.plan, customerId, shippingAddress: null }, subscription);
  const earned = earnedWith(rewardPrograms(own), 'subscribable', subscribable.id as string, null, 1);
  await once(own, `invoices/${id}`, 'units', (batch) => changeUnits(own, batch, user.uid, earned, clock.now()));
}
