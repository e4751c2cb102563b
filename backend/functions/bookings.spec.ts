import { BOOKABLE, type Bookable, NEW_ITEMS } from '../../src/records/bookable';
import { LOCATION } from '../../src/records/location';
import { blankWeek } from '../../src/records/opening-hours';
import { blankUser, membershipsPath, roleMembership, userPath } from '../../src/records/user';
import { paymentPath } from '../sales/sold';
import { startJobs } from '../jobs/jobs';
import { business } from '../jobs/testing';
import { noteSale } from '../sales/note';
import { bookingCalls } from './bookings';
import { cardCalls } from './cards';

const now = new Date('2027-03-01T09:00:00Z');
/** Ten o'clock of a Monday in Melbourne. */
const monday = new Date('2027-03-08T10:00:00+11:00');
const after = (minutes: number) => new Date(+monday + minutes * 60_000);

const massage: Bookable = {
  ...BOOKABLE.blank(),
  type: 'ongoing',
  availableAt: 'north',
  ongoingOptions: {
    ...BOOKABLE.blank().ongoingOptions,
    baseIntervalMins: '30',
    bookableItems: [{ ...NEW_ITEMS.ongoing('hour'), bookingLength: 2 }],
  },
};

async function practice() {
  const clock = { time: now, now: () => clock.time };
  const context = { ...business(), clock };
  const { own } = context;
  await own.replace(`${LOCATION.path}/north`, { ...LOCATION.blank(), openingHoursTz: 'Australia/Melbourne', openingHours: blankWeek() });
  await own.replace(`${BOOKABLE.path}/massage`, massage);
  for (const uid of ['ann', 'ben']) await own.replace(userPath(uid), blankUser(uid, `${uid}@example.com`, new Date(0)));
  return context;
}

it('allows a time by what is stored, and keeps it for its customer for two minutes', async () => {
  const context = await practice();
  const { own, clock } = context;
  const check = async (uid: string, time: Date, item = 'hour', moved?: string) => {
    const body = { bookable: { id: 'massage', disabled: false }, item: { id: item, bookingLength: 0 }, time: time.toISOString(), moved };
    return (await bookingCalls.checkBooking({ uid, body }, context)).allow;
  };
  expect(await check('ann', after(60), 'gone')).toBe(false);
  expect(await check('ann', after(-10 * 60))).toBe(false); // at night
  expect([await check('ann', after(60)), await check('ann', after(60))]).toEqual([true, true]);
  expect([await check('ben', after(90)), await check('ben', after(120))]).toEqual([false, true]);
  expect([await check('ann', after(240)), await check('ben', after(60))]).toEqual([true, true]); // ann has chosen another
  expect(await Promise.all([check('ann', after(330)), check('ben', after(330))])).toEqual([true, false]);
  clock.time = new Date(+now + 2 * 60_000);
  expect(await check('ann', after(60))).toBe(true);

  const booking = { bookableId: 'massage', startTime: after(180), endTime: after(240), bookableItem: { postBookingPrepLength: 1 } };
  await own.replace('bookingTimes/1', { ...booking, status: 'confirmed', bookable: massage });
  await own.replace('bookingTimes/2', { ...booking, startTime: after(300), endTime: after(360), status: 'request' });
  expect([await check('ann', after(240)), await check('ann', after(270)), await check('ann', after(300))]).toEqual([false, true, true]);
  await own.replace(`${membershipsPath('eve')}/staff`, roleMembership('staff'));
  const byHalfAnHour = (uid: string) => check(uid, after(210), 'hour', '1');
  expect([await byHalfAnHour('ben'), await byHalfAnHour('eve')]).toEqual([false, true]); // only staff move a booking
  const moves = [check('eve', after(360), 'hour', '2'), check('eve', after(360), 'hour', '3'), check('eve', after(60), 'hour', '3')];
  expect(await Promise.all(moves)).toEqual([true, false, true]); // none is stored yet
  await own.update(`${BOOKABLE.path}/massage`, { disabled: true });
  expect(await check('ann', after(300))).toBe(false);
});

it('gives customers back what the terms promised for each cancelled booking, once and to nobody else', async () => {
  const context = await practice();
  const { own, payments } = context;
  const jobs = startJobs(context);
  const terms = { allowUserCancel: true, autoRefundOnUserCancelPercentage: 50, userCantCancelWithinXDaysPrior: 2 };
  await own.update(`${BOOKABLE.path}/massage`, terms);
  const customer = await payments.createCustomer('ann', 'ann@example.com');
  await own.update(userPath('ann'), { stripeCustomerId: customer });
  const source = payments.typeCard('4242424242424242');
  await payments.addCard(customer, source);
  const metadata = { type: 'booking', location: 'north', uid: 'ann' } as const;
  const charge = await payments.charge({ customer, source, amount: 6000, currency: 'aud', metadata, paidFor: '1' });
  const [chargeId, ids] = [charge.id, ['1', '2', 'late']];

  const forged = { ...massage, ...terms, autoRefundOnUserCancelPercentage: 100 };
  const booking = { uid: 'ann', bookableId: 'massage', bookable: forged, status: 'confirmed', startTime: monday, chargeId, notifyOn: [] };
  await own.batch((batch) => {
    for (const id of ids) batch.replace(`bookings/${id}`, booking);
  });
  const sale = { uid: 'ann', paidFor: '1', amount: 6000, ids, records: [], lines: [], inappFeesApplied: 0, tip: 0 };
  await noteSale(context, { kind: 'booking', ...sale }, charge);
  await own.update(`${BOOKABLE.path}/massage`, { autoRefundOnUserCancelPercentage: 0 });
  await jobs.settled();
  await own.replace('bookings/forged', { ...booking, status: 'cancelled' });
  await own.update('bookings/1', { status: 'cancelled' });
  await own.update('bookings/late', { status: 'cancelled', startTime: new Date(+now + 24 * 3600_000) });
  await jobs.stop();

  const refund = (uid: string, bookingId: string, refundAmount: number) =>
    Promise.resolve(cardCalls.refundCharge({ uid, body: { chargeId, bookingId, refundAmount } }, context)).then(
      () => 'given',
      (error: Error) => error.message,
    );
  expect(await refund('ben', '1', 1000)).toMatch(/no payment of yours/);
  expect(await refund('ann', '2', 1000)).toMatch(/not been cancelled/);
  expect(await refund('ann', 'late', 1000)).toMatch(/within 48 hours/);
  expect(await refund('ann', 'forged', 1000)).toMatch(/no payment of yours/);
  expect(await refund('ann', '1', 1001)).toMatch(/more than/);
  expect(await Promise.all([refund('ann', '1', 1000), refund('ann', '1', 1000)])).toEqual(['given', 'given']);
  expect((await payments.payment(chargeId)).amount_refunded).toBe(1000);
  await own.update('bookings/2', { status: 'cancelled' });
  // As an older server has noted it.
  await own.update(paymentPath('booking', '2'), { terms: null });
  expect(await refund('ann', '2', 1000)).toMatch(/no payment of yours/);
  await own.replace(`paidBookings/${chargeId}`, terms);
  expect(await refund('ann', '2', 1000)).toBe('given');
  expect((await payments.payment(chargeId)).amount_refunded).toBe(2000);
});
