import type { OrderStatus } from '../records/checkout-settings';
import type { Order } from '../records/order';
import { escaped } from './markup';
import { show } from './time';

const HEADER = '<h3>Order</h3><p>#firstName# #lastName#</p><p>#time#</p><p>$#price# : paid: #paid#</p>';
const PRODUCT = '<p>------</p> <h4>#number# - #product#</h4><p>quantity: #quantity#</p>';
const OPTION = '<p>number: (#number#)</p><p>name: #name#</p>';

type Templates = Pick<OrderStatus, 'printTemplateHeaderHtml' | 'printTemplateProductHtml' | 'printTemplateOptionHtml'>;

/** The document that the kitchen or the store room gets: the status's own templates, else the usual ones. */
export function orderDocument(order: Order, status?: Templates): string {
  const { firstName, lastName, price, paid } = order;
  const header = fill(status?.printTemplateHeaderHtml || HEADER, { firstName, lastName, time: show(order.time, 'invoice'), price, paid });
  const lines = order.cart.map(({ product, quantity }, line) => {
    const options = product.options.filter(({ active }) => active);
    return [
      fill(status?.printTemplateProductHtml || PRODUCT, { quantity, product: product.title, number: line + 1 }),
      ...options.map(({ name }, place) => fill(status?.printTemplateOptionHtml || OPTION, { number: place + 1, name })),
    ];
  });
  return [header, ...lines.flat()].join('');
}

/** Each placeholder is filled once, and in one go: a value may look like another placeholder, or like markup. */
function fill(template: string, values: Record<string, unknown>): string {
  const left = new Map(Object.entries(values));
  return template.replace(new RegExp(`#(${[...left.keys()].join('|')})#`, 'g'), (place, name: string) => {
    const value = left.get(name);
    return left.delete(name) ? escaped(String(value ?? '')) : place;
  });
}
