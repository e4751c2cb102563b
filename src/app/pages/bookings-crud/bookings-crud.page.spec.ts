import { By } from '@angular/platform-browser';
import { inject, provideEnvironmentInitializer } from '@angular/core';
import { TestBed } from '@angular/core/testing';

import { BOOKABLE, type Bookable, type BookableItem, type ClassItem, NEW_ITEMS } from '../../../records/bookable';
import { type Booking, BOOKINGS } from '../../../records/booking';
import { BOOKING_TIMES } from '../../../records/booking-time';
import { CHECKOUT_SETTINGS } from '../../../records/checkout-settings';
import { blankDiscountCode } from '../../../records/discount-code';
import { LOCATION } from '../../../records/location';
import { PUBLISHABLE_KEY } from '../../../records/payment';
import { newRewardRule, REWARD_PROGRAM, rewardCountsPath } from '../../../records/reward-program';
import { BookingService } from '../../services/booking/booking.service';
import { Database, OWN_SOURCE } from '../../services/database/database.service';
import { type Options, settled, showPage } from '../../testing';
import { BookingsCrudPageModule } from './bookings-crud.module';
import { BookingsCrudPage } from './bookings-crud.page';
import { PriceChoicesComponent } from './price-choices.component';

const tomorrow = new Date(Date.now() + 24 * 3600_000);
const lesson = (id: string, price: number): ClassItem => ({
  ...NEW_ITEMS.recurring(id),
  name: id,
  price,
  capacity: 8,
  number: 6,
  startTime: tomorrow,
  endTime: tomorrow,
});
const yoga: Bookable = { ...BOOKABLE.blank(), id: 'yoga', name: 'Yoga', type: 'recurring', inappPayment: 'optional' };
const codes = [{ ...blankDiscountCode(), code: 'HALF', percentage: 50 }];
const claims = [
  newRewardRule({ type: 'claimer', claimerAssetType: 'bookable', selectedAssetId: 'yoga', claimCost: 3, claimDiscount: 100 }),
];

async function open(items: BookableItem[], bookable: Partial<Bookable> = {}, options: Options = {}) {
  const choose = () =>
    Object.assign(inject(BookingService), {
      bookable: { ...yoga, ...bookable },
      bookableItem: items.length === 1 ? items[0] : null,
      bookableItems: items,
    });
  const shown = await showPage(
    BookingsCrudPageModule,
    BookingsCrudPage,
    { bid: 'yoga', biid: items.length > 1 ? 'multiple' : 'a' },
    {
      [`${BOOKABLE.path}/yoga`]: { ...yoga, ...bookable, recurringOptions: { ...yoga.recurringOptions, bookableItems: items } },
      [CHECKOUT_SETTINGS.path]: { ...CHECKOUT_SETTINGS.blank(), allowDiscountBookings: true, discountCodes: codes },
      [`${LOCATION.path}/north`]: LOCATION.blank(),
      [PUBLISHABLE_KEY]: { publishableKey: 'key' },
      [`${REWARD_PROGRAM.path}/club`]: { ...REWARD_PROGRAM.blank(), rewardProgramAssetConfigs: claims },
      [rewardCountsPath('anna')]: { club: 5 },
    },
    { providers: [provideEnvironmentInitializer(choose)], ...options },
  );
  await settled();
  shown.fixture.detectChanges();
  const choices = () => shown.fixture.debugElement.query(By.directive(PriceChoicesComponent)).componentInstance as PriceChoicesComponent;
  return { ...shown, choices, booked: () => shown.database.readList<Booking>(BOOKINGS) };
}

test('a booking that could not be written is sent again, and once', async () => {
  vi.spyOn(console, 'error').mockImplementation(() => {});
  const { page, said, booked } = await open([lesson('a', 25)]);
  vi.spyOn(TestBed.inject(OWN_SOURCE), 'transaction').mockRejectedValueOnce(new Error('Refused.'));
  await page.sendBooking();
  expect([said, booked()]).toEqual([['Sorry: An Error Occurred: Please contact staff or retry your booking.'], []]);
  await Promise.all([page.sendBooking(), page.sendBooking()]);
  await settled();
  expect(booked()).toMatchObject([{ uid: 'anna', status: 'confirmed' }]);
  expect(page.draft.form).toBeNull();
});

