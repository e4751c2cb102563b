import { BOOKABLE, type Bookable, NEW_ITEMS } from '../../../records/bookable';
import { BOOKINGS } from '../../../records/booking';
import { BOOKING_PLACEHOLDERS } from '../../../records/booking-placeholder';
import { BOOKING_TIMES } from '../../../records/booking-time';
import { LOCATION } from '../../../records/location';
import { WEEKDAYS } from '../../../records/opening-hours';
import { type Options, settled, showPage } from '../../testing';
import { BookingsCalendarPageModule } from './bookings-calendar.module';
import { BookingsCalendarPage } from './bookings-calendar.page';

/** A Monday at eight, an hour before the place opens. */
const NOW = new Date(2027, 0, 4, 8);
const at = (hour: number, minutes = 0, day = 5) => new Date(2027, 0, day, hour, minutes);

beforeEach(() => vi.useFakeTimers({ now: NOW, toFake: ['Date'] }));
afterEach(() => vi.useRealTimers());

const item = { ...NEW_ITEMS.ongoing('hour'), name: 'An hour', bookingLength: 4 };
const options = { ...BOOKABLE.blank().ongoingOptions, baseIntervalMins: '15', limitWeeks: 2, bookableItems: [item] };
const bookable: Bookable = {
  ...BOOKABLE.blank(),
  id: 'it',
  name: 'Massage',
  type: 'ongoing',
  availableAt: 'city',
  ongoingOptions: options,
};
const booking = { bookableId: 'it', status: 'confirmed', bookable, bookableItem: item, startTime: at(10, 30), endTime: at(11, 30) };

async function open(given: Options) {
  const hours = WEEKDAYS.map((day) => ({ day, open: '09:00', close: '17:00' }));
  const stored = {
    [`${LOCATION.path}/city`]: { ...LOCATION.blank(), openingHours: hours, openingHoursTz: null },
    [`${BOOKING_PLACEHOLDERS}/old`]: { bookable: 'it', start: at(6, 0, 4), end: at(7, 0, 4) },
    [`${BOOKING_TIMES}/b`]: booking,
    [`${BOOKINGS}/b`]: { ...booking, firstName: 'ben', lastName: 'lee' },
    [`${BOOKINGS}/nonsense`]: {
      ...booking,
      firstName: {},
      bookable: null,
      bookableItem: null,
      startTime: at(9, 0, 6),
      endTime: at(9, 30, 6),
    },
  };
  const shown = await showPage(BookingsCalendarPageModule, BookingsCalendarPage, {}, stored, {
    ...given,
    inputs: { bookable, ...given.inputs },
  });
  return { ...shown, stored: () => shown.database.readList<{ id: string; start: Date; end: Date }>(BOOKING_PLACEHOLDERS) };
}

test('staff block out time around bookings, of a length or as much as there is', async () => {
  const answers = { 'Choose Length': 60 };
  const { page, database, said, text, stored } = await open({ roles: ['staff'], answers });
  expect(text()).toContain('Booking : Ben Lee : An hour');
  expect(stored()).toEqual([]); // what is over is cleared away
  await page.changeQuickAddLength();
  page.interactWithCalendar(at(10));
  expect(said.at(-1)).toBe('Insufficient Time');
  page.interactWithCalendar(at(9));
  page.quickAddLength.set(999);
  page.interactWithCalendar(at(13));
  await page.savePlaceholders();
  await settled();
  const times = stored().map(({ start, end }) => [start, end]);
  expect(times.sort(([one], [other]) => +one - +other)).toEqual([[at(9), at(10)], [at(11, 30), at(17)]]); // prettier-ignore
  expect(database.read(`${BOOKING_PLACEHOLDERS}/${stored()[0].id}`)).toMatchObject({ bookable: 'it', title: 'Proposed: Blocked Out' });

  const [block] = page.events().filter(page.isBlockedOut);
  await page.eventClicked(block);
  await settled();
  expect([said.at(-1), stored().length]).toEqual(['Delete', 1]);
});

test.each<[string, Options['roles'], number]>([
  ['customers look as far ahead as the calendar is open', [], 3],
  ['staff look further', ['staff'], 5],
])('%s', async (_name, roles, weeks) => {
  const { page } = await open({ roles, inputs: { bookableItem: item, status: 'confirmed', selecting: true } });
  const { calendar } = page;
  expect([calendar.isFirst(), calendar.free()?.[2].length]).toEqual([true, 22]); // Tuesday, but for the booked hour
  let turned = 0;
  for (; turned < 5 && (!calendar.isLast() || calendar.goesOn); turned++) calendar.turn(1);
  expect(turned).toBe(weeks);
});

test('a press counts for no free time that has just moved up, since somebody else took an earlier one, or the last one of a day', async () => {
  const asked: string[] = [];
  const cloud = { '/bookings/check': ({ time }: { time: string }) => ({ allow: !asked.push(time) }) };
  const { database, element } = await open({ cloud, inputs: { bookableItem: item, status: 'confirmed', selecting: true } });
  const seen = () => new Promise((done) => setTimeout(done, 600));
  const pressBelowMonday = async () => {
    element.querySelectorAll('.times')[1].querySelector<HTMLElement>('ion-button')?.click();
    await settled();
  };
  await seen();
  for (const [startTime, endTime] of [
    [at(9), at(10)],
    [at(11, 30), at(17)],
  ]) {
    await database.add(BOOKING_TIMES, { ...booking, startTime, endTime });
    await settled();
    await pressBelowMonday();
    await seen();
    await pressBelowMonday();
  }
  expect(asked.map((time) => new Date(time))).toEqual([at(11, 30), at(9, 0, 6)]);
});
