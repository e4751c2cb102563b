import { BOOKABLE, type Bookable, type BookableItem, itemsOf, readBookable } from '../../src/records/bookable';
import { type Booking, BOOKINGS } from '../../src/records/booking';
import { BOOKING_TIMES, type BookingTime } from '../../src/records/booking-time';
import { CHECKOUT_SETTINGS } from '../../src/records/checkout-settings';
import { cents, sum } from '../../src/rules/money';
import { hasRoom, needsCount, withAttendees } from '../../src/rules/places';
import { withFees } from '../../src/rules/totals';
import { timeIn } from '../../src/rules/untrusted';
import type { Context, Records } from '../context';
import { HttpError } from '../http';
import type { Job } from '../jobs/job';
import { isLeftTo, keepTime } from './holds';
import { isInstant, priceFor, readSettings } from './prices';
import { claimOf } from './results';
import { cardPayment, copiesOf, type OpenSale, storedOf } from './sold';

/** Sales whose cards are being charged: nobody else gets the places that they pay for. */
const underway = new Set<OpenSale>();
export const release = (sale: OpenSale): unknown => underway.delete(sale);

/** Admits a sale to its charge until it is released, or fails in words for the customer. Staff may reduce a price, and let more people in. */
export async function admit(context: Context, sale: OpenSale, staff: boolean): Promise<void> {
  const { own } = context;
  const { kind, uid, ids, records } = sale;
  const stored = storedOf(own, kind, ids, uid);
  if (stored.some((one) => one.uid !== uid)) throw new HttpError(403, 'This is not yours to pay.');
  if (stored.some(({ paid }) => paid)) throw new HttpError(409, 'This has been paid already.');
  // Classes of one bookable share the amount, and the terms by which it is given back. An order says the whole amount of its charge.
  const bookables = new Set([...stored, ...records].map(({ bookableId }) => bookableId));
  const belongTogether = kind === 'booking' && bookables.size === 1 && new Set(ids).size === ids.length;
  if (ids.length > 1 && !belongTogether) throw new HttpError(400, 'These can only be paid one by one.');
  if (!staff) {
    const isCancelled = kind === 'booking' && stored.some(({ status }) => status === 'cancelled');
    if (isCancelled) throw new HttpError(409, 'This booking has been cancelled.');
    refuseCheap(context, sale, sale.amount);
    await refuseTaken(context, sale);
    refuseFull(context, sale);
  }
  underway.add(sale);
}

/** Fails for a discount whose stamps are gone: their customer may have spent them on something else. */
export function refuseSpent({ own }: Context, { uid, records }: OpenSale): void {
  const unsaved = records as Booking[];
  if (unsaved.some(({ rewardProgramActive }) => rewardProgramActive) && !claimOf(own, uid, unsaved))
    throw new HttpError(409, 'Your discount can no longer be used. Please check the price and try again.');
}

/** Fails for less than the store asks, fees and tip included. */
export function refuseCheap(context: Context, sale: OpenSale, amount: number): void {
  const { own } = context;
  const { kind, uid, ids, records, tip } = sale;
  refuseSpent(context, sale);
  const unsavedWith = (id: string) => records.find((record) => record.id === id);
  const prices = ids.map((one) => priceFor(context, kind, uid, one, unsavedWith(one)));
  const advice = records.length ? 'Please choose it again.' : 'Please ask our staff.'; // what has been sent is on their desk
  if (prices.includes(null)) throw new HttpError(409, `This is not offered like that any more. ${advice}`);
  const isBare = kind === 'product' && records.length > 0 && isInstant(own, records[0]);
  const fees = isBare ? CHECKOUT_SETTINGS.blank() : readSettings(own);
  const least = withFees(sum(prices), fees, tip).total;
  if (!(amount >= cents(least))) throw new HttpError(400, `This costs more by now: $${least}. ${advice}`);
}

/**
 * Fails for what staff have closed, and for an appointment whose time somebody else has taken since it was chosen. Else that is kept for who is
 * paying for it.
 */
async function refuseTaken(context: Context, sale: OpenSale): Promise<void> {
  const { own } = context;
  const bookings = sale.kind === 'booking' ? (sale.records as Booking[]) : [];
  for (const { bookableId, bookableItemId, startTime } of bookings) {
    const bookable = own.read<Bookable>(`${BOOKABLE.path}/${bookableId}`);
    if (bookable?.disabled) throw new HttpError(409, 'This can no longer be booked.');
    if (bookable?.type !== 'ongoing') continue;
    const choice = { uid: sale.uid, bookableId: String(bookableId), itemId: String(bookableItemId), time: new Date(startTime ?? 0) };
    const refusal = await keepTime({ ...choice, paying: true }, context);
    if (refusal) throw new HttpError(409, refusal);
  }
}

/** What is booked, with the places that others have or are just paying for. Empty when it is no longer offered. */
function withPlaces(own: Records, bookable: Bookable, itemId: string | null): BookableItem[] {
  const items = itemsOf(bookable).filter(({ id }) => id === itemId);
  const taken = needsCount(items) ? own.readList<BookingTime>(BOOKING_TIMES, { where: [['bookableId', '==', bookable.id]] }) : [];
  const beingPaid = [...underway].flatMap(({ records }) => records as BookingTime[]);
  return withAttendees(items, [...taken, ...beingPaid.filter(({ id }) => !taken.some((one) => one.id === id))]);
}

/** Tells whether there is room for a booking, or of an appointment, whether nobody else has its time. */
function roomFor({ startTime }: Booking, uid: string, bookable: Bookable, context: Context): (item: BookableItem) => boolean {
  const time = bookable.type === 'ongoing' ? timeIn(startTime) : null;
  return (item) => (time && time > context.clock.now() ? isLeftTo(uid, time, bookable, item, context) : hasRoom(item));
}

/**
 * Fails for a place that others have taken since this customer chose it, or are just paying for. Whoever asks for the waiting list knows that it
 * is full.
 */
export function refuseFull(context: Context, sale: OpenSale): void {
  const { own } = context;
  const isFull = (booking: Booking) => {
    const bookable = readBookable(own.read<Bookable>(`${BOOKABLE.path}/${booking.bookableId}`) ?? {});
    const isFree = roomFor(booking, sale.uid, bookable, context);
    return (booking.status === 'confirmed' || bookable.type === 'event') && !withPlaces(own, bookable, booking.bookableItemId).some(isFree);
  };
  if (sale.kind === 'booking' && (sale.records as Booking[]).some(isFull))
    throw new HttpError(409, 'The last place has been taken in the meantime. Please choose again.');
}

/**
 * Who has sent his booking unpaid while somebody else took the last place, or the time that he had chosen long before, asks for it. Others count on
 * a booking once its time is shown, so this comes before. Staff may let more people in.
 */
export const holdToPlaces: Job = {
  follows: [`${BOOKINGS}/{id}`],
  async settle({ id }, context, path) {
    const { own } = context;
    const booking = own.read<Booking>(path);
    if (booking?.status !== 'confirmed' || booking.mode === 'pos') return;
    if (own.documents.get(`${BOOKING_TIMES}/${id}`) || cardPayment(own, 'booking', id)) return;
    const bookable = readBookable(own.read<Bookable>(`${BOOKABLE.path}/${booking.bookableId}`) ?? {});
    const uid = String(booking.uid);
    if (withPlaces(own, bookable, booking.bookableItemId).every(roomFor(booking, uid, bookable, context))) return;
    const copies = copiesOf(own, 'booking', id, uid);
    await own.batch((batch) => copies.forEach((copy) => batch.update(copy, { status: 'request' })));
  },
};
