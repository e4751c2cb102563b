import { blankStatus } from '../records/checkout-settings';
import { blankOrder, type CartItem } from '../records/order';
import { orderDocument } from './order-print';

const line = (title: string, quantity: number, ...options: [name: string, active: boolean][]) =>
  ({ quantity, product: { title, options: options.map(([name, active]) => ({ name, active })) } }) as unknown as CartItem;

const order = {
  ...blankOrder(new Date(2026, 11, 19, 15, 5, 9)),
  firstName: 'ann & co',
  lastName: '<img src=x onerror=alert(1)>',
  price: 14.5,
  cart: [line('mat', 2, ['green', true], ['blue', false], ['long', true]), line('bottle', 1)],
};

test('prints header, lines and chosen options, and shows what customers typed as text', () => {
  expect(orderDocument(order, blankStatus())).toBe(
    '<h3>Order</h3><p>ann &amp; co &lt;img src=x onerror=alert(1)&gt;</p><p>19th December 2026, 3:05:09 pm</p><p>$14.5 : paid: false</p>' +
      '<p>------</p> <h4>1 - mat</h4><p>quantity: 2</p>' +
      '<p>number: (1)</p><p>name: green</p><p>number: (2)</p><p>name: long</p>' +
      '<p>------</p> <h4>2 - bottle</h4><p>quantity: 1</p>',
  );
});

test("fills each placeholder of the status's own templates once, and none that a name brings along", () => {
  const status = {
    ...blankStatus(),
    printTemplateHeaderHtml: '#firstName# #price# #price#',
    printTemplateProductHtml: '#product#',
    printTemplateOptionHtml: '-',
  };
  expect(orderDocument({ ...order, firstName: '#price#' }, status)).toBe('#price# 14.5 #price#mat--bottle');
});
