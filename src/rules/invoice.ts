import type { Booking } from '../records/booking';
import type { LocationRecord } from '../records/location';
import type { Order } from '../records/order';
import type { ChargeRecord, Invoice } from '../records/payment';
import { percentOf, round, sum } from './money';
import { show } from './time';
import { storedNumber } from './typed-number';

interface InvoiceRow {
  label: string;
  amount: number;
  /** Something bought, with its stored name; taken off; contained in the total. */
  kind?: 'line' | 'off' | 'tax';
}

/** An invoice as it is shown, whatever was sold. */
export interface InvoiceView {
  id: string | null;
  person: Person;
  timeLabel: 'Booking Time' | 'Invoice Time';
  time: Date | null;
  status: string | null;
  rows: InvoiceRow[];
  total: number;
  paid: boolean;
  note: string | null;
}

interface Person {
  firstName: string | null;
  lastName: string | null;
  phone: string | null;
  email: string | null;
}

type Tax = Pick<LocationRecord, 'taxName' | 'taxRate'>;

/** A location that is gone leaves no rate to count with. */
const NO_TAX: Tax = { taxName: 'VAT', taxRate: 0 };

const personOf = ({ firstName, lastName, phone, email }: Person): Person => ({ firstName, lastName, phone, email });

const when = (label: string, amount: number | null | undefined, kind?: InvoiceRow['kind']): InvoiceRow[] =>
  amount && amount > 0 ? [{ label, amount, kind }] : [];

const taxRow = ({ taxName }: Tax, amount: number): InvoiceRow[] => when(`${taxName} inc.`, amount, 'tax');

function totalRow(amount: number, paid: boolean, method: string | null, refunded: number): InvoiceRow {
  const notes = [paid && `(Paid: ${method})`, refunded && `(Refunded: $${refunded})`].filter(Boolean);
  return { label: ['Total', ...notes].join(' '), amount };
}

/** Fees and shipping carry tax only where the lines do. Shares are added up as they are: rounded one by one they may come to a cent more. */
export function orderInvoice(order: Order, location: Tax = NO_TAX): InvoiceView {
  const fees = round(storedNumber(order.inappFeesApplied));
  const lines = sum(order.cart.map(({ tax }) => tax));
  const extras = [fees, order.shippingPrice].filter((amount) => amount > 0).map((amount) => percentOf(amount, location.taxRate));
  const tax = round(lines > 0 ? sum([lines, ...extras]) : lines);
  return {
    id: order.id,
    person: personOf(order),
    timeLabel: 'Invoice Time',
    time: order.time,
    status: order.status,
    rows: [
      ...order.cart.map(({ product, quantity, price }) => ({
        label: `${product.title} (${quantity})`,
        amount: price,
        kind: 'line' as const,
      })),
      ...when('Tip', round(storedNumber(order.tipIncluded))),
      ...when('Discounted', order.discountApplied, 'off'),
      ...when('InApp Fees', fees),
      ...when('Shipping', order.shippingPrice),
      ...taxRow(location, tax),
      totalRow(order.price, order.paid, order.paymentType, order.refundedAmount),
    ],
    total: order.price,
    paid: order.paid,
    note: null,
  };
}

/** An unpaid booking is due at its item's price, whatever was noted as paid. */
export function bookingInvoice(booking: Booking, location: Tax = NO_TAX): InvoiceView {
  const { price } = booking.bookableItem;
  const total = booking.paid ? (booking.paymentAmount ?? 0) : price;
  const tax = booking.bookable.gst === 'inclusive' ? round(percentOf(total, location.taxRate)) : 0;
  return {
    id: booking.id,
    person: personOf(booking),
    timeLabel: 'Booking Time',
    time: booking.startTime,
    status: booking.status,
    rows: [
      { label: booking.bookableName ?? '', amount: sum([price, booking.discountApplied]) },
      ...when('InApp Fees', booking.inappFeesApplied),
      ...when('Tip', round(storedNumber(booking.tipIncluded))),
      ...when('Discounted', booking.discountApplied, 'off'),
      ...taxRow(location, tax),
      totalRow(total, booking.paid, booking.paymentMethod, booking.refundedAmount),
    ],
    total,
    paid: booking.paid,
    note: booking.note,
  };
}

/** One bill of a subscription. The provider's invoice arrives later; until then there is nothing to show. */
export function chargeInvoice(
  charge: ChargeRecord,
  invoice: Invoice | null,
  person: Person,
  gst: string | null,
  location: Tax = NO_TAX,
): InvoiceView {
  const total = round((invoice?.amount_paid ?? 0) / 100);
  const time = (seconds: number) => new Date(seconds * 1000);
  const period = invoice?.lines.data[0]?.period;
  return {
    id: charge.id,
    person: personOf(person),
    timeLabel: 'Invoice Time',
    time: invoice && time(invoice.date),
    status: null,
    rows: [
      { label: period ? `${show(time(period.start), 'dateTime')} - ${show(time(period.end), 'dateTime')}` : '', amount: total },
      ...taxRow(location, gst === 'inclusive' ? round(percentOf(total, location.taxRate)) : 0),
      { label: 'Total', amount: total },
    ],
    total,
    paid: invoice !== null,
    note: null,
  };
}
