import type { Booking } from '../records/booking';
import { blankOrder, type CartItem } from '../records/order';
import { bookingInvoice, chargeInvoice, type InvoiceView, orderInvoice } from './invoice';

const GST = { taxName: 'GST', taxRate: 10 };
const line = (title: string, price: number, tax: number) => ({ product: { title }, quantity: 2, price, tax }) as unknown as CartItem;
const rows = ({ rows }: InvoiceView) => rows.map(({ label, amount, kind }) => `${label} ${kind === 'off' ? '-' : ''}${amount}`);

test('an order: fees and shipping carry tax only where the lines do', () => {
  const order = { ...blankOrder(new Date(0)), price: 67, inappFeesApplied: 2, shippingPrice: 10, tipIncluded: 0, discountApplied: 5 };
  const total = ['Discounted -5', 'InApp Fees 2', 'Shipping 10'];
  expect(rows(orderInvoice({ ...order, cart: [line('mat', 60, 6)] }, GST))).toEqual(['mat (2) 60', ...total, 'GST inc. 7.2', 'Total 67']);
  expect(rows(orderInvoice({ ...order, cart: [line('gift card', 60, 0)] }, GST))).toEqual(['gift card (2) 60', ...total, 'Total 67']);
});

test('tax is rounded once, at the end', () => {
  const order = { ...blankOrder(new Date(0)), price: 1.08, inappFeesApplied: 0.04, cart: [line('band', 1.04, 0.104)] };
  expect(rows(orderInvoice(order, GST))).toContain('GST inc. 0.11');
});

test('an order that was paid and partly refunded says so', () => {
  const order = { ...blankOrder(new Date(0)), price: 20, paid: true, paymentType: 'cash', refundedAmount: 4.5 };
  expect(rows(orderInvoice(order))).toEqual(['Total (Paid: cash) (Refunded: $4.5) 20']);
});

test('a booking is due at the price of its item until it is paid', () => {
  const booking = {
    bookableName: 'Reformer', bookable: { gst: 'inclusive' }, bookableItem: { price: 30 }, discountApplied: 10, paymentAmount: 33,
    inappFeesApplied: 3, tipIncluded: null, refundedAmount: 0, paid: false, paymentMethod: null,
  } as Booking; // prettier-ignore
  expect(rows(bookingInvoice(booking, GST))).toEqual(['Reformer 40', 'InApp Fees 3', 'Discounted -10', 'GST inc. 3', 'Total 30']);
  const paid = { ...booking, paid: true, paymentMethod: 'stripe' };
  expect(rows(bookingInvoice(paid, GST)).slice(-2)).toEqual(['GST inc. 3.3', 'Total (Paid: stripe) 33']);
});

test('a charge of a subscription shows nothing before its invoice has arrived', () => {
  const charge = { id: 'ch_1' } as Parameters<typeof chargeInvoice>[0];
  const person = { firstName: 'ann', lastName: 'lee', phone: null, email: null };
  expect(chargeInvoice(charge, null, person, 'inclusive', GST)).toMatchObject({ id: 'ch_1', time: null, total: 0, paid: false });
  const invoice = { date: 86400, amount_paid: 5500, lines: { data: [{ description: '', period: { start: 0, end: 60 } }] } };
  expect(rows(chargeInvoice(charge, invoice as never, person, 'inclusive', GST)).slice(1)).toEqual(['GST inc. 5.5', 'Total 55']);
});
