import { BOOKABLE, NEW_ITEMS } from '../../../records/bookable';
import type { Booking } from '../../../records/booking';
import { blankForm, newBookings } from '../../../rules/booking';
import { priceLines } from '../../../rules/booking-price';
import { showPage } from '../../testing';
import { BookingsEventSummaryPageModule } from './bookings-event-summary.module';
import { BookingsEventSummaryPage } from './bookings-event-summary.page';

const start = new Date(Date.now() + 3600_000);
const lesson = { ...NEW_ITEMS.recurring('a'), name: 'evening', startTime: start, endTime: start };
const yoga = { ...BOOKABLE.blank(), id: 'yoga', name: 'yoga', type: 'recurring' } as const;
const bookable = { ...yoga, recurringOptions: { ...yoga.recurringOptions, bookableItems: [lesson] } };

const booking = (id: string, uid: string, status: Booking['status']): Booking => {
  const who = { uid, firstName: uid, lastName: 'lee', email: `${uid}@quellon.test` };
  const form = { ...blankForm(yoga), lines: priceLines([lesson], 1, null) };
  const [made] = newBookings(form, who, { onStatusBookingNotification: [] }, { id: 'north', openingHoursTz: 'UTC' }, new Date());
  return { ...made, id, status };
};

test('all confirmed bookings of a customer who has several stand out', async () => {
  const bookings = [
    booking('1', 'ben', 'confirmed'),
    booking('2', 'anna', 'confirmed'),
    booking('3', 'anna', 'confirmed'),
    booking('4', 'ben', 'request'),
  ];
  const inputs = { bookable, bookings };
  const { page, element, fixture } = await showPage(BookingsEventSummaryPageModule, BookingsEventSummaryPage, {}, {}, { inputs });
  const [item] = page.displayByItem();
  item.open = true;
  for (const list of item.lists) list.open = true;
  fixture.changeDetectorRef.markForCheck();
  fixture.detectChanges();
  const chips = [...element.querySelectorAll<HTMLElement & { color?: string }>('.people ion-chip')];
  expect(chips.map(({ color }) => color)).toEqual([undefined, 'warning', 'warning', ...Array(5).fill(undefined)]);
});
