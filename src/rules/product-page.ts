import type { MarkdownItem } from '../records/markdown-item';
import type { Product } from '../records/product';

/** What the purchase button says. A text of the business's own may name the quantity once. */
export function purchaseLabel({ addToOrderCta }: Pick<Product, 'addToOrderCta'>, quantity: number): string {
  const several = quantity > 1;
  if (addToOrderCta) return addToOrderCta.replace('#quantity', several ? String(quantity) : '');
  return several ? `Add (${quantity}) To Order` : 'Add To Order';
}

/** Slides of rich text by their place: above the product, in place of its pictures and description, or below it. */
export function productSlides({ detailMarkdown }: Pick<Product, 'detailMarkdown'>, place: 'above' | 'below'): MarkdownItem[] {
  return detailMarkdown.filter(({ title }) => (place === 'below' ? title === 'post' : title !== 'post' && title !== 'prohibit'));
}
