import type { WebhookBody, WebhookEvents, WebhookEventType } from '../records/webhook';
import { HOUR } from './duration';
import { show } from './time';

const booking = {
  location_id: 'test',
  booking_id: 'test',
  bookable_id: 'test',
  bookable_name: 'test',
  item_id: 'test',
  item_name: 'test',
};
const form = { form_id: 'test', form_name: 'test', form_items: [] };
const paid = { price: 10, payment_method: 'test' };
const changed = { status_new: 'test', status_old: 'test' };

const soon = (now: Date) => ({
  ...booking,
  start_time: show(new Date(+now + HOUR), 'webhook'),
  end_time: show(new Date(+now + 2 * HOUR), 'webhook'),
  ...paid,
});

/** Receivers are set up with these, so fields and their order stay as they are. */
const SAMPLES: { [Type in WebhookEventType]: (now: Date) => WebhookEvents[Type] } = {
  user: () => ({}),
  booking_confirmed: soon,
  booking_cancelled: soon,
  order_received: () => ({ location_id: 'test', order_id: 'test', products: [], price: 15, payment_method: 'test' }),
  support: () => ({ message: 'test' }),
  feedback: () => ({ location_id: 'test', feedback_id: 'test', feedback: 'test' }),
  form_received: () => ({ location_id: 'test', submission_id: 'test', ...form }),
  booking: () => ({ ...booking, ...changed, start_time: 21837928, end_time: 28736782, ...paid }),
  order: () => ({ location_id: 'test', order_id: 'test', ...changed, products: [], ...paid }),
  form: () => ({ location_id: 'test', submission_id: 'test', status_new: 'string', status_old: 'string', ...form }),
};

/** An event that never happened, to try a receiver with. Null for a type that nobody knows. */
export function sampleEvent(type: string | null, password: string | null, now: Date): WebhookBody | null {
  if (!type || !Object.hasOwn(SAMPLES, type)) return null;
  const fields = SAMPLES[type as WebhookEventType](now);
  return { uid: 'test', name: 'test test', email: 'test@example.com', ...fields, password };
}
