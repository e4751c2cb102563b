import { createHash, timingSafeEqual } from 'node:crypto';
import { BOOKABLE, type Bookable } from '../../src/records/bookable';
import { BOOKING_PLACEHOLDERS, type BookingPlaceholder } from '../../src/records/booking-placeholder';
import { LOCATION, type LocationRecord } from '../../src/records/location';
import { PLACEHOLDER_ENDPOINT, WEBHOOK, type Webhook } from '../../src/records/webhook';
import { fromIso } from '../../src/rules/time';
import type { Context, Records } from '../context';
import { HttpError, readJson, sendJson, type Area } from '../http';
import { id, PREFIX, text } from './route';

const digest = (value: string) => createHash('sha256').update(value).digest();

/** Only a password that staff have given an endpoint opens it. */
function admit(own: Records, point: Webhook['point'], password: unknown): void {
  const endpoints = own.readList<Webhook>(WEBHOOK.path, { where: [['type', '==', 'endpoint']] }).filter((hook) => hook.point === point);
  const opens = (hook: Webhook) => !!hook.password && timingSafeEqual(digest(hook.password), digest(String(password)));
  if (typeof password !== 'string' || !endpoints.some(opens)) throw new HttpError(403, 'The password is not right.');
}

/**
 * Blocks out time in a calendar for another system's event. The event's own id leads to its one placeholder, so that a request that is sent
 * twice changes nothing, and no other placeholder can be touched. Its title stays there: customers read these records.
 */
async function placeEvent({ own }: Context, body: Record<string, unknown>): Promise<void> {
  admit(own, 'booking_placeholder', body['password']);
  const event = text(body, 'event_id');
  const path = `${BOOKING_PLACEHOLDERS}/${digest(event).toString('hex').slice(0, 32)}`;
  const mode = text(body, 'mode').toLowerCase();
  if (mode === 'delete') return own.remove(path);
  if (mode !== 'add' && mode !== 'edit') throw new HttpError(400, '"mode" must be "add", "edit" or "delete".');

  const bookable = own.read<Bookable>(`${BOOKABLE.path}/${id(body, 'bookable_id')}`);
  if (!bookable) throw new HttpError(404, 'There is no such bookable.');
  const zone = own.read<LocationRecord>(`${LOCATION.path}/${bookable.availableAt}`)?.openingHoursTz;
  const [start, end] = ['start_time', 'end_time'].map((field) => fromIso(text(body, field), zone));
  if (!start || !end || end <= start)
    throw new HttpError(400, '"start_time" and "end_time" must be times such as "2027-03-07T14:30:00+10:00", one after the other.');
  const placeholder: BookingPlaceholder = { id: null, start, end, bookable: bookable.id, event_id: event };
  await own.replace(path, placeholder);
}

/** What other systems may tell the app, once staff have set up an endpoint for it. */
export const endpointAreas = (context: Context): Area[] => [
  [
    PREFIX + PLACEHOLDER_ENDPOINT,
    async (request, response) => {
      if (request.method !== 'POST') throw new HttpError(405, 'Events are posted.');
      await placeEvent(context, await readJson(request, 100_000));
      sendJson(response, {});
    },
  ],
];
