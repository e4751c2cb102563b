import { newMarkdownItem } from '../../src/records/markdown-item';
import { blankShippingAddress } from '../../src/records/order';
import type { Invoice, PlanInterval } from '../../src/records/payment';
import { newPlan, SUBSCRIBABLE, type Subscribable, type SubscribablePlan } from '../../src/records/subscribable';
import { SUBSCRIBABLE_GROUP } from '../../src/records/subscribable-group';
import { SUBSCRIPTION_SETTINGS, subscriptionCopies, type Subscription } from '../../src/records/subscription';
import { PAYMENT_HOOKS, PROVIDER_WEBHOOKS, SUBSCRIPTION_PAYMENTS, type SubscriptionPayment } from '../../src/records/subscription-payment';
import { membershipsPath, userPath, type UserRecord } from '../../src/records/user';
import { USER_GROUP } from '../../src/records/user-group';
import { blankStatus } from '../../src/records/checkout-settings';
import { DAY } from '../../src/rules/duration';
import { cents } from '../../src/rules/money';
import { grantedGroups, newSubscription, ownMembership, planNickname } from '../../src/rules/subscriptions';
import { PREFIX } from '../functions/route';
import { drawRegulars } from './regulars';
import { add, type DemoContext, type Seed } from './seed';

const text = (title: string, markdown: string) => newMarkdownItem({ title, markdown });

/** What it costs by plan; a single price stands alone. */
type Offer = Partial<Subscribable> & { prices: Partial<SubscribablePlan>[] | { amount: number; interval: PlanInterval } };

const OFFERS: Record<string, Offer> = {
  everything: {
    title: 'everything',
    description: 'Every class in Brunswick, the weights at any hour, and two weeks to book ahead.',
    icon: 'infinite',
    groupId: 'training',
    addToGroup: 'gold',
    showUnsubscribe: true,
    cta: 'Join',
    prices: [
      {
        name: 'month by month',
        description: 'Stop whenever you like.',
        interval: 'month',
        price: 89,
        prorationBehaviour: 'create_prorations',
      },
      { name: 'a whole year', description: 'Two months are on us.', interval: 'year', price: 890, prorationBehaviour: 'create_prorations' },
      { name: 'students', description: 'Show your card at the desk once.', interval: 'month', price: 59, requiredGroups: ['students'] },
      { name: 'founding price', interval: 'month', price: 69, archived: true, allowUserChange: false },
    ],
    detailMarkdown: [
      text(
        'What you get',
        '- all classes, as often as you like\n- the weights room from six to nine\n- a friend once a month, free of charge',
      ),
      text('Good to know', 'The first payment is made today and the next one in a month. Pack your bag, we have towels.'),
    ],
  },
  early: {
    title: 'early bird',
    description: 'The weights room before four in the afternoon, Monday to Friday.',
    icon: 'sunny',
    groupId: 'training',
    showUnsubscribe: true,
    prices: { amount: 14.5, interval: 'week' },
  },
  box: {
    title: 'protein box',
    description: 'Bars, shakes and something new, at your door on the first of the month.',
    icon: 'nutrition',
    groupId: 'home',
    showUnsubscribe: true,
    subscriptionRequresDelivery: true,
    cta: 'Send it',
    prices: [
      { name: 'for one', description: 'Twelve bars and eight shakes.', interval: 'month', price: 39 },
      { name: 'for two', description: 'Twice as much, and a surprise for the second of you.', interval: 'month', price: 65 },
    ],
  },
};

const GOOD = '4242424242424242';
const EMPTY = '4000000000009995';

interface Member {
  /** Where he stands among the regulars. */
  regular: number;
  offer: keyof typeof OFFERS;
  plan?: number;
  /** How many days ago he has subscribed. */
  days: number;
  state?: 'paused' | 'unpaid';
  cancelled?: { days: number; why: string };
  street?: string;
}

const MEMBERS: Member[] = [
  { regular: 0, offer: 'everything', days: 160 },
  { regular: 1, offer: 'everything', plan: 1, days: 40 },
  { regular: 2, offer: 'early', days: 24 },
  { regular: 3, offer: 'everything', days: 45, state: 'unpaid' },
  { regular: 4, offer: 'everything', days: 26, state: 'paused' },
  { regular: 5, offer: 'everything', days: 33, cancelled: { days: 6, why: 'We are moving to Hobart. I will miss the Tuesday crowd.' } },
  { regular: 6, offer: 'box', plan: 1, days: 20, street: '7 Blyth Street' },
];

