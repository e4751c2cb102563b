import type { RecordKind } from './kind';
import type { Stored } from './stored';

interface BookingFields {
  location_id: string | null;
  booking_id: string;
  bookable_id: string | null;
  bookable_name: string | null;
  item_id: string | null;
  item_name: string | null;
  price: number;
  payment_method: string | null;
}
interface OrderFields {
  location_id: string | null;
  order_id: string;
  products: { id: string | null; name: string | null; quantity: number; price: number }[];
  price: number;
  payment_method: string | null;
}
interface FormFields {
  location_id: string | null;
  submission_id: string;
  form_id: string;
  form_name: string | null;
  form_items: { id: string | null; name: string | null; value: unknown }[];
}
interface Change {
  status_new: string | null;
  status_old: string | null;
}
/** Times as people write them, by the clocks of the place. */
type NewBooking = BookingFields & { start_time: string | null; end_time: string | null };

/** What outside systems can be told of, with what they are told about it besides the customer. */
export interface WebhookEvents {
  user: object;
  booking_confirmed: NewBooking;
  booking_cancelled: NewBooking;
  order_received: OrderFields;
  support: { message: string };
  feedback: { location_id: string | null; feedback_id: string; feedback: string };
  form_received: FormFields;
  // Each change of a status. Staff can no longer choose these, but older hooks have them. Times are whole seconds since 1970.
  booking: BookingFields & Change & { start_time: number | null; end_time: number | null };
  order: OrderFields & Change;
  form: FormFields & Change;
}
export type WebhookEventType = keyof WebhookEvents;

/** An event as it is posted: the password comes last and tells the receiver who is calling. */
export type WebhookBody = { uid: string | null; name: string; email: string | null } & { password: string | null };

/** A connection with another system: a "hook" tells it what happens here, an "endpoint" listens to it. Each leaves the other's fields alone. */
export interface Webhook extends Stored {
  type: 'hook' | 'endpoint';
  name: string | null;
  asset: WebhookEventType | null;
  point: 'booking_placeholder' | null;
  url: string | null;
  password: string | null;
}

export const WEBHOOK: RecordKind<Webhook> = {
  path: 'config/zuvo/webhooks',
  noun: 'webhook',
  title: 'name',
  list: 'controls/integrations/webhooks',
  editor: 'controls/integrations/webhooks',
  help: 'webhooks',
  blank: () => ({ id: null, type: 'hook', name: null, asset: null, point: null, url: null, password: null }),
};

/** Where other systems block out times of a calendar, below the address of the cloud functions. */
export const PLACEHOLDER_ENDPOINT = '/webhooks/endpoints/bookable_placeholder';

/** All of it text. */
export interface BookingPlaceholderRequest {
  /** The other system's own id of what it blocks out. */
  event_id: string;
  mode: string;
  password: string;
  event_title: string;
  bookable_id: string;
  start_time: string;
  end_time: string;
}
