import { TestBed } from '@angular/core/testing';

import { BOOKABLE, type Bookable, NEW_ITEMS } from '../../../records/bookable';
import { BOOKING_TIMES } from '../../../records/booking-time';
import { LOCATION } from '../../../records/location';
import { WEEKDAYS } from '../../../records/opening-hours';
import { blankUser, userPath } from '../../../records/user';
import { BookingService } from '../../services/booking/booking.service';
import { SignInService } from '../../services/firebase/sign-in.service';
import { type Options, settled, showPage } from '../../testing';
import { BookablesSelectPageModule } from './bookables-select.module';
import { BookablesSelectPage } from './bookables-select.page';

/** A Monday morning in the device's zone. */
const NOW = new Date(2027, 0, 4, 8);
const days = (count: number, hour = 9) => new Date(2027, 0, 4 + count, hour);

beforeEach(() => vi.useFakeTimers({ now: NOW, toFake: ['Date'] }));
afterEach(() => vi.useRealTimers());

const blank = BOOKABLE.blank();
const booked = (id: string, item: string, number: number, status = 'confirmed') => ({
  [`${BOOKING_TIMES}/${id}`]: { bookableId: 'it', bookableItem: { id: item }, status, number, startTime: days(1), endTime: days(2) },
});

async function open(bookable: Partial<Bookable> | null, more: object = {}, options: Options = {}) {
  const hours = WEEKDAYS.map((day) => ({ day, open: '9:0', close: '12:0' }));
  const shown = await showPage(
    BookablesSelectPageModule,
    BookablesSelectPage,
    { bid: 'it' },
    {
      [`${LOCATION.path}/city`]: { ...LOCATION.blank(), openingHours: hours, openingHoursTz: null },
      ...(bookable && { [`${BOOKABLE.path}/it`]: { ...blank, name: 'It', availableAt: 'city', ...bookable } }),
      ...more,
    },
    options,
  );
  const { element, fixture } = shown;
  const press = async (selector: string, text: string) => {
    fixture.detectChanges();
    [...element.querySelectorAll<HTMLElement>(selector)].find(({ textContent }) => textContent?.includes(text))!.click();
    await settled();
  };
  /** What the cards say. */
  const lines = () => {
    fixture.detectChanges();
    const found = element.querySelectorAll('.header, .price, .subheader, app-week-title, .times ion-button');
    return [...found].map(({ textContent }) => textContent!.replace(/\s+/g, ' ').trim());
  };
  return { ...shown, press, lines, handedOver: TestBed.inject(BookingService) };
}

const lesson = (id: string, startTime: Date, more = {}) => ({
  ...NEW_ITEMS.recurring(id),
  name: id,
  price: 10,
  startTime,
  endTime: startTime,
  ...more,
});
const classes = (bookableItems: ReturnType<typeof lesson>[]): Partial<Bookable> => ({
  type: 'recurring',
  recurringOptions: { ...blank.recurringOptions, bookableItems },
});

test('classes say how many places are left, and several of them go to the form together', async () => {
  const lessons = [lesson('past', days(-1)), ...[1, 2, 3, 4, 5, 6].map((day) => lesson(`yoga ${day}`, days(day), { capacity: 10 }))];
  lessons[2].full = true;
  const taken = { ...booked('a', 'yoga 1', 2), ...booked('b', 'yoga 1', 3), ...booked('c', 'yoga 1', 1, 'request') };
  const { page, lines, press, went, handedOver } = await open(classes(lessons), taken);
  expect(lines().slice(1, 5)).toEqual([
    '9:00 AM - Tue, 5 Jan 2027',
    'yoga 1. 5 spots left - $10',
    '9:00 AM - Wed, 6 Jan 2027',
    'yoga 2. not available - $10',
  ]);
  expect(lines().at(-1)).toBe('yoga 5. 10 spots left - $10');
  await press('ion-chip', 'Show More');
  expect(lines().at(-1)).toBe('yoga 6. 10 spots left - $10');

  const [, first, , third] = page.bookable()!.recurringOptions.bookableItems;
  page.tick(third, true);
  page.tick(first, true);
  await press('ion-button', 'Proceed');
  expect(handedOver.bookableItems).toEqual([first, third]);
  page.tick(third, false);
  await press('ion-button', 'Proceed');
  expect(handedOver.bookableItem).toBe(first);
  expect(went).toEqual(['/bookables/it/multiple/newbooking', '/bookables/it/yoga%201/newbooking']);
});

