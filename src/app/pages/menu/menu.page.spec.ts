import { PRODUCT, type Product } from '../../../records/product';
import { PRODUCT_COLLECTION, type ProductCollection } from '../../../records/product-collection';
import { showPage } from '../../testing';
import { MenuPageModule } from './menu.module';
import { MenuPage } from './menu.page';

const product = (id: string, index: number, more: Partial<Product>) => ({
  [`${PRODUCT.path}/${id}`]: { id, index, title: id, collection: 'yoga', price: 12, basePrice: 12, ...more },
});
const show = (params: Record<string, string>, collection: Partial<ProductCollection> = {}) =>
  showPage(MenuPageModule, MenuPage, params, {
    [`${PRODUCT_COLLECTION.path}/yoga`]: { name: 'Yoga', ...collection },
    ...product('block', 2, {}),
    ...product('strap', 1, { preMarkdownPrice: 15 }),
    ...product('cushion', 3, { preMarkdownPrice: 15, showMarkdownAsPercentage: true }),
    ...product('secret', 4, { requiredGroups: ['members'] }),
    ...product('ball', 5, { collection: 'strength' }),
  });
const lines = (element: HTMLElement) =>
  [...element.querySelectorAll('.header, .price, .subheader')].map((line) => (line.textContent ?? '').replace(/\s+/g, ' ').trim());

test.each<[string, Record<string, string>, Partial<ProductCollection>, string[]]>([
  ['one collection', { id: 'yoga' }, {}, ['Strap', '$12 : $15', 'Block', '$12', 'Cushion', 'approx. 20% off $15']],
  ['the whole store', {}, {}, ['Strap', '$12 : $15', 'Block', '$12', 'Cushion', 'approx. 20% off $15', 'Ball', '$12']],
  [
    'a restricted collection',
    { id: 'yoga' },
    { requiredGroups: ['members'], restrictedMessage: 'For members.' },
    ['Restricted', 'For members.'],
  ],
  ['an empty collection', { id: 'sale' }, {}, ['None']],
])('shows %s to a customer', async (_, params, collection, shown) => {
  const { element } = await show(params, collection);
  expect(lines(element)).toEqual(shown);
});
