import { BOOKING_NEWS, type BookingNews } from '../records/bookable';
import type { Booking } from '../records/booking';
import { DAY, MINUTE } from './duration';
import { cents } from './money';
import { show } from './time';
import { textIn } from './untrusted';

/** A message that a booking's customer gets once. */
export interface BookingMessage {
  /** Names it among the messages of the booking. */
  key: string;
  at: Date;
  /** After this moment it would only confuse. */
  until: Date | null;
  body: string;
}

const isOneDay = (from: Date | null, to: Date | null, { locationTimezone }: Booking): boolean =>
  show(from, 'date', locationTimezone) === show(to, 'date', locationTimezone);

const factsOf = (booking: Booking): Record<string, unknown> => ({
  bookable: booking.bookableName,
  item: booking.bookableItem?.name, // a customer's own device has written it
  date: show(booking.startTime, 'booking', booking.locationTimezone),
  until: show(booking.endTime, isOneDay(booking.startTime, booking.endTime, booking) ? 'time' : 'booking', booking.locationTimezone),
  paymentAmount: booking.paymentAmount,
  paymentMethod: booking.paymentMethod === 'stripe' ? 'card' : booking.paymentMethod,
  refundedAmount: booking.refundedAmount,
});

/** Letters of a text and of a fact in it. A customer's own device has stored both: together they could grow beyond all memory. */
const [LONGEST, LONGEST_FACT] = [5000, 200];

/** A list of thousands of names would have to be written out each time. */
const factIn = (value: unknown): string => (['string', 'number'].includes(typeof value) ? String(value).slice(0, LONGEST_FACT) : '');

/** Names between "#" signs become facts of the booking; others stay as staff wrote them. */
function filledIn(text: unknown, booking: Booking): string {
  const facts = factsOf(booking);
  const fact = (whole: string, name: string) => (Object.hasOwn(facts, name) ? factIn(facts[name]) : whole);
  return (textIn(text) ?? '').slice(0, LONGEST).replace(/#(\w+)#/g, fact);
}

/** All that has happened to a booking and that its customer wants to be told, in the words that were agreed when it was made. */
export function bookingNews(booking: Booking, now: Date): BookingMessage[] {
  const happened: [BookingNews, boolean, key?: string][] = [
    [booking.status, true],
    ['paid', booking.paid],
    ['refunded', booking.refundedAmount > 0, `refunded-${cents(booking.refundedAmount)}`], // each further refund is news
    ['redeemed', booking.redeemed],
  ];
  return happened
    .filter(([word, is]) => is && [booking.notifyOn].flat().includes(word))
    .map(([word, , key]) => {
      const texts = booking.bookable.statusNotifications;
      const own = Array.isArray(texts) ? texts.find((text) => text?.status === word && text.message)?.message : null;
      return {
        key: key ?? word,
        at: now,
        until: word === booking.status ? booking.startTime : null,
        body: filledIn(own ?? BOOKING_NEWS[word], booking),
      };
    });
}

/** Late reminders after a booking are still welcome for a day. */
const LATE = DAY;

/** The reminders of a confirmed booking. Who has it in the calendar of his phone is reminded there. */
export function bookingReminders(booking: Booking): BookingMessage[] {
  const { bookable, startTime, status, paid, addedToCalendar } = booking;
  if (!startTime || status !== 'confirmed' || (addedToCalendar && !bookable.forceAppReminder)) return [];
  return Object.entries({ first: bookable.firstReminder, second: bookable.secondReminder }).flatMap(([key, minutes]) => {
    if (minutes === null || (minutes as unknown) === '') return [];
    const at = new Date(+startTime + Number(minutes) * MINUTE);
    const before = at < startTime;
    const when = isOneDay(at, startTime, booking) ? `at ${show(startTime, 'time', booking.locationTimezone)}` : 'on #date#';
    const begins = `"#bookable#" begins ${when}.`;
    const text = before ? bookable.bookingReminderMessage || begins : paid ? bookable.bookingThanksMessage : bookable.bookingPaymentMessage;
    return text ? [{ key: `${key}-${+at}`, at, until: before ? startTime : new Date(+at + LATE), body: filledIn(text, booking) }] : [];
  });
}
