import { newMarkdownItem } from '../records/markdown-item';
import { productSlides, purchaseLabel } from './product-page';

it.each([
  [null, 1, 'Add To Order'],
  [null, 3, 'Add (3) To Order'],
  ['Take #quantity home, #quantity', 2, 'Take 2 home, #quantity'],
  ['Take #quantity home', 1, 'Take  home'],
])('the button with the text %s for %s says "%s"', (addToOrderCta, quantity, label) => {
  expect(purchaseLabel({ addToOrderCta }, quantity)).toBe(label);
});

it('places slides by their titles', () => {
  const detailMarkdown = ['fit', 'post', 'prohibit', null].map((title) => newMarkdownItem({ title }));
  const titles = (place: 'above' | 'below') => productSlides({ detailMarkdown }, place).map(({ title }) => title);
  expect([titles('above'), titles('below')]).toEqual([['fit', null], ['post']]);
});
