import { type Booking, BOOKINGS } from '../../src/records/booking';
import { ANONYMOUS, FEEDBACK, type FeedbackRecord } from '../../src/records/feedback';
import { FORM_SUBMISSIONS, type FormSubmission } from '../../src/records/form-submission';
import { LOCATION, type LocationRecord } from '../../src/records/location';
import { type Order, ORDERS } from '../../src/records/order';
import { type SupportMessage, supportPath } from '../../src/records/support-message';
import { userPath, type UserRecord } from '../../src/records/user';
import { WEBHOOK, type Webhook, type WebhookBody, type WebhookEvents } from '../../src/records/webhook';
import { messageSummary } from '../../src/rules/chat';
import { DAY, MINUTE } from '../../src/rules/duration';
import { servingLocation, zoneOf } from '../../src/rules/locations';
import { properName } from '../../src/rules/person';
import { isOrder } from '../../src/rules/purchase';
import { isSubmission } from '../../src/rules/submissions';
import { show } from '../../src/rules/time';
import type { Kept, Records } from '../context';
import type { Job } from './job';
import { mark, marksOf } from './marks';

/** What a record has to tell. Without a status it is news once, when it is new. */
interface News {
  at: Date;
  uid: string | null;
  status?: string | null;
  /** Who signs up gives his name a moment later. */
  nameless?: boolean;
  /** `before` is null for a new record. */
  events(before: string | null): Partial<WebhookEvents>;
}

/** What is found for the first time and is older was there before the app could tell of it. */
const FRESH = DAY;
/** A receiver has so long to answer. */
const PATIENCE = 10_000;

const seconds = (time: Date | null) => time && Math.floor(+time / 1000);

function bookingNews(booking: Kept<Booking>): News {
  const { id, uid, status, sentAt, startTime, endTime, locationTimezone: zone } = booking;
  const place = {
    location_id: booking.location,
    booking_id: id,
    bookable_id: booking.bookableId,
    bookable_name: booking.bookableName,
    item_id: booking.bookableItemId,
    item_name: booking.bookableItem?.name ?? null,
  };
  const paid = { price: booking.bookableItem?.price ?? 0, payment_method: booking.paymentMethod };
  const [start_time, end_time] = [startTime, endTime].map((time) => (time ? show(time, 'webhook', zone) : null));
  const timed = { ...place, start_time, end_time, ...paid };
  return {
    at: sentAt,
    uid,
    status,
    events: (before) => ({
      ...(status === 'confirmed' && { booking_confirmed: timed }),
      ...(status === 'cancelled' && { booking_cancelled: timed }),
      ...(before && {
        booking: { ...place, status_new: status, status_old: before, start_time: seconds(startTime), end_time: seconds(endTime), ...paid },
      }),
    }),
  };
}

function orderNews(stored: Kept<Order>): News | null {
  if (!isOrder(stored)) return null;
  const { id, uid, time, status, location, cart, price, paymentType } = stored;
  const products = cart.map(({ product, quantity, price }) => ({ id: product.id, name: product.title, quantity, price }));
  const paid = { products, price, payment_method: paymentType };
  const order = { location_id: location, order_id: id };
  return {
    at: time,
    uid,
    status,
    events: (before) =>
      before === null
        ? { order_received: { ...order, ...paid } }
        : { order: { ...order, status_new: status, status_old: before, ...paid } },
  };
}

function formNews(submission: Kept<FormSubmission>): News | null {
  if (!isSubmission(submission)) return null;
  const { id, uid, status, submissionTime, location, form, formId } = submission;
  const place = { location_id: location, submission_id: id };
  const form_items = form.items.map((item) => ({ id: item.id, name: item.name, value: item.value }));
  const answers = { form_id: formId, form_name: form.name, form_items };
  return {
    at: submissionTime ?? new Date(0),
    uid,
    status: status ?? '',
    events: (before) =>
      before === null
        ? { form_received: { ...place, ...answers } }
        : { form: { ...place, status_new: status, status_old: before || null, ...answers } },
  };
}

/** Every record that other systems can be told of, by the form of its path. */
const NEWS: Record<string, (record: never, own: Records, ids: Record<string, string>) => News | null> = {
  [userPath('{uid}')]: ({ uid, signedUp, firstName }: UserRecord) => ({
    at: signedUp,
    uid,
    nameless: !firstName,
    events: () => ({ user: {} }),
  }),
  [`${BOOKINGS}/{id}`]: bookingNews,
  [`${ORDERS}/{id}`]: orderNews,
  [`${FORM_SUBMISSIONS}/{id}`]: formNews,
  [`${FEEDBACK}/{id}`]: ({ id, uid, name, date, location, feedback }: Kept<FeedbackRecord>) => ({
    at: date,
    uid: name === ANONYMOUS ? null : uid,
    events: () => ({ feedback: { location_id: location, feedback_id: id, feedback } }),
  }),
  [`${supportPath('{uid}')}/{id}`]: (message: SupportMessage, own, { uid }) => {
    if (message.uid !== uid) return null; // an answer of the business
    const locations = own.readList<LocationRecord>(LOCATION.path);
    const zone = zoneOf(locations, servingLocation(locations, message.customerActiveLocation));
    return { at: message.sentAt, uid, events: () => ({ support: { message: messageSummary(message, zone) } }) };
  },
};

const jobFor = (follows: string): Job => ({
  follows: [follows],
  async settle(ids, { own, clock }, path) {
    const record = own.read<UserRecord>(path);
    const news = record && NEWS[follows](record as never, own, ids);
    if (!news) return null;
    const { at, uid } = news;
    const status = news.status ?? '';
    const before = marksOf(own, path)?.told;
    const age = +clock.now() - +at;
    const isOld = before === undefined && age >= FRESH;
    if (before === status || (isOld && !status)) return null;
    if (news.nameless && age < MINUTE) return new Date(+at + MINUTE);
    // Noted first: an event that is lost with a crash is better than one that is told twice.
    await own.batch((batch) => mark(batch, path, { told: status }));
    if (!isOld) tell(own, news.events(before ?? null), (uid && own.read<UserRecord>(userPath(uid))) || record, uid);
    return null;
  },
});

function tell(own: Records, events: Partial<WebhookEvents>, person: UserRecord, uid: string | null): void {
  const hooks = own.readList<Webhook>(WEBHOOK.path, { where: [['type', '==', 'hook']] });
  const customer = { uid, name: properName(person), email: person.email ?? null };
  for (const [type, fields] of Object.entries(events))
    for (const hook of hooks.filter(({ asset }) => asset === type)) void post(hook, { ...customer, ...fields, password: hook.password });
}

/** Once, whatever the receiver answers. Nobody waits for it. */
async function post({ name, url }: Webhook, body: WebhookBody): Promise<void> {
  try {
    const address = new URL(url ?? '');
    if (!/^https?:$/.test(address.protocol)) throw new Error('its address is none of the web');
    const signal = AbortSignal.timeout(PATIENCE);
    const headers = { 'Content-Type': 'application/json' };
    const answer = await fetch(address, { method: 'POST', headers, body: JSON.stringify(body), signal });
    await answer.body?.cancel();
    if (!answer.ok) throw new Error(`it answered ${answer.status}`);
  } catch (error) {
    console.error(`The webhook "${name ?? ''}" was not told: ${error instanceof Error ? error.message : String(error)}`);
  }
}

/** Tells the business's other systems what happens here. */
export const tellOtherSystems: readonly Job[] = Object.keys(NEWS).map(jobFor);
