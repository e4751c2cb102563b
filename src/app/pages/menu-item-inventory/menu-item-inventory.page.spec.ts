import { blankTracker, inventoryPath, type InventoryTracker } from '../../../records/inventory';
import { PRODUCT, type Product } from '../../../records/product';
import { loseAnswers, settled, showPage } from '../../testing';
import { MenuItemInventoryPageModule } from './menu-item-inventory.module';
import { MenuItemInventoryPage } from './menu-item-inventory.page';

const mats: InventoryTracker = { ...blankTracker('mats', 'melbourne'), name: 'mats', number: 2 };
const stored: Product = { ...PRODUCT.blank(), title: 'yoga mat', inventoryTrackers: [mats, blankTracker('bags', 'melbourne')] };

async function open(answers = {}) {
  const scene = await showPage(
    MenuItemInventoryPageModule,
    MenuItemInventoryPage,
    { id: 'mat' },
    { 'products/mat': stored },
    { roles: ['staff'], answers },
  );
  const counts = async () =>
    ((await scene.database.read<Product>('products/mat'))?.inventoryTrackers ?? []).map(({ id, number }) => [id, number]);
  const count = (number: number) => {
    scene.page.addLog(mats);
    scene.page.newInventoryLog.number = number;
    return scene.page.add();
  };
  return { ...scene, counts, count, log: () => scene.database.readList(inventoryPath('mat')) };
}

test('an entry adds to the stored count, whatever the page still shows, and is logged', async () => {
  const { page, database, count, counts, log, text } = await open();
  await database.update('products/mat', { inventoryTrackers: [{ ...mats, number: 10 }], title: 'thick mat' });
  page.product = structuredClone(stored); // as if the news were still on its way
  await count(-3);
  expect(await counts()).toEqual([['mats', 7]]);
  expect(await database.read('products/mat')).toMatchObject({ title: 'thick mat' });
  expect(await log()).toMatchObject([{ type: 'stock', number: -3, trackerIds: ['mats'], uid: 'anna' }]);

  page.viewLogs(mats);
  await settled();
  expect(text()).toContain('stock : -3');
  page.modeBack();
  page.viewLogs(stored.inventoryTrackers[1]);
  expect(text()).toContain('None');
});

test.each([
  ['its tracker', { inventoryTrackers: [] }],
  ['its product', null],
])('nothing is written for an entry when %s has been deleted', async (_what, left) => {
  const { page, database, count, log, said } = await open();
  page.addLog(mats);
  await (left ? database.update('products/mat', left) : database.remove('products/mat'));
  await count(5);
  expect([page.mode, (await log()).length, await database.read('products/mat')]).toEqual([
    'add',
    0,
    left ? expect.objectContaining(left) : null,
  ]);
  expect(said).toEqual(['Error: Somebody has deleted this tracker.']);
});

test('what has got through is not done again when only the answer was lost', async () => {
  const { page, count, counts, log, world } = await open();
  loseAnswers();
  await count(5);
  world.answers['MenuItemCrudInventoryTrackerPage'] = { role: 'add', data: blankTracker('blocks', 'melbourne') };
  await page.trackers.add();
  const expected = [['mats', 7], ['bags', 0], ['blocks', 0]]; // prettier-ignore
  expect([await counts(), (await log()).length]).toEqual([expected, 1]);
});

test('a tracker is edited and deleted by its id, and keeps the count that was stored meanwhile', async () => {
  const { page, database, counts, world } = await open();
  const answer = (role: string, data: InventoryTracker) => (world.answers['MenuItemCrudInventoryTrackerPage'] = { role, data });
  await database.update('products/mat', { inventoryTrackers: [{ ...mats, number: 6 }, blankTracker('bags', 'melbourne')] });
  answer('edit', { ...mats, name: 'thin mats' });
  await page.trackers.edit(0);
  expect((await database.read<Product>('products/mat'))?.inventoryTrackers[0]).toMatchObject({ name: 'thin mats', number: 6 });
  answer('add', blankTracker('blocks', 'melbourne'));
  await page.trackers.add();
  answer('delete', mats);
  await page.trackers.edit(0);
  expect(await counts()).toEqual([
    ['bags', 0],
    ['blocks', 0],
  ]);
});
