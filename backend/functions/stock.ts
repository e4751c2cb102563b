import { BOOKABLE } from '../../src/records/bookable';
import type { CartItem } from '../../src/records/order';
import { PRODUCT, type Product } from '../../src/records/product';
import type { Stored } from '../../src/records/stored';
import { checkedCart } from '../../src/rules/stock';
import { HttpError } from '../http';
import { id, text, type Answers, type Call } from './route';

/** What can be supplied and booked right now, by the records as they are stored. */
export const STOCK: Answers<'checkInventory' | 'checkBooking' | 'updateBookables'> = {
  checkInventory({ body }, { own }) {
    const cart = body['cart'];
    if (!Array.isArray(cart) || !cart.every(isLine)) throw new HttpError(400, '"cart" is no list of cart lines.');
    const ids = new Set(cart.map(({ product }) => product.id));
    const products = [...ids].flatMap((id) => (id && !id.includes('/') && own.read<Product>(`${PRODUCT.path}/${id}`)) || []);
    return checkedCart(cart, typeof body['activeLocation'] === 'string' ? body['activeLocation'] : null, products);
  },

  /** The calendar has tested the time against the bookings; here it is tested that the calendar itself is not out of date. */
  checkBooking({ body }, { own, clock }) {
    const bookable = id((body['bookable'] ?? {}) as Call['body'], 'id');
    const time = new Date(text(body, 'time'));
    if (!own.read(`${BOOKABLE.path}/${bookable}`)) return { allow: false, message: 'This can no longer be booked.' };
    if (!(time > clock.now())) return { allow: false, message: 'This time has passed. Please choose another.' };
    return { allow: true, message: null };
  },

  updateBookables(_, { own }) {
    const classes = own.readList<Stored & { recurranceConfigs?: object[] }>(BOOKABLE.path, {
      where: [['type', '==', 'recurring']],
    });
    if (classes.some(({ recurranceConfigs }) => recurranceConfigs?.length))
      throw new HttpError(501, 'This server cannot make classes from weekly rules.');
    return { updated: 0 };
  },
};

const isLine = (line: unknown): line is CartItem => {
  const { product, quantity } = (line ?? {}) as Partial<CartItem>;
  return (
    typeof quantity === 'number' &&
    typeof product?.id === 'string' &&
    Array.isArray(product.options) &&
    product.options.every((option) => option instanceof Object)
  );
};
