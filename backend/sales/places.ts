import { type Bookable, type BookableItem, itemsOf } from '../../src/records/bookable';
import { type Booking, BOOKINGS } from '../../src/records/booking';
import { BOOKING_PLACEHOLDERS, type BookingPlaceholder } from '../../src/records/booking-placeholder';
import { BOOKING_TIMES, type BookingTime } from '../../src/records/booking-time';
import { LOCATION, type LocationRecord } from '../../src/records/location';
import type { Query } from '../../src/records/stored';
import { userPath, type UserRecord } from '../../src/records/user';
import { shownTime } from '../../src/rules/booking';
import { DAY, MINUTE } from '../../src/rules/duration';
import { calendarBlocks, isFree, type Place } from '../../src/rules/free-times';
import { hasRoom, needsCount, withAttendees } from '../../src/rules/places';
import { timeIn } from '../../src/rules/untrusted';
import type { Context } from '../context';
import { HttpError } from '../http';
import { bookableAt, timeShown } from '../jobs/bookings';
import type { Job } from '../jobs/job';
import { isTeam } from '../segments';
import { oneByOne } from '../turns';
import { cardPayment, copiesOf, type OpenSale, type Sold } from './sold';

/** A time that is chosen and not stored yet. Its id is that of its customer, or of the booking that staff move: a new choice gives the old one free. */
interface Hold extends BookingTime {
  until: Date;
}

const HOLDS = 'bookingHolds';

/** So long a customer has the time for himself that he has chosen. */
const HELD = 2 * MINUTE;

type Taking = Pick<OpenSale, 'uid' | 'records'>;

const underway = new Set<Taking>();

/** While a card is charged, and until that is noted, nobody else gets the places and times that it pays for. */
export async function keepFor<T>(sale: Taking, work: () => Promise<T>): Promise<T> {
  underway.add(sale);
  try {
    return await work();
  } finally {
    underway.delete(sale);
  }
}

/** What is booked of a bookable, with what others are just paying for, or have chosen a moment ago. Of a calendar it is what is not over. */
function takenFrom(uid: string, bookable: Bookable, { own, clock }: Context): BookingTime[] {
  const now = clock.now();
  const ofBookable = ['bookableId', '==', bookable.id] as [string, '==', unknown];
  const where: Query['where'] = [ofBookable, ['status', '==', 'confirmed']];
  if (bookable.type === 'ongoing') where.push(['startTime', '>', new Date(+now - DAY)]);
  const booked = own.readList<BookingTime>(BOOKING_TIMES, { where });
  const chosen = own.readList<Hold>(HOLDS, { where: [ofBookable] }).filter((hold) => hold.id !== uid && hold.until > now);
  const beingPaid = [...underway]
    .flatMap((sale) => (sale.uid === uid ? [] : (sale.records as Booking[])))
    .filter(({ id, bookableId }) => bookableId === bookable.id && !booked.some((one) => one.id === id))
    .flatMap((booking) => shownTime(booking, bookable, null) ?? []);
  return [...booked, ...chosen, ...beingPaid];
}

interface Choice {
  uid: string;
  time: Date;
  /** The booking that staff are moving to this time. */
  moved?: string;
}

/** Whether an appointment fits into the calendar, and nobody else has its time. */
function isFreeFor({ uid, time, moved }: Choice, bookable: Bookable, item: BookableItem, place: Place, context: Context): boolean {
  const { own, clock } = context;
  const now = clock.now();
  const team = isTeam(own, uid);
  const bookings = takenFrom(uid, bookable, context).filter(({ id }) => id !== moved);
  // Staff have blocked these out, or another system has sold them.
  const placeholders = own.readList<BookingPlaceholder>(BOOKING_PLACEHOLDERS, { where: [['bookable', '==', bookable.id]] });
  const day = { start: time, end: new Date(+time + DAY) };
  return isFree(time, item, bookable, calendarBlocks(bookable, { bookings, placeholders }, place, day, now, team), now);
}

/** By bookable: of two customers who choose a time at once the second finds it taken. */
const chooseInTurn = oneByOne();

