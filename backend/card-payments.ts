import { BOOKABLE, type Bookable } from '../src/records/bookable';
import { type Booking, BOOKINGS, BOOKINGS_ARCHIVE, customerBookingsPath } from '../src/records/booking';
import { customerOrdersPath, type Order, ORDERS, ORDERS_ARCHIVE } from '../src/records/order';
import type { ChargeMeta, ChargeRecord } from '../src/records/payment';
import { paidByCard } from '../src/rules/booking';
import type { CancelTerms } from '../src/rules/cancellation';
import { exact } from '../src/rules/money';
import { orderPaidByCard } from '../src/rules/purchase';
import { storedNumber } from '../src/rules/typed-number';
import type { RecordBatch, Records } from './context';
import type { CardProvider } from './payments/provider';

/** An order or a booking. */
export type Sold = Partial<Order> & Partial<Booking> & { id: string };
export type Kind = ChargeMeta['type'];

/** Where each kind is stored, and what its records say about a payment by card. */
export const SOLD = {
  product: {
    desk: ORDERS,
    archive: ORDERS_ARCHIVE,
    own: customerOrdersPath,
    due: ({ price }: Partial<Sold>) => storedNumber(price),
    paid: orderPaidByCard,
    unpaid: { paid: false, paidAt: null, paymentType: null, chargeId: null },
    refunded: { status: 'refunded' },
  },
  booking: {
    desk: BOOKINGS,
    archive: BOOKINGS_ARCHIVE,
    own: customerBookingsPath,
    due: ({ bookableItem }: Partial<Sold>) => storedNumber(bookableItem?.price),
    paid: paidByCard,
    unpaid: { paid: false, paidAt: null, paymentMethod: null, chargeId: '', paymentAmount: 0 },
    refunded: {},
  },
} as const;

/** What a charge has paid for: one order or booking, under its id. Whoever writes the record, it says the same. */
export interface CardPayment {
  uid: string;
  chargeId: string;
  /** The fields of the record that tell of the payment. */
  marks: Partial<Order> | Partial<Booking>;
  /** What was promised for the case that the customer cancels. */
  terms?: CancelTerms | null;
  /** What staff have given back of it, in cents. Its customer could change the amount on the record. */
  givenBack?: number;
}

const PAYMENTS = 'cardPayments';
const pathOf = (kind: Kind, id: string) => `${PAYMENTS}/${kind}_${id}`;

export const cardPayment = (own: Records, kind: Kind, id: string) => own.read<CardPayment>(pathOf(kind, id));
export const noteCardPayment = (batch: RecordBatch, kind: Kind, id: string, payment: CardPayment) =>
  batch.replace(pathOf(kind, id), payment);

/** Kept with the payment: the customer writes his bookings on his own device, and staff may change the bookable later. */
export function promisedTerms(own: Records, sold: Partial<Sold> | null | undefined): CancelTerms | null {
  const bookable = sold?.bookableId ? own.read<Bookable>(`${BOOKABLE.path}/${sold.bookableId}`) : null;
  if (!bookable) return null;
  const { allowUserCancel, userCantCancelWithinXDaysPrior, autoRefundOnUserCancelPercentage } = bookable;
  return { allowUserCancel, userCantCancelWithinXDaysPrior, autoRefundOnUserCancelPercentage };
}

/** Each is looked up in the store, and a customer's device may name thousands. */
export const MOST_TOGETHER = 100;

/**
 * Classes of one bookable may be paid at once: they share the amount, and the terms by which it is given back. An order says the whole amount of its
 * charge, so it is paid alone.
 */
export const belongTogether = (kind: Kind, sold: readonly Sold[]): boolean =>
  sold.length <= MOST_TOGETHER && new Set(sold.map(({ id, bookableId }) => (kind === 'booking' && bookableId) || id)).size < 2;

/** All that a charge has paid for, by the id of the record. */
export const paidWith = (own: Records, chargeId: string): Map<string, CardPayment> =>
  new Map(
    own
      .readList<CardPayment>(PAYMENTS, { where: [['chargeId', '==', chargeId]] })
      .map((payment) => [payment.id.slice(payment.id.indexOf('_') + 1), payment]),
  );

/** Where a record stands by now: at the desk or in the archive, then the customer's own copy. */
export function copiesOf(own: Records, kind: Kind, id: string, uid: string): string[] {
  const { desk, archive, own: theirs } = SOLD[kind];
  const archived = own.readList(archive, { where: [['id', '==', id]] }).map((record) => `${archive}/${record.id}`);
  return [`${desk}/${id}`, ...archived, `${theirs(uid)}/${id}`].filter((path) => own.documents.get(path));
}

/** The app writes the same, but for the moment, if it is still there. */
export const isMarked = (record: Sold, { marks: { paidAt: _, ...facts } }: CardPayment): boolean =>
  Object.entries(facts).every(([field, value]) => record[field as keyof Sold] === value);

/** What a customer writes anew under the id of something that was paid is not paid. Staff archive a record anew. */
export const isPaidCopy = (own: Records, kind: Kind, id: string, path: string): boolean =>
  path.startsWith(SOLD[kind].archive) || createdAt(own, path) <= createdAt(own, pathOf(kind, id));
const createdAt = (own: Records, path: string): number => own.documents.get(path)?.created ?? 0;

export async function markPaid(own: Records, kind: Kind, id: string): Promise<void> {
  const payment = cardPayment(own, kind, id);
  if (!payment) return;
  const copies = copiesOf(own, kind, id, payment.uid).filter((path) => isPaidCopy(own, kind, id, path));
  for (const path of copies) if (!isMarked(own.read<Sold>(path) as Sold, payment)) await own.update(path, payment.marks);
}

/** So many cents have gone back to the card. */
export async function noteRefund(own: Records, kind: Kind, id: string, uid: string, amount: number, byStaff: boolean): Promise<void> {
  const copies = copiesOf(own, kind, id, uid);
  const refundedAmount = exact((own.read<Sold>(copies[0])?.refundedAmount ?? 0) + amount / 100);
  const payment = byStaff && cardPayment(own, kind, id);
  await own.batch((batch) => {
    if (payment) noteCardPayment(batch, kind, id, { ...payment, givenBack: (payment.givenBack ?? 0) + amount });
    for (const path of copies) batch.update(path, { refundedAmount, ...(path.startsWith(SOLD[kind].own(uid)) && SOLD[kind].refunded) });
  });
}

/** Every charge since then, in seconds since 1970. The newest stands first. */
export async function chargesSince(payments: CardProvider, from: number): Promise<ChargeRecord[]> {
  const charges: ChargeRecord[] = [];
  for (let more = true; more;) {
    const page = await payments.charges({ from, limit: 100, after: charges.at(-1)?.id });
    charges.push(...page.data);
    more = page.has_more;
  }
  return charges;
}

/** Whether a customer had ordered before he made this record, paid or not, whatever he writes about himself. */
export function hadOrdered(own: Records, kind: Kind, { id }: Sold, uid: string): boolean {
  const [path] = copiesOf(own, kind, id, uid);
  const made = path ? createdAt(own, path) : Infinity;
  // Payments tell of orders that have left the desk.
  const noted = [ORDERS, PAYMENTS].flatMap((place) =>
    own.readList(place, { where: [['uid', '==', uid]] }).map((one) => `${place}/${one.id}`),
  );
  const others = noted.filter((other) => other !== `${ORDERS}/${id}` && !other.startsWith(pathOf('booking', '')));
  return others.some((other) => createdAt(own, other) <= made);
}
