import { type Booking, BOOKINGS, BOOKINGS_ARCHIVE, customerBookingsPath } from '../../src/records/booking';
import { customerOrdersPath, type Order, ORDERS, ORDERS_ARCHIVE } from '../../src/records/order';
import type { ChargeMeta } from '../../src/records/payment';
import { paidByCard } from '../../src/rules/booking';
import type { CancelTerms } from '../../src/rules/cancellation';
import { cents } from '../../src/rules/money';
import { orderPaidByCard } from '../../src/rules/purchase';
import { storedNumber } from '../../src/rules/typed-number';
import type { Records } from '../context';

/** An order or a booking. */
export type Sold = Partial<Order> & Partial<Booking> & { id: string };
export type Kind = ChargeMeta['type'];

/** Where each kind is stored, and what its records say about a payment by card. */
export const SOLD = {
  product: {
    desk: ORDERS,
    archive: ORDERS_ARCHIVE,
    own: customerOrdersPath,
    paid: orderPaidByCard,
    unpaid: { paid: false, paidAt: null, paymentType: null, chargeId: null },
  },
  booking: {
    desk: BOOKINGS,
    archive: BOOKINGS_ARCHIVE,
    own: customerBookingsPath,
    paid: paidByCard,
    unpaid: { paid: false, paidAt: null, paymentMethod: null, chargeId: '', paymentAmount: 0 },
  },
} as const;

/** What is about to be paid with one charge. It is written down first: the server may end before it has noted the charge. */
export interface OpenSale {
  kind: Kind;
  uid: string;
  /** In cents. */
  amount: number;
  /** Of all that is paid together. */
  ids: string[];
  /** What each of several costs, by which they share the amount. */
  prices?: (number | null)[];
  /** What is not stored yet. It is sold as it was judged, whatever its customer stores under the same id while he pays. */
  records: Sold[];
  /** Lines of the cart that go with the order. */
  lines: string[];
  inappFeesApplied: number;
  tip: number;
}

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
  /** The same for what he got back as he cancelled. */
  backOnCancel?: number;
}

/** In cents, as all that goes back. */
export const amountOf = ({ marks }: CardPayment): number =>
  cents(storedNumber('price' in marks ? marks.price : (marks as Booking).paymentAmount));
export const givenOf = ({ givenBack = 0, backOnCancel = 0 }: CardPayment): number => givenBack + backOnCancel;

const PAYMENTS = 'cardPayments';
export const paymentPath = (kind: Kind, id: string) => `${PAYMENTS}/${kind}_${id}`;
/** The id of the record that it is for. */
const recordOf = (payment: string) => payment.slice(payment.indexOf('_') + 1);
export const cardPayment = (own: Records, kind: Kind, id: string) => own.read<CardPayment>(paymentPath(kind, id));

/** The ids of all that somebody has paid by card. */
export const paidBy = (own: Records, uid: string): string[] => own.ids(PAYMENTS, { where: [['uid', '==', uid]] }).map(recordOf);

/** All that a charge has paid for, by the id of the record. */
export const paidWith = (own: Records, chargeId: string): Map<string, CardPayment> =>
  new Map(own.readList<CardPayment>(PAYMENTS, { where: [['chargeId', '==', chargeId]] }).map((payment) => [recordOf(payment.id), payment]));

/** Where a record stands by now: at the desk or in the archive, then the customer's own copy. */
export function copiesOf(own: Records, kind: Kind, id: string, uid: string): string[] {
  const { desk, archive, own: theirs } = SOLD[kind];
  const archived = own.ids(archive, { where: [['id', '==', id]] }).map((one) => `${archive}/${one}`);
  return [`${desk}/${id}`, ...archived, `${theirs(uid)}/${id}`].filter((path) => own.documents.get(path));
}

/** What all the copies of these say. An archive stores them under other ids than the customer's. */
export const storedOf = (own: Records, kind: Kind, ids: readonly string[], uid: string): Sold[] =>
  ids.flatMap((id) => copiesOf(own, kind, id, uid).map((path) => ({ ...(own.read(path) as Sold), id })));

export const createdAt = (own: Records, path: string): number => own.documents.get(path)?.created ?? 0;

/** Whether a customer had ordered before he made this record, paid or not, whatever he writes about himself. */
export function hadOrdered(own: Records, kind: Kind, { id }: Sold, uid: string): boolean {
  const [path] = copiesOf(own, kind, id, uid);
  const made = path ? createdAt(own, path) : Infinity;
  const noted = [ORDERS, ORDERS_ARCHIVE, PAYMENTS].flatMap((place) =>
    own.ids(place, { where: [['uid', '==', uid]] }).map((one) => `${place}/${one}`),
  );
  const others = noted.filter((other) => other !== path && !other.startsWith(paymentPath('booking', '')));
  return others.some((other) => createdAt(own, other) <= made);
}
