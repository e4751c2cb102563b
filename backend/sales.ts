import { BOOKABLE, type Bookable, itemsOf, readBookable } from '../src/records/bookable';
import type { Booking } from '../src/records/booking';
import type { Order } from '../src/records/order';
import type { ChargeRecord } from '../src/records/payment';
import { type BookingClaim, claimFor, stampsOf } from '../src/rules/booking-price';
import { DAY } from '../src/rules/duration';
import { chargesSince, copiesOf, type Kind, markPaid, noteCardPayment, paidWith, promisedTerms, SOLD, type Sold } from './card-payments';
import type { Context, Records } from './context';
import { showBookingTime } from './jobs/bookings';
import { followBookings, followOrder, heldUnits, rewardPrograms } from './purchase-results';

/** What a card is about to be charged for. It is written down first: the server may end before it has noted the charge. */
export interface OpenSale {
  kind: Kind;
  uid: string;
  /** The id under which the card provider knows it. */
  paidFor: string;
  /** In cents. */
  amount: number;
  /** Of all that is paid together. */
  ids: string[];
  /** What is not stored yet. It is sold as it was judged, whatever its customer stores under the same id while he pays. */
  records: Sold[];
  /** Lines of the cart that go with the order. */
  lines: string[];
  inappFeesApplied: number;
  tip: number;
}

const OPEN_SALES = 'openSales';
export const openSalePath = ({ kind, paidFor }: OpenSale): string => `${OPEN_SALES}/${kind}_${paidFor}`;

/** The stamps with which a customer pays for a part of his bookings, if he still has them. */
export function claimOf(own: Records, uid: string, bookings: readonly Booking[]): BookingClaim | null {
  const stored = own.read<Bookable>(`${BOOKABLE.path}/${bookings[0].bookableId}`);
  if (!stored || !bookings[0].rewardProgramActive) return null;
  const bookable = readBookable(stored);
  const items = itemsOf(bookable).filter(({ id }) => bookings.some(({ bookableItemId }) => bookableItemId === id));
  return claimFor(bookable, items, stampsOf(rewardPrograms(own), heldUnits(own, uid)));
}

/** Notes a charge on all that it has paid for. What was not stored yet is stored with its payment and all that follows from it. */
export async function noteSale({ own, clock }: Context, sale: OpenSale, charge: ChargeRecord): Promise<void> {
  const { kind, uid, ids, inappFeesApplied, tip } = sale;
  const now = clock.now();
  const payment = { charge, price: charge.amount / 100, inappFeesApplied, tip };
  const marks = new Map(ids.map((id, place) => [id, SOLD[kind].paid(payment, now, ids.length, place)]));
  const fresh = sale.records;
  const [stored] = copiesOf(own, kind, ids[0], uid);
  const terms = promisedTerms(own, fresh.find(({ id }) => id === ids[0]) ?? (stored ? own.read<Sold>(stored) : null));
  await own.batch((batch) => {
    for (const [id, facts] of marks) noteCardPayment(batch, kind, id, { uid, chargeId: charge.id, marks: facts, terms });
    for (const record of fresh)
      for (const place of [SOLD[kind].desk, SOLD[kind].own(uid)])
        batch.replace(`${place}/${record.id}`, { ...record, ...marks.get(record.id) });
    if (fresh.length && kind === 'product') followOrder(own, batch, fresh[0] as Order, uid, now);
    if (fresh.length && kind === 'booking') followBookings(own, batch, fresh as Booking[], claimOf(own, uid, fresh as Booking[]), uid, now);
    for (const line of sale.lines) batch.remove(line);
    batch.remove(openSalePath(sale));
  });
  for (const id of ids) await markPaid(own, kind, id);
  if (kind === 'booking') for (const id of ids) await showBookingTime(own, id); // whoever pays next counts the places
}

/** Makes up for what a server has left undone that ended between a charge and its records. */
export async function noteForgottenCharges(context: Context): Promise<void> {
  const { own, clock, payments } = context;
  const open = own.readList<OpenSale>(OPEN_SALES);
  if (!open.length) return;
  // However long the server was down: each was written down just before its charge.
  const begun = new Map(open.map((sale) => [sale, own.documents.get(openSalePath(sale))!.updated / 1000]));
  for (const charge of await chargesSince(payments, Math.floor(Math.min(...begun.values()) / 1000))) {
    const { type, paidFor } = charge.metadata;
    const sale = open.find((one) => one.kind === type && one.paidFor === paidFor && one.amount === charge.amount);
    if (sale)
      await noteForgotten(context, sale, charge).catch((error: unknown) => {
        console.error(`The charge ${charge.id} could not be noted:`, error);
        begun.delete(sale);
      });
  }
  // What was not charged within a day never is, and later starts need not look so far back for it.
  for (const [sale, time] of begun) if (time < +clock.now() - DAY) await own.remove(openSalePath(sale));
}

async function noteForgotten(context: Context, sale: OpenSale, charge: ChargeRecord): Promise<void> {
  const { own } = context;
  const { kind, uid, paidFor } = sale;
  if (!charge.paid || charge.amount_refunded || paidWith(own, charge.id).size) return;
  // At the desk since: people have to settle it.
  if (!copiesOf(own, kind, paidFor, uid).some((path) => own.read<Sold>(path)?.paid)) await noteSale(context, sale, charge);
}