/** Keeps the time of an appointment for its customer, by the rules of the app's own calendar. Answers why not when somebody else has it. */
export const keepTime = (choice: Choice & { bookableId: string; itemId: string }, context: Context): Promise<string | null> =>
  chooseInTurn(choice.bookableId, async () => {
    const { own, clock } = context;
    const { uid, bookableId, itemId, time, moved } = choice;
    const bookable = bookableAt(own, bookableId);
    const item = bookable?.ongoingOptions.bookableItems.find(({ id }) => id === itemId);
    if (bookable?.type !== 'ongoing' || bookable.disabled || !item) return 'This can no longer be booked.';
    if (!(time > clock.now())) return 'This time has passed. Please choose another.';
    const location =
      own.read<LocationRecord>(`${LOCATION.path}/${bookable.availableAt}`) ??
      own.read<LocationRecord>(`${LOCATION.path}/${own.read<UserRecord>(userPath(uid))?.activeLocation}`);
    const place = { hours: location?.openingHours ?? null, zone: location?.openingHoursTz ?? null };
    if (!isFreeFor(choice, bookable, item, place, context)) return 'This time has been taken. Please choose another.';
    const chosen = { id: moved ?? uid, bookableId, bookableItemId: itemId, startTime: time, status: 'confirmed' } as Booking;
    await own.replace(`${HOLDS}/${chosen.id}`, { ...shownTime(chosen, bookable, null), until: new Date(+clock.now() + HELD) });
    return null;
  });

export async function endHolds({ own, clock }: Context): Promise<void> {
  for (const id of own.ids(HOLDS, { where: [['until', '<=', clock.now()]] })) await own.remove(`${HOLDS}/${id}`);
}

/**
 * Whether nobody else has taken the place, or the time, of a booking since its customer chose it; null for what is no longer offered, or an
 * appointment that has passed. It may have come near since, and staff may have changed their hours.
 */
function isLeft({ bookableItemId, startTime }: Booking, uid: string, bookable: Bookable, context: Context): boolean | null {
  const item = itemsOf(bookable).find(({ id }) => id === bookableItemId);
  if (!item) return null;
  if (bookable.type !== 'ongoing') return hasRoom(withAttendees([item], needsCount([item]) ? takenFrom(uid, bookable, context) : [])[0]);
  const time = timeIn(startTime);
  if (!time || time <= context.clock.now()) return null;
  const ongoingOptions = { ...bookable.ongoingOptions, recurringUnavailable: [] };
  const calendar = { ...bookable, ongoingOptions, prohibitBookingXMinsPrior: 0 };
  return isFreeFor({ uid, time }, calendar, item, { hours: null, zone: null }, context);
}

/** Fails for what others have taken since this customer chose it, or staff have closed. Whoever asks for a class may wait for a place. */
export function refuseTaken(context: Context, { kind, uid, records }: OpenSale): void {
  for (const booking of kind === 'booking' ? (records as Booking[]) : []) {
    const bookable = bookableAt(context.own, booking.bookableId);
    const left = bookable && isLeft(booking, uid, bookable, context);
    if (bookable?.disabled || left === null) throw new HttpError(409, 'This can no longer be booked.');
    const mayWait = bookable?.type === 'recurring' && booking.status === 'request';
    if (!left && !mayWait) throw new HttpError(409, 'The last place has been taken in the meantime. Please choose again.');
  }
}

/**
 * Who has sent his booking unpaid while somebody else took the last place, or the time that he had chosen long before, asks for it. Others count on
 * a booking once its time is shown, so this comes before. Staff may let more people in.
 */
export const holdToPlaces: Job = {
  follows: [`${BOOKINGS}/{id}`],
  async settle({ id }, context, path) {
    const { own } = context;
    const booking = own.read<Booking & Sold>(path);
    if (booking?.status !== 'confirmed' || booking.mode === 'pos') return;
    if (own.documents.get(`${BOOKING_TIMES}/${id}`) || cardPayment(own, 'booking', id)) return;
    const uid = String(booking.uid);
    const bookable = bookableAt(own, booking.bookableId);
    const left = bookable && isLeft(booking, uid, bookable, context);
    const time = left && timeShown(own, booking, null);
    // Who pays while this is written finds the place taken.
    if (time) return keepFor({ uid, records: [booking] }, () => own.replace(`${BOOKING_TIMES}/${id}`, time));
    if (left !== false) return;
    const copies = copiesOf(own, 'booking', id, uid);
    await own.batch((batch) => copies.forEach((copy) => batch.update(copy, { status: 'request' })));
  },
};