test('the server stores a booking that is paid by card: the app leads on', async () => {
  const charge = { id: 'ch_1', amount: 2600 };
  const paid = { role: 'successful', data: { card: {}, price: 26, inappFeesApplied: 1, tip: 0, charge } };
  const { page, went, world, booked } = await open([lesson('a', 25)], {}, { answers: { BookingPaymentPage: paid } });
  await page.sendPayBooking();
  await settled();
  expect(world.opened).toMatchObject([{ inputs: { records: [{ uid: 'anna', status: 'confirmed', bookableItemId: 'a' }] } }]);
  expect([booked(), page.draft.form, went]).toEqual([[], null, ['/thanks?mode=bookable&id=yoga&status=confirmed']]);
});

test('whatever is changed on a form, its payment is made once, also when the first try has taken the last places', async () => {
  const { page, world, database } = await open([lesson('a', 25)], { showBookingNumber: true });
  await page.sendPayBooking();
  const [{ id }] = world.opened[0].inputs['records'] as Booking[];
  await database.replace(`${BOOKING_TIMES}/${id}`, { bookableId: 'yoga', status: 'confirmed', number: 8, bookableItem: { id: 'a' } });
  page.adjustPriceOnAttendeeChange('2');
  await page.sendPayBooking();
  const [first, second] = world.opened.map(({ inputs }) => inputs);
  expect([first['amount'], second['amount'], second['paidFor']]).toEqual([25, 50, first['paidFor']]);
});

test('classes are taken off until one is left, but not once a code counts for all of them', async () => {
  const { page, text, said, choices, world } = await open([lesson('a', 10), lesson('b', 12), lesson('c', 14)]);
  expect(text()).toContain('c 2 spots left');
  await page.removeRecurringBookableItem(page.draft.form!.lines[0].item);
  expect(text()).toContain('Total $26');
  world.answers = { 'Please enter your discount code below': { code: 'HALF' } };
  await choices().handleDiscountClick();
  expect(text()).toMatch(/Total \$13.*- \$13 applied/);
  await page.removeRecurringBookableItem(page.draft.form!.lines[0].item);
  await choices().handleDiscountClick();
  expect([said.filter((message) => message.startsWith('Not Supported')).length, page.draft.form?.lines.length]).toEqual([2, 2]);
  page.draft.change({ code: null });
  await page.removeRecurringBookableItem(page.draft.form!.lines[0].item);
  expect(text()).toMatch(/Yoga\. cStart: .*Price: \$14\./);
});

test('a claim takes the place of codes, and can be taken back', async () => {
  const { text, choices, page } = await open([lesson('a', 25)]);
  expect(text()).toContain('Use reward points?');
  await choices().handleRewardClick();
  expect(text()).toMatch(/Price: \$0\..*Rewards- \$25.*Send$/);
  expect(text()).not.toContain('Discount');
  await choices().handleRewardClick();
  expect([page.draft.total, text().includes('Discount')]).toEqual([25, true]);
});

test('a claim that was used up in another window meanwhile is not granted', async () => {
  const { page, choices, database, said, booked } = await open([lesson('a', 25)]);
  await choices().handleRewardClick();
  await database.replace(rewardCountsPath('anna'), { club: 0 });
  await settled();
  await page.sendBooking();
  expect([booked(), page.draft.total, said.at(-1)]).toEqual([[], 25, expect.stringMatching(/can no longer be used/)]);
  await page.sendBooking();
  expect(booked()).toMatchObject([{ rewardProgramActive: false, discountApplied: 0 }]);
});

test.each([
  ['is not booked', {}, 0],
  ['can be booked as long as its bookable says', { allowBookingXMinsAfter: 60 }, 1],
])('a class that is over by the time that its form is sent %s', async (_what, bookable, count) => {
  const [startTime, endTime] = [50, 5].map((minutes) => new Date(Date.now() - minutes * 60_000));
  const { page, said, booked } = await open([{ ...lesson('a', 25), startTime, endTime }], bookable);
  await page.sendBooking();
  expect([booked().length, said.includes('This is over by now. Please choose again.')]).toEqual([count, !count]);
});

