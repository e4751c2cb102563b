import { BOOKABLE, type Bookable, type BookableItem, readBookable } from '../../src/records/bookable';
import { BOOKING_PLACEHOLDERS, type BookingPlaceholder } from '../../src/records/booking-placeholder';
import { BOOKING_TIMES, bookingTime, type BookingTime } from '../../src/records/booking-time';
import { LOCATION, type LocationRecord } from '../../src/records/location';
import { userPath, type UserRecord } from '../../src/records/user';
import { appointment } from '../../src/rules/booking';
import { DAY, HOUR, MINUTE } from '../../src/rules/duration';
import { calendarBlocks, isFree } from '../../src/rules/free-times';
import type { Context } from '../context';
import { isTeam } from '../segments';
import { oneByOne } from '../turns';

/** A time that a customer has chosen and not booked yet. Its id is the customer's: a new choice gives the old one free. */
interface Hold extends BookingTime {
  until: Date;
}

const HOLDS = 'bookingHolds';

/** So long a customer has the time for himself that he has chosen. */
const HELD = 2 * MINUTE;

interface Choice {
  uid: string;
  bookableId: string;
  itemId: string;
  time: Date;
  /** The booking that staff are moving to this time. */
  moved?: unknown;
  /** It was chosen a while ago: it may have come nearer since than anybody may choose it. */
  paying?: boolean;
}

/** By bookable: of two customers who choose a time at once the second finds it taken. */
const chooseInTurn = oneByOne();

/** Keeps the time of an appointment for its customer. Answers why not when somebody else has it. */
export const keepTime = (choice: Choice, context: Context): Promise<string | null> =>
  chooseInTurn(choice.bookableId, () => keep(choice, context));

async function keep(choice: Choice, context: Context): Promise<string | null> {
  const { own, clock } = context;
  const { uid, bookableId, itemId, time } = choice;
  const stored = own.read<Bookable>(`${BOOKABLE.path}/${bookableId}`);
  const bookable = stored && readBookable(stored);
  const item = bookable?.ongoingOptions.bookableItems.find(({ id }) => id === itemId);
  if (!bookable || bookable.type !== 'ongoing' || bookable.disabled || !item) return 'This can no longer be booked.';
  if (!(time > clock.now())) return 'This time has passed. Please choose another.';
  if (!isFreeFor(choice, bookable, item, context)) return 'This time has been taken. Please choose another.';
  const times = { ...appointment(bookable, item, time), bookableItem: item, bookable, bookableId, bookableItemId: itemId };
  const hold = bookingTime({ ...times, id: uid, status: 'confirmed', number: null, sentAt: null });
  await own.replace(`${HOLDS}/${uid}`, { ...hold, until: new Date(+clock.now() + HELD) });
  return null;
}

/** What others have booked, or are just about to. */
function takenFrom(uid: string, bookable: Bookable, { own, clock }: Context): BookingTime[] {
  const now = clock.now();
  const ofBookable = ['bookableId', '==', bookable.id] as [string, '==', unknown];
  const bookings = own.readList<BookingTime>(BOOKING_TIMES, {
    where: [ofBookable, ['status', '==', 'confirmed'], ['startTime', '>', new Date(+now - DAY)]],
  });
  const held = own.readList<Hold>(HOLDS, { where: [ofBookable] }).filter((hold) => hold.id !== uid && hold.until > now);
  return [...bookings, ...held];
}

/** What is taken without a booking: staff have blocked it out, or another system has sold it. */
const blockedOut = ({ id }: Bookable, { own }: Context) =>
  own.readList<BookingPlaceholder>(BOOKING_PLACEHOLDERS, { where: [['bookable', '==', id]] });

const dayFrom = (start: Date) => ({ start, end: new Date(+start + DAY) });

/** By the rules of the app's own calendar, with the times that other customers are just about to book. */
function isFreeFor({ uid, time, moved, paying }: Choice, bookable: Bookable, item: BookableItem, context: Context): boolean {
  const { own, clock } = context;
  const now = clock.now();
  const team = isTeam(own, uid);
  const location =
    own.read<LocationRecord>(`${LOCATION.path}/${bookable.availableAt}`) ??
    own.read<LocationRecord>(`${LOCATION.path}/${own.read<UserRecord>(userPath(uid))?.activeLocation}`);
  const place = { hours: location?.openingHours ?? null, zone: location?.openingHoursTz ?? null };
  const bookings = takenFrom(uid, bookable, context).filter(({ id }) => !team || id !== moved);
  const taken = { bookings, placeholders: blockedOut(bookable, context) };
  const chosen = paying ? new Date(+now - HOUR) : now;
  return isFree(time, item, bookable, calendarBlocks(bookable, taken, place, dayFrom(time), now, team), chosen);
}

/** Whether nobody else has a time that was chosen long before. It may have come near since, and staff may have changed their hours. */
export function isLeftTo(uid: string, time: Date, bookable: Bookable, item: BookableItem, context: Context): boolean {
  const now = context.clock.now();
  const calendar = { ongoingOptions: { ...bookable.ongoingOptions, recurringUnavailable: [] }, prohibitBookingXMinsPrior: 0 };
  const taken = { bookings: takenFrom(uid, bookable, context), placeholders: blockedOut(bookable, context) };
  const blocks = calendarBlocks(calendar, taken, { hours: null, zone: null }, dayFrom(time), now, isTeam(context.own, uid));
  return isFree(time, item, calendar, blocks, now);
}

export async function endHolds({ own, clock }: Context): Promise<void> {
  for (const id of own.ids(HOLDS, { where: [['until', '<=', clock.now()]] })) await own.remove(`${HOLDS}/${id}`);
}
