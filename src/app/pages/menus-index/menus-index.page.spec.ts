import { PRODUCT_COLLECTION } from '../../../records/product-collection';
import { showPage } from '../../testing';
import { MenusIndexPageModule } from './menus-index.module';
import { MenusIndexPage } from './menus-index.page';

test('customers see records in the order that staff gave them; equal ones by their id, new ones last', async () => {
  const collections = { a: {}, b: { index: 1 }, c: { index: 1 }, d: { index: 0 } };
  const stored = Object.fromEntries(
    Object.entries(collections).map(([id, more]) => [`${PRODUCT_COLLECTION.path}/${id}`, { name: id, ...more }]),
  );
  const { page } = await showPage(MenusIndexPageModule, MenusIndexPage, {}, stored);
  expect(page.collections.records?.map(({ id }) => id)).toEqual(['d', 'b', 'c', 'a']);
});