/** Nothing is offered that the card provider cannot bill. */
async function price({ payments }: DemoContext, id: string, { prices, ...offer }: Offer): Promise<Partial<Subscribable>> {
  const product = await payments.addProduct(id);
  const plan = (name: string | null | undefined, interval: PlanInterval, amount: number) =>
    payments.addPlan({ product, amount: cents(amount), currency: 'aud', interval, nickname: planNickname(name ?? null, interval, amount) });
  const known = { ...offer, availableAt: 'brunswick', stripeProductId: product };
  if (!Array.isArray(prices)) return { ...known, ...prices, stripePlanId: await plan(offer.title, prices.interval, prices.amount) };

  const plans = await Promise.all(
    prices.map(async (one) => newPlan({ ...one, stripePlanId: await plan(one.name, one.interval ?? 'month', one.price ?? 0) })),
  );
  const [{ interval, price: amount, stripePlanId }] = plans;
  return { ...known, interval: interval ?? 'month', amount, stripePlanId: stripePlanId ?? '', plans };
}

const firstPayment = (subscription: Subscription, bill: Invoice): SubscriptionPayment => ({
  id: subscription.id,
  location: subscription.location,
  status: 'in the books',
  date: subscription.created,
  subscription,
  subscribable: subscription.subscribable,
  invoice: { id: `demo-${bill.id}`, type: 'invoice.payment_succeeded', created: bill.date, data: { object: bill } },
});

/** Memberships of the studios, with customers who pay, pause, have left or have an empty account. Their bills are real ones of the provider. */
export const seedMemberships: Seed = async (context, files) => {
  const { own, accounts, payments, clock, address } = context;
  const ago = (days: number) => new Date(clock.now().getTime() - days * DAY);

  await own.replace(SUBSCRIPTION_SETTINGS.path, {
    ...SUBSCRIPTION_SETTINGS.blank(),
    subscriptionPaymentStatus: ['paid', 'in the books'].map((name) => ({ ...blankStatus(), name })),
  });
  await add(own, SUBSCRIBABLE_GROUP, {
    training: { name: 'training', icon: 'fitness', description: 'Come as often as you like.' },
    home: { name: 'for your kitchen', icon: 'home', description: 'What we eat ourselves.' },
  });
  const offers = await Promise.all(Object.entries(OFFERS).map(async ([id, offer]) => [id, await price(context, id, offer)] as const));
  await add(own, SUBSCRIBABLE, Object.fromEntries(offers));

  const regulars = await drawRegulars(files);
  for (const { regular, offer, plan = 0, days, state, cancelled, street } of MEMBERS) {
    const { firstName, lastName, email, phone, photo } = regulars[regular] as UserRecord;
    const uid = `demo-${firstName}`;
    if (!accounts.find(email)) await accounts.create({ uid, email, password: null, displayName: `${firstName} ${lastName}` });
    const customerId = await payments.createCustomer(uid, email);
    await own.update(userPath(uid), { phone, photo, activeLocation: 'brunswick', signedUp: ago(days + 3), stripeCustomerId: customerId });

    const subscribable = own.read<Subscribable>(`${SUBSCRIBABLE.path}/${offer}`) as Subscribable;
    const planId = subscribable.plans?.[plan].stripePlanId ?? subscribable.stripePlanId;
    await payments.addCard(customerId, payments.typeCard(GOOD));
    const billing = await payments.subscribe(customerId, planId, ago(days));
    if (state === 'unpaid') {
      await payments.removeCard(customerId, (await payments.customer(customerId)).default_source as string);
      await payments.addCard(customerId, payments.typeCard(EMPTY));
    }
    if (state === 'paused') await payments.pause(billing);
    if (cancelled) await payments.unsubscribe(customerId, planId);

    const user = own.read<UserRecord>(userPath(uid)) as UserRecord;
    const home = { ...blankShippingAddress(), recipientName: `${firstName} ${lastName}`, city: 'Brunswick', country: 'Australia' };
    const shippingAddress = street ? { ...home, streetAddress: street, postcode: '3056' } : null;
    const subscription: Subscription = {
      ...newSubscription(user, user.activeLocation, { subscribable, planId, customerId, shippingAddress }, billing, ago(days)),
      id: `demo-${firstName}`,
      manualPause: state === 'paused',
      ...(cancelled && { status: 'cancelled', cancelledDate: ago(cancelled.days), reasonWhyCancelled: cancelled.why }),
    };
    const [first] = (await payments.charges({ limit: 1, customer: customerId })).data;
    const bill = await payments.invoice(first.invoice as string);
    await own.batch((batch) => {
      for (const path of subscriptionCopies(`demo-${firstName}`, uid)) batch.replace(path, subscription);
      batch.replace(`${SUBSCRIPTION_PAYMENTS}/demo-${firstName}`, firstPayment(subscription, bill));
      if (cancelled) return;
      batch.replace(`${membershipsPath(uid)}/${offer}`, ownMembership(subscribable));
      for (const group of grantedGroups(subscribable).filter((id) => id !== offer))
        batch.replace(`${membershipsPath(uid)}/${group}`, own.read(`${USER_GROUP.path}/${group}`) as object);
    });
  }

  // The first bills are worked off. Of the later ones the provider tells.
  for (const hook of PAYMENT_HOOKS) {
    const secret = await payments.addEndpoint(address + PREFIX + hook.url, hook.enabledEvents);
    await own.replace(`${PROVIDER_WEBHOOKS}/${hook.id}`, { ...hook, secret });
  }
};
