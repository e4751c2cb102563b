import { type Booking, BOOKINGS } from '../../src/records/booking';
import { LOCATION, type LocationRecord } from '../../src/records/location';
import { staffNotices } from '../../src/records/notification-program';
import { type Order, ORDERS } from '../../src/records/order';
import { type Subscription, SUBSCRIPTIONS } from '../../src/records/subscription';
import { type UserRecord, USERS } from '../../src/records/user';
import { DAY } from '../../src/rules/duration';
import { servingLocation } from '../../src/rules/locations';
import { sum } from '../../src/rules/money';
import { properName } from '../../src/rules/person';
import { show } from '../../src/rules/time';
import { storedNumber } from '../../src/rules/typed-number';
import type { Context, RecordBatch } from '../context';
import { inGroup, isTeam } from '../segments';
import { settleDue } from './due';
import type { Job } from './job';
import { addNotice } from './notify';

interface News {
  location: string | null;
  at: Date;
  title: string;
  /** What it is about, after the customer's name. */
  about?: string | null;
  route: string;
}

/** What staff want to hear of at once, by the collection it is stored in. */
const EVENTS: Record<string, (record: never) => News> = {
  [ORDERS]: ({ location, time, cart }: Order) => {
    const lines = Array.isArray(cart) ? cart : []; // a customer's own device has written it
    const count = sum(lines.map((line) => Math.max(Math.ceil(storedNumber(line?.quantity)), 1)));
    const things = count === 1 ? 'one thing' : `${count} things`;
    return { location, at: time, title: 'New order', about: things, route: '/purchases/manager' };
  },
  [BOOKINGS]: ({ location, sentAt, bookableName, startTime, locationTimezone }: Booking) => ({
    location,
    at: sentAt,
    title: 'New booking',
    about: [bookableName, show(startTime, 'booking', locationTimezone)].filter(Boolean).join(', '),
    route: '/bookings/manager',
  }),
  [SUBSCRIPTIONS]: ({ location, created, subscribableTitle }: Subscription) => ({
    location,
    at: created,
    title: 'New subscription',
    about: subscribableTitle,
    route: '/subscriptions/manager',
  }),
  // A new user has neither a location nor a name yet: he is news once he has both.
  [USERS]: ({ activeLocation, signedUp, uid, firstName, import: imported }: UserRecord) => ({
    location: imported || !firstName ? null : activeLocation,
    at: signedUp,
    title: 'New customer',
    route: `/controls/users/${uid}`,
  }),
};

/** Later it is no news any more. */
const FRESH = DAY;

/** Tells whoever wants to hear of a location, as long as he works here. What concerns one that is deleted is news at the first. */
export function notifyStaff(batch: RecordBatch, context: Context, location: string, message: Parameters<typeof addNotice>[3]): void {
  const locations = context.own.readList<LocationRecord>(LOCATION.path);
  const serving = servingLocation(locations, location) as string;
  const listening = inGroup(context, staffNotices(serving).id as string);
  // The desks show one location at a time, so whoever hears of several has to know which one to look at.
  const place = locations.length > 1 && locations.find(({ id }) => id === serving)?.name;
  const news = place ? { ...message, title: `${message.title}, ${place}` } : message;
  for (const uid of listening) if (isTeam(context.own, uid)) addNotice(batch, context, uid, news);
}

export const tellStaff: Job = {
  follows: Object.keys(EVENTS).map((collection) => `${collection}/{id}`),
  async settle(_, context, path) {
    const record = context.own.read<UserRecord>(path);
    if (!record) return null;
    const { location, at, title, about, route } = EVENTS[path.split('/')[0]](record as never);
    if (!location) return null;
    const name = properName(record);
    const body = about ? `${name}: ${about}` : name;
    const due = {
      key: 'staff',
      at,
      until: new Date(+at + FRESH),
      work: (batch: RecordBatch) => notifyStaff(batch, context, location, { title, body, route }),
    };
    return settleDue(context.own, path, [due], context.clock.now());
  },
};
