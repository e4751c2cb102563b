import { HttpErrorResponse } from '@angular/common/http';
import { TestBed } from '@angular/core/testing';

import { BOOKABLE, type Bookable, NEW_ITEMS } from '../../../records/bookable';
import { type Booking, bookingCopies, BOOKINGS, customerBookingsPath } from '../../../records/booking';
import { CHECKOUT_SETTINGS } from '../../../records/checkout-settings';
import { LOCATION } from '../../../records/location';
import type { CardSource } from '../../../records/payment';
import { newRewardRule, REWARD_PROGRAM, rewardCountsPath } from '../../../records/reward-program';
import { membershipsPath, userPath, type UserRecord } from '../../../records/user';
import { USER_GROUP } from '../../../records/user-group';
import { blankForm } from '../../../rules/booking';
import { priceLines } from '../../../rules/booking-price';
import { cents } from '../../../rules/money';
import { loseAnswers, type Options, setScene, settled } from '../../testing';
import { OWN_SOURCE } from '../database/database.service';
import { BookingStoreService } from './booking-store.service';
import { BookingService } from './booking.service';

const card = { id: 'card_1' } as CardSource;
const tomorrow = new Date(Date.now() + 24 * 3600_000);
const lesson = (id: string, price: number) => ({ ...NEW_ITEMS.recurring(id), price, startTime: tomorrow, endTime: tomorrow });
const yoga: Bookable = {
  ...BOOKABLE.blank(),
  id: 'yoga',
  name: 'Yoga',
  type: 'recurring',
  onBookAddToGroup: 'bookers',
  rewardPrograms: ['club'],
  rewardStamps: 2,
  allowUserCancel: true,
  autoRefundOnUserCancelPercentage: 50,
};

async function open(options: Options = {}) {
  const rules = [
    newRewardRule({ type: 'claimer', claimerAssetType: 'bookable', selectedAssetId: 'yoga', claimCost: 3, claimDiscount: 100 }),
  ];
  const scene = await setScene(
    {
      [CHECKOUT_SETTINGS.path]: CHECKOUT_SETTINGS.blank(),
      [`${LOCATION.path}/north`]: LOCATION.blank(),
      [`${USER_GROUP.path}/bookers`]: { ...USER_GROUP.blank(), name: 'bookers' },
      [`${REWARD_PROGRAM.path}/club`]: { ...REWARD_PROGRAM.blank(), rewardProgramAssetConfigs: rules },
      [rewardCountsPath('anna')]: { club: 7 },
    },
    options,
  );
  const store = TestBed.inject(BookingStoreService);
  await settled();
  const form = (...prices: number[]) => ({
    ...blankForm(yoga),
    lines: priceLines(
      prices.map((price, index) => lesson(`class-${index}`, price)),
      1,
      null,
    ),
  });
  const copies = () => [BOOKINGS, customerBookingsPath('anna')].map((path) => scene.database.readList<Booking>(path));
  const stamps = () => scene.database.read<{ id: string; club: number }>(rewardCountsPath('anna'))?.club;
  /** As the server has stored it. */
  const paid = async (price: number) => {
    const [booking] = store.prepare(form(price));
    store.charged([booking], { card, price, inappFeesApplied: 0, tip: 0, charge: { id: 'ch_1', amount: cents(price) } as never });
    for (const copy of bookingCopies(booking)) await scene.database.replace(copy, booking);
    return booking;
  };
  return { ...scene, store, form, copies, stamps, paid };
}

test('books several classes at once, and what follows comes once', async () => {
  const { store, form, copies, stamps, database, went } = await open();
  const bookings = store.prepare(form(10, 20));
  TestBed.inject(BookingService).bookable = yoga;
  loseAnswers();
  await store.book(bookings);
  await settled();
  const [desk, own] = copies();
  expect(desk.map(({ bookableItem }) => bookableItem.price).sort()).toEqual([10, 20]);
  expect(own).toEqual(desk);
  expect([stamps(), database.read<UserRecord>(userPath('anna'))?.lastPurchase]).toEqual([11, null]);
  expect(database.read(`${membershipsPath('anna')}/bookers`)).toMatchObject({ name: 'bookers' });
  expect([went.at(-1), TestBed.inject(BookingService).bookable]).toEqual(['/thanks?mode=bookable&id=yoga', null]);
});

test('a refused booking leaves nothing behind, and can be tried again', async () => {
  const { store, form, copies, stamps, went } = await open();
  const draft = form(10);
  const claim = store.claimFor(draft);
  expect(claim).toEqual({ program: 'club', percentage: 100, cost: 3 });
  const bookings = store.prepare({ ...draft, claim, claimed: true });
  const refused = vi.spyOn(TestBed.inject(OWN_SOURCE), 'transaction').mockRejectedValueOnce(new Error('Refused.'));
  await expect(store.book(bookings, claim)).rejects.toThrow('Refused.');
  await settled();
  expect([copies().flat(), stamps(), went]).toEqual([[], 7, []]);
  refused.mockRestore();
  await store.book(bookings, claim);
  await settled();
  expect([copies().map(({ length }) => length), stamps()]).toEqual([[1, 1], 4]);
});

test.each([
  ['/forms/welcome', '/forms/welcome', 0],
  ['https://quellon.test/welcome', '/thanks?mode=bookable&id=yoga&status=confirmed', 1],
])('after booking the customer finds %s', async (onBookRoute, page, websites) => {
  const opened = vi.spyOn(window, 'open').mockReturnValue(null);
  const { store, form, went } = await open();
  await store.book(store.prepare({ ...form(10), bookable: { ...yoga, onBookRoute } }));
  await settled();
  expect([went, opened.mock.calls.length]).toEqual([[page], websites]);
  opened.mockRestore();
});

test('gives back on both copies what the terms of a cancelled booking promise, also when staff have archived theirs', async () => {
  const asked: object[] = [];
  const { store, paid, copies, database } = await open({ cloud: { '/charges/refund': (body) => void asked.push(body) } });
  const booking = await paid(19.99);
  await store.cancel(booking);
  expect(await store.refund({ ...booking, refundedAmount: 19.99 })).toBe(0); // by staff
  expect(await store.refund(booking)).toBe(9.99);
  expect(asked).toEqual([{ chargeId: 'ch_1', refundAmount: 999, refundedBefore: 0, bookingId: booking.id }]);
  for (const [copy] of copies()) expect(copy).toMatchObject({ status: 'cancelled', cancelledBy: 'user', refundedAmount: 9.99 });
  await database.remove(`${BOOKINGS}/${booking.id}`);
  await store.redeem(booking);
  expect(copies()).toMatchObject([[], [{ redeemed: true }]]);
});

test('a refund whose answer was lost is found on the booking, with what staff gave back meanwhile', async () => {
  const { store, paid, copies, database } = await open({
    cloud: {
      '/charges/refund': async ({ bookingId }: { bookingId: string }) => {
        await database.update(`${customerBookingsPath('anna')}/${bookingId}`, { refundedAmount: 15 });
        throw new HttpErrorResponse({ status: 0 });
      },
    },
  });
  const booking = await paid(20);
  await store.cancel(booking);
  expect(await store.refund(booking)).toBe(10);
  expect(copies()[1]).toMatchObject([{ refundedAmount: 15 }]);
});
