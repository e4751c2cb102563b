import { completed } from '../records/kind';
import type { CartProduct } from '../records/order';
import { PRODUCT, type Product } from '../records/product';
import type { ProductOption } from '../records/product-option';
import { cents, exact, round, sum } from './money';

/** One unit with its chosen options. */
const unitPrice = (product: Pick<Product, 'basePrice'>, chosen: readonly Pick<ProductOption, 'price'>[]): number =>
  sum([product.basePrice, ...chosen.map((option) => option.price)]);

export const priceOf = (product: Pick<Product, 'basePrice'>, chosen: readonly Pick<ProductOption, 'price'>[], quantity: number): number =>
  round(exact(unitPrice(product, chosen) * quantity));

/** The markdown in whole per cent, rounded up. Counted in cents, since 9.1 against 10 would else give 10. */
export function percentageOff(product: Pick<Product, 'basePrice' | 'preMarkdownPrice'>): number {
  const before = cents(product.preMarkdownPrice ?? 0);
  return before === 0 ? 0 : Math.ceil((100 * (before - cents(product.basePrice))) / before);
}

/** The product as a cart holds it: complete, and out of reach of later changes in the catalogue. */
export const orderedCopy = (product: Product, chosen: ProductOption[]): CartProduct =>
  structuredClone({ ...completed(PRODUCT.blank(), product), options: chosen, price: unitPrice(product, chosen) });
