import type { ArchivedBooking } from '../records/booking';
import type { LocationRecord } from '../records/location';
import type { ArchivedOrder } from '../records/order';
import type { Cell } from './csv';
import { percentOf, round, sum } from './money';
import { personName } from './person';
import { storedNumber } from './typed-number';

/** What the reports know of a sale, be it an order or a booking. */
export interface Sale {
  id: string | null;
  /** How a list names it. */
  title: string;
  photo: string | null;
  /** What was paid; of an order also what is due. */
  price: number;
  /** What an unpaid booking costs. */
  due?: number;
  paid: boolean;
  /** "stripe" for a card, a method of the store, or null while it is unpaid. */
  method: string | null;
  refunded: number;
  sentAt: Date | null;
  paidAt: Date | null;
  location: string | null;
  email: string | null;
  /** The report counts a tenth of it as tax. */
  taxed: boolean;
}

/** The report of orders counts no tax. */
export const orderSale = (order: ArchivedOrder): Sale => ({
  id: order.id,
  title: personName(order),
  photo: order.photo,
  price: storedNumber(order.price),
  paid: order.paid,
  method: order.paymentType,
  refunded: storedNumber(order.refundedAmount),
  sentAt: order.time,
  paidAt: order.paidAt,
  location: order.location,
  email: order.email,
  taxed: false,
});

/** A booking counts with what was paid: nothing while it is unpaid. */
export const bookingSale = (booking: ArchivedBooking): Sale => ({
  id: booking.id,
  title: `${personName(booking)} - ${booking.bookable?.name} ${booking.bookableItem?.name}`.toLowerCase(), // a customer's own device has written it
  photo: booking.photo,
  price: storedNumber(booking.paymentAmount),
  due: storedNumber(booking.bookableItem?.price),
  paid: booking.paid,
  method: booking.paymentMethod,
  refunded: storedNumber(booking.refundedAmount),
  sentAt: booking.sentAt,
  paidAt: booking.paidAt,
  location: booking.location,
  email: booking.email,
  taxed: booking.bookable?.gst === 'inclusive',
});

export interface SalesRow {
  name: string;
  number: number;
  gross: number;
  net: number;
  gst: number;
  sales: Sale[];
}

/** Sums by payment method. A method that the settings no longer name counts in the total only. */
export function salesRows(all: readonly Sale[], instorePaymentMethods: readonly string[]): SalesRow[] {
  const net = ({ price, refunded }: Sale) => price - refunded;
  const row = (name: string, sales: Sale[]): SalesRow => ({
    name,
    number: sales.length,
    gross: round(sum(sales.map(({ price }) => price))),
    net: round(sum(sales.map(net))),
    gst: round(percentOf(sum(sales.filter(({ taxed }) => taxed).map(net)), 10)),
    sales,
  });
  const by = (method: string | null) => all.filter((sale) => (sale.method ?? null) === method);
  return [row('total', [...all]), ...['stripe', ...instorePaymentMethods].map((name) => row(name, by(name))), row('unpaid', by(null))];
}

export const SALES_HEADER = [
  'id',
  'price',
  'paid',
  'payment_method',
  'refunded_amount',
  'sent_at',
  'paid_at',
  'location_id',
  'email',
  'tax_name',
  'tax_rate',
  'tax_included',
] as const;

/** One line of the export. The tax is the location's share of the whole price; a location that is gone leaves its cells empty. */
export const salesCells = (sale: Sale, location: Pick<LocationRecord, 'taxName' | 'taxRate'> | null | undefined): Cell[] => [
  sale.id,
  sale.price,
  sale.paid,
  sale.method,
  sale.refunded,
  sale.sentAt,
  sale.paidAt,
  sale.location,
  sale.email,
  location?.taxName,
  location?.taxRate,
  location && percentOf(sale.price, location.taxRate),
];
