/*
 * Turns the lines of a favourite back into cart products by matching their names against the
 * products and options given. A line without a matching product drops out, so the result can be
 * shorter than the order, and a favourite without an order gives an empty list.
 */
import type { Favourite } from '../records/favourite';
import type { CartProduct } from '../records/order';
import type { Product } from '../records/product';
import type { ProductOption } from '../records/product-option';
import { optionsOf } from './options';
import { orderedCopy } from './price';

const same = (one: string, other: string): boolean => one.trim().toLowerCase() === other.trim().toLowerCase();

/** The products that a favourite's lines name, each with the named options as far as it still offers them. */
export function favouriteProducts(favourite: Favourite, products: readonly Product[], library: readonly ProductOption[]): CartProduct[] {
  return (favourite.order ?? []).flatMap((line) => {
    // Where two products share a title, the first one wins.
    const product = products.find(({ title }) => same(title, line.name));
    if (!product) return [];
    // Filters the product's options, not the line's, so names that match nothing vanish silently.
    const chosen = optionsOf(product.options, library).filter(({ name }) => line.options?.some((option) => same(option.name, name)));
    return [
      orderedCopy(
        product,
        chosen.map((option) => ({ ...option, active: true })),
      ),
    ];
  });
}
