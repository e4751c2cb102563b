import type { ArchivedBooking } from '../records/booking';
import { type ArchivedOrder, blankOrder } from '../records/order';
import { csv } from './csv';
import { bookingSale, orderSale, SALES_HEADER, salesCells, salesRows } from './sales';

const time = new Date('2026-05-01T10:00:00Z');
const order = (price: number, paymentType: string | null, refundedAmount = 0): ArchivedOrder => ({
  ...blankOrder(time),
  id: 'o1',
  location: 'north',
  email: 'ann@example.com',
  price,
  paymentType,
  refundedAmount,
  paid: paymentType !== null,
});
const methods = ['cash', 'bank transfer'];

describe('the report of sales', () => {
  it('sums by payment method', () => {
    const orders = [order(0.1, 'cash'), order(0.1, 'cash'), order(0.1, 'cash'), order(50, 'stripe', 20), order(7, 'iap'), order(5, null)];
    const rows = salesRows(orders.map(orderSale), methods);
    expect(rows.map(({ name, number, gross, net, gst }) => [name, number, gross, net, gst])).toEqual([
      ['total', 6, 62.3, 42.3, 0],
      ['stripe', 1, 50, 30, 0],
      ['cash', 3, 0.3, 0.3, 0],
      ['bank transfer', 0, 0, 0, 0],
      ['unpaid', 1, 5, 5, 0],
    ]);
    expect(rows[1].sales).toMatchObject([{ price: 50, refunded: 20 }]);
  });

  it('counts a tenth of what was kept as tax, where there is any', () => {
    const [total] = salesRows(
      [true, false].map((taxed) => ({ ...orderSale(order(50, 'cash', 20)), taxed })),
      methods,
    );
    expect(total.gst).toBe(3);
  });

  it('survives a booking full of nonsense', () => {
    const nonsense = { firstName: 5, bookable: null, bookableItem: 7, paymentAmount: 'much', refundedAmount: {}, paymentMethod: 'cash' };
    const sane = { bookable: { name: 'Yoga', gst: 'inclusive' }, bookableItem: { name: 'Evening', price: 26 }, paymentMethod: 'cash' };
    const bookings = [nonsense, { ...sane, firstName: 'Bo', paymentAmount: 26, refundedAmount: 6 }] as unknown as ArchivedBooking[];
    const [{ gross, net, gst, sales }] = salesRows(bookings.map(bookingSale), methods);
    expect([gross, net, gst, sales[1].title]).toEqual([26, 20, 2, 'bo - yoga evening']);
  });

  it('is exported with the tax of the location, found or not', () => {
    const sale = orderSale(order(33.5, null));
    const file = csv(SALES_HEADER, [salesCells(sale, { taxName: 'GST', taxRate: 10 }), salesCells(sale, undefined)]);
    expect(file.split('\r\n')).toEqual([
      'id,price,paid,payment_method,refunded_amount,sent_at,paid_at,location_id,email,tax_name,tax_rate,tax_included',
      'o1,33.5,false,,0,2026-05-01T10:00:00.000Z,,north,ann@example.com,GST,10,3.35',
      'o1,33.5,false,,0,2026-05-01T10:00:00.000Z,,north,ann@example.com,,,',
    ]);
  });
});

describe('a CSV cell', () => {
  it.each([
    ['=1+1', "'=1+1"],
    ['  =HYPERLINK("x")', `"'  =HYPERLINK(""x"")"`],
    ['@sum', "'@sum"],
    ['+61 400', "'+61 400"],
    ['-1+1', "'-1+1"],
    ['\uff1d1', "'\uff1d1"],
    [-5.5, '-5.5'],
    ['-5.5', '-5.5'],
    ['a@b.c', 'a@b.c'],
    ['say "hi", twice', '"say ""hi"", twice"'],
    ['two\nlines', '"two\nlines"'],
    [null, ''],
    [true, 'true'],
    [['=1+1'] as never, "'=1+1"],
  ])('%j is written as %j', (value, text) => expect(csv([], [[value]])).toBe(`\r\n${text}`));
});
