import { BOOKABLE, type Bookable, NEW_ITEMS } from '../../src/records/bookable';
import type { Sale } from '../../src/records/cloud-routes';
import { LOCATION } from '../../src/records/location';
import { blankOrder, customerOrdersPath, type Order, ORDERS } from '../../src/records/order';
import type { ChargeMeta, ChargeRecord } from '../../src/records/payment';
import { PRODUCT } from '../../src/records/product';
import { blankUser, membershipsPath, roleMembership, userPath } from '../../src/records/user';
import { blankForm, type BookingForm, changedForm, newBookings } from '../../src/rules/booking';
import { priceLines } from '../../src/rules/booking-price';
import { newLine } from '../../src/rules/cart';
import { DAY } from '../../src/rules/duration';
import { orderedCopy } from '../../src/rules/price';
import type { Context } from '../context';
import { cardCalls } from '../functions/cards';
import { startJobs } from '../jobs/jobs';
import { business, time } from '../jobs/testing';

/** Ann and ben have a card each, eve's is refused, sam is staff. Calls travel as JSON, to this server or to a later one. */
export async function shop(context = business(), terms: Partial<Bookable> = {}) {
  const { own, payments, clock } = context;
  const jobs = startJobs(context);
  const cards: Record<string, string> = {};
  for (const uid of ['ann', 'ben', 'eve']) {
    const number = uid === 'eve' ? '4000000000000341' : '4242424242424242';
    const stripeCustomerId = await payments.createCustomer(uid, `${uid}@example.com`);
    await payments.addCard(stripeCustomerId, payments.typeCard(number));
    cards[uid] = (await payments.customer(stripeCustomerId)).default_source as string;
    await own.replace(userPath(uid), { ...blankUser(uid, `${uid}@example.com`, time), stripeCustomerId });
  }
  await own.replace(`${membershipsPath('sam')}/staff`, roleMembership('staff'));
  await own.replace(`${LOCATION.path}/north`, { ...LOCATION.blank(), currency: 'nzd' });
  await own.replace(`${LOCATION.path}/south`, { ...LOCATION.blank(), currency: 'eur' });
  const answer = (work: unknown) => Promise.resolve(work).then(null, (error: Error) => error.message);
  const charge = (
    uid: string,
    type: ChargeMeta['type'],
    paidFor: string,
    amount: number,
    sale: Partial<Sale>,
    server: Context = context,
  ) => {
    const meta = { type, location: 'south', uid }; // where the customer is by now
    const call = { amount, currency: 'aud', sourceId: cards[uid], meta, paidFor, sale };
    return answer(cardCalls.chargeSource({ uid, body: JSON.parse(JSON.stringify(call)) }, server)) as Promise<ChargeRecord>;
  };
  const refund = (uid: string, body: object, server: Context = context) =>
    answer(cardCalls.refundCharge({ uid, body: { ...body } }, server));
  const charged = async () =>
    (await payments.charges({ limit: 99 })).data.filter(({ paid }) => paid).map(({ amount, amount_refunded: back }) => [amount, back]);
  const order = (uid: string, price: number) => ({ ...blankOrder(clock.now()), uid, price });
  const startTime = new Date(+clock.now() + 3 * DAY);
  const items = ['a', 'b', 'c'].map((id) => ({ ...NEW_ITEMS.recurring(id), price: 24, startTime, endTime: startTime }));
  const yoga: Bookable = { ...BOOKABLE.blank(), name: 'yoga', type: 'recurring', allowUserCancel: true, ...terms };
  yoga.recurringOptions.bookableItems = items;
  await own.replace(`${BOOKABLE.path}/yoga`, yoga);
  /** All three classes, each under the id of its class, as the app prepares them. */
  const bookings = (uid: string, changes: Partial<BookingForm> = {}) => {
    const form = changedForm({ ...blankForm({ ...yoga, id: 'yoga' }), lines: priceLines(items, 1, null) }, changes);
    const made = newBookings(form, { uid }, { onStatusBookingNotification: [] }, { id: 'north', openingHoursTz: 'UTC' }, clock.now());
    return made.map((booking) => ({ ...booking, id: String(booking.bookableItemId) }));
  };
  const mat = {
    ...PRODUCT.blank(),
    id: 'mat',
    title: 'mat',
    basePrice: 23,
    rewardPrograms: ['card'],
    rewardStamps: 1,
    addToGroup: ['yogis'],
  };
  await own.replace(`${PRODUCT.path}/mat`, mat);
  /** As the app prepares a purchase of mats. */
  const purchase = (uid: string, id: string, quantity = 1) => {
    const cart = [{ ...newLine(orderedCopy(mat, []), quantity), id: 'line' }];
    return { ...order(uid, 23 * quantity), id, cart, location: 'north' };
  };
  const store = (id: string, record: Order) =>
    own.batch((batch) => [ORDERS, customerOrdersPath(record.uid!)].forEach((path) => batch.replace(`${path}/${id}`, { ...record, id })));
  return { context, own, jobs, clock, cards, charge, refund, charged, order, purchase, bookings, store };
}
