import type { CartItem } from '../../src/records/order';
import { PRODUCT, type Product } from '../../src/records/product';
import { checkedCart } from '../../src/rules/stock';
import { HttpError } from '../http';
import type { Answers } from './route';

/** What can be supplied right now, by the records as they are stored. */
export const stockCalls: Answers<'checkInventory'> = {
  checkInventory({ body }, { own }) {
    const cart = body['cart'];
    if (!Array.isArray(cart) || !cart.every(isLine)) throw new HttpError(400, '"cart" is no list of cart lines.');
    const ids = new Set(cart.map(({ product }) => product.id));
    const products = [...ids].flatMap((id) => (id && !id.includes('/') && own.read<Product>(`${PRODUCT.path}/${id}`)) || []);
    return checkedCart(cart, typeof body['activeLocation'] === 'string' ? body['activeLocation'] : null, products);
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