test('an appointment is chosen together with a free time of the first week that has some, by whoever has signed in meanwhile', async () => {
  const hour = { ...NEW_ITEMS.ongoing('hour'), name: 'An hour', price: 50, bookingLength: 1 };
  const bookable: Partial<Bookable> = { type: 'ongoing', ongoingOptions: { ...blank.ongoingOptions, bookableItems: [hour] } };
  const away = { start: days(0, 0), end: days(8, 0), bookable: 'it' };
  const check = vi.fn(() => ({ allow: check.mock.calls.length > 1, message: 'It is gone.' }));
  const stored = { 'bookingPlaceholders/away': away, [userPath('ben')]: blankUser('ben', 'ben@quellon.test', NOW) };
  const options = { user: null, cloud: { '/bookings/check': check } };
  const { page, lines, press, said, went, handedOver } = await open(bookable, stored, options);
  page.choose(page.bookable()!.ongoingOptions.bookableItems[0]);
  expect(lines().slice(1)).toEqual(['An hour', '$50 - 60 mins']);
  await TestBed.inject(SignInService).signUp('ben@quellon.test', 'secret');
  await settled();
  const tuesday = ['Tue 12th January', 'in 8 days', '09:00 am', '10:00 am', '11:00 am'];
  expect(lines().slice(1, 9)).toEqual(['An hour', '$50 - 60 mins', '10 Jan - 16 Jan 2027', ...tuesday]);
  await press('.times ion-button', '10:00 am');
  expect(said.at(-1)).toMatch(/unable to be confirmed :It is gone\.$/);
  expect(went).toEqual([]);
  await press('.times ion-button', '10:00 am');
  expect(handedOver.bookableItem).toMatchObject({ id: 'hour', startTime: days(8, 10), endTime: days(8, 11) });
  expect(went).toEqual(['/bookables/it/hour/newbooking']);
});

const ticket = { ...NEW_ITEMS.event('ticket'), name: 'Ticket', price: 20, capacity: 2 };
const event: Partial<Bookable> = {
  type: 'event',
  eventOptions: { ...blank.eventOptions, startTime: days(5, 14), endTime: days(5, 16), bookableItems: [ticket] },
};
const when = '09/01/2027, 2:00 PM - 09/01/2027, 4:00 PM';
test.each<[string, Partial<Bookable> | null, object, string[]]>([
  ['a ticket', event, booked('a', 'ticket', 1), ['It', when, 'Ticket', '(1/2) - $20']],
  ['a ticket that is sold out', event, booked('a', 'ticket', 2), ['It', when, 'Ticket', '(2/2)']],
  ['a calendar without appointments yet', { type: 'ongoing' }, {}, ['It', 'None']],
  ['what is for members', { requiredGroups: ['gold'], restrictedMessage: 'Join us.' }, {}, ['Restricted', 'Join us.']],
  [
    'where else it is offered, whatever staff say to others',
    { availableAt: 'west', restrictedMessage: 'Join us.' },
    { [`${LOCATION.path}/west`]: { ...LOCATION.blank(), name: 'West' } },
    ['Restricted', 'Only at West. Press to change your location.'],
  ],
  ['that there is nothing any more', null, {}, ['None']],
])('shows %s', async (_name, bookable, more, shown) => {
  const { lines } = await open(bookable, more);
  expect(lines()).toEqual(shown);
});