const later = new Date(+tomorrow + 3600_000);
const ticket = { ...NEW_ITEMS.event('a'), price: 25, capacity: 8 };
const eventAt = (startTime: Date) => ({ ...BOOKABLE.blank().eventOptions, bookableItems: [ticket], startTime, endTime: startTime });
test.each([
  ['deleted', { id: 'b' }, 0, /^This can no longer be booked/, []],
  ['closed', { full: true }, 0, /^There is no free place/, [{ status: 'request' }]],
  ['fully booked', {}, 8, /^There is no free place/, [{ status: 'request' }]],
  ['at another time', { startTime: later }, 0, /^This takes place at another time/, [{ status: 'confirmed', startTime: later }]],
])('who sends the form of a class that is %s by now is told so before he books it', async (_what, change, number, message, expected) => {
  const { page, database, said, booked, world } = await open([lesson('a', 25)]);
  const bookableItems = [{ ...lesson('a', 25), ...change }];
  await database.replace(`${BOOKABLE.path}/yoga`, { ...yoga, recurringOptions: { ...yoga.recurringOptions, bookableItems } });
  await database.replace(`${BOOKING_TIMES}/others`, { bookableId: 'yoga', status: 'confirmed', number, bookableItem: { id: 'a' } });
  await page.sendPayBooking();
  expect([world.opened, said.at(-1)]).toEqual([[], expect.stringMatching(message)]);
  await page.sendBooking();
  await settled();
  expect(booked()).toMatchObject(expected);
});

test.each([
  ['a class', [lesson('a', 25)], {}, { recurringOptions: { bookableItems: [{ ...lesson('a', 25), startTime: later }] } }],
  ['an event', [ticket], { type: 'event', eventOptions: eventAt(tomorrow) }, { eventOptions: eventAt(later) }],
] as const)('the form of %s that has moved keeps the new time when the connection is lost', async (_what, items, bookable, change) => {
  const { page, database, said, booked } = await open([...items], bookable);
  await database.update(`${BOOKABLE.path}/yoga`, change);
  await page.sendBooking();
  expect([booked(), said.at(-1)]).toEqual([[], expect.stringMatching(/^This takes place at another time by now: \w{3} \d+ \w{3} \d/)]);
  TestBed.inject(Database).connected = false;
  await page.sendBooking();
  await settled();
  expect(booked()).toMatchObject([{ startTime: later }]);
});

test('who could not pay for the last place, since it is gone, reads on the form that he asks for one', async () => {
  const { page, database, text } = await open([lesson('a', 25)]);
  await database.replace(`${BOOKING_TIMES}/others`, { bookableId: 'yoga', status: 'confirmed', number: 8, bookableItem: { id: 'a' } });
  await page.sendPayBooking();
  expect(text()).toContain('You ask for a place on the waiting list.');
});

test('at the counter a customer gets the codes that are for everybody, not what is for staff', async () => {
  const { page, world } = await open([lesson('a', 25)], {}, { roles: ['staff'] });
  for (const onlyGroup of ['staff', null]) {
    page.draft.change({ code: { ...codes[0], onlyGroup } });
    await page.sellAtCounter();
  }
  expect(world.opened.map(({ inputs }) => (inputs['booking'] as Booking).bookableItem.price)).toEqual([25, 12.5]);
});

test('an appointment waits for its time, and for the card that its customer has to save', async () => {
  const item = { ...NEW_ITEMS.ongoing('a'), name: 'Back', price: 50, bookingLength: 1 };
  const cards = [[], [{}]];
  const { page, text, said, world, booked } = await open(
    [item],
    { type: 'ongoing', reqCardOnAccountForSend: true },
    {
      answers: { BookingsCalendarPage: { role: 'save', data: { date: tomorrow } }, 'Add Card': 'Add Card' },
      cloud: { '/customer/': () => ({ sources: { data: cards.shift() } }) },
    },
  );
  expect([text().includes('Select time to book.'), page.submitDisabled(page.draft.form!)]).toEqual([true, true]);
  await page.openCalendar();
  expect([text().includes('Select time to book.'), page.submitDisabled(page.draft.form!)]).toEqual([false, false]);
  await page.openCalendar();
  expect(world.opened.map(({ inputs }) => inputs['viewDateStarter'])).toEqual([undefined, +tomorrow]);
  await page.sendBooking();
  expect(said[0]).toBe('Add Card: You must add a card to your account to send bookings.');
  expect(booked()).toMatchObject([{ startTime: tomorrow, paid: false }]);
});

test('without a choice the form leads to what can be chosen', async () => {
  const { went } = await open([]);
  expect(went).toEqual(['/bookables/yoga']);
});
