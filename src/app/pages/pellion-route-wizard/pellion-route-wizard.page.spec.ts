import { TestBed } from '@angular/core/testing';

import { CONTENT_CONTAINER } from '../../../records/content-container';
import { PRODUCT } from '../../../records/product';
import { Database } from '../../services/database/database.service';
import { showPage } from '../../testing';
import { PellionRouteWizardPageModule } from './pellion-route-wizard.module';
import { PellionRouteWizardPage } from './pellion-route-wizard.page';

const RECORDS = {
  [`${CONTENT_CONTAINER.path}/letter`]: { title: 'Letter 7', type: 'publication' },
  [`${CONTENT_CONTAINER.path}/start`]: { title: 'First steps', type: 'topic' },
  [`${PRODUCT.path}/mat`]: { title: 'yoga mat', requiredGroups: ['vip'], restrictedGroups: [] },
  [`${PRODUCT.path}/nameless`]: {},
};

async function select() {
  const { page, text } = await showPage(PellionRouteWizardPageModule, PellionRouteWizardPage, {}, RECORDS);
  const close = vi.spyOn(page.result, 'close').mockResolvedValue();
  return { page, text, close, row: (title: string) => page.rows.find(({ link }) => link.title === title)! };
}

test('what is ticked comes back in the order of the list, also from rows that are closed', async () => {
  const { page, text, close, row } = await select();
  row('Profile').fixed[0].selected = true;
  row('Products').base[0].selected = true;
  await page.toggleShowMore(row('Products'));
  expect(text()).toContain('All "Products"Yoga Mat "Product" "Product"');
  page.save();
  expect(close).toHaveBeenCalledWith('add', [
    { title: 'Products', route: '/products', icon: 'basket' },
    { title: 'yoga mat', route: '/products/mat', icon: 'basket', requiredGroups: ['vip'] },
    { title: null, route: '/products/nameless', icon: 'basket' },
    { title: 'Support', route: '/support', icon: 'chatbubbles' },
  ]);
  close.mock.lastCall![1]![0].title = 'Shop'; // in somebody's menu
  expect(row('Products').link.title).toBe('Products');
});

test('a topic and an issue have addresses of their own', async () => {
  const { page, row } = await select();
  const containers = row('Content Containers');
  await page.toggleShowMore(containers);
  expect(containers.morePages.map(({ link }) => link.route)).toEqual(['/content/publication/letter', '/content/start']);
});

test('records that arrive late leave the ticks of a later opening alone', async () => {
  const { page, row } = await select();
  const products = row('Products');
  let arrive = (_records: never[]) => {};
  vi.spyOn(TestBed.inject(Database), 'readList').mockReturnValueOnce(new Promise((done) => (arrive = done)));
  const late = page.toggleShowMore(products);
  await page.toggleShowMore(products);
  await page.toggleShowMore(products);
  products.morePages[0].selected = true;
  arrive([]);
  await late;
  expect(products.morePages.map(({ selected }) => selected)).toEqual([true, false]);
});
