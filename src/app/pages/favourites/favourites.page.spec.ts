import { PRODUCT } from '../../../records/product';
import { PRODUCT_OPTION } from '../../../records/product-option';
import { showPage } from '../../testing';
import { FavouritesPage } from './favourites.page';
import { FavouritesPageModule } from './favourites.module';

const STORED = {
  'products/tea': { ...PRODUCT.blank(), title: 'green tea', basePrice: 4, options: ['large', 'iced'] },
  [`${PRODUCT_OPTION.path}/large`]: { ...PRODUCT_OPTION.blank(), name: 'large', price: 1.5 },
  [`${PRODUCT_OPTION.path}/iced`]: { ...PRODUCT_OPTION.blank(), name: 'iced' },
  'users/anna/favourites/a': {
    name: 'Morning',
    order: [
      { name: 'Green Tea', photo: null, options: [{ name: 'large' }] },
      { name: 'gone', photo: null, options: [] },
    ],
  },
  'users/anna/favourites/b': { name: 'Old', order: [{ name: 'gone', photo: null, options: [] }] },
};

test('what the store still has of a favourite goes into the cart with its options', async () => {
  const { page, database, said } = await showPage(FavouritesPageModule, FavouritesPage, {}, STORED, {
    answers: { Favourites: 'Add To Order' },
  });
  const [morning, old] = page.favourites!;
  await page.addFavourite(morning);
  await page.addFavourite(morning);
  const [line, ...others] = database.readList('users/anna/cart');
  expect(line).toMatchObject({ quantity: 2, price: 11, product: { title: 'green tea', options: [{ name: 'large' }] } });
  expect(others).toEqual([]);

  await page.addFavourite(old);
  expect(said.at(-1)).toBe('None of these products could be found.');
});

test('a deleted favourite leaves the list', async () => {
  const { page, text, said } = await showPage(FavouritesPageModule, FavouritesPage, {}, STORED, {
    answers: { Favourites: 'Delete Favourite' },
  });
  for (const favourite of page.favourites!) await page.addFavourite(favourite);
  expect(said.at(-1)).toBe('Favourite deleted');
  expect(text()).toContain('Get Started With Favourites');
});
