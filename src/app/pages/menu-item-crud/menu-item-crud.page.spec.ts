import { By } from '@angular/platform-browser';

import { blankTracker } from '../../../records/inventory';
import { PRODUCT, type Product } from '../../../records/product';
import { PRODUCT_COLLECTION } from '../../../records/product-collection';
import { REWARD_PROGRAM, type RewardProgram } from '../../../records/reward-program';
import { USER_GROUP } from '../../../records/user-group';
import { QuickRewardsComponent } from '../../components/quick-rewards/quick-rewards.component';
import { settled, showPage } from '../../testing';
import { MenuItemCrudPageModule } from './menu-item-crud.module';
import { MenuItemCrudPage } from './menu-item-crud.page';

const stored: Product = { ...PRODUCT.blank(), title: 'long black', basePrice: 4, price: 4, options: ['oat', 'soy'], index: 2 };

const open = (pid: string, answers = {}) =>
  showPage(MenuItemCrudPageModule, MenuItemCrudPage, { pid }, { 'products/black': stored }, { roles: ['staff'], answers });

test('a new product takes its new collection and the new group of its buyers with it', async () => {
  const { page, database, world, said, went } = await open('add');
  expect(page.editor.allowed).toBe(false);
  Object.assign(page.editor.record, { title: ' Flat White ', basePrice: 4.5, addToGroup: ['regulars'] });
  page.collections.newName = 'Hot Drinks';
  page.buyers.newName = 'Coffee Club';
  await page.editor.add();

  const [collection] = await database.readList(PRODUCT_COLLECTION.path);
  const [group] = await database.readList(USER_GROUP.path);
  const [product] = await database.readList(PRODUCT.path, { where: [['title', '==', 'flat white']] });
  expect(collection).toMatchObject({ name: 'Hot Drinks', index: 100 });
  expect(group).toMatchObject({
    name: 'Coffee Club',
    description: 'Group to manage users who purchase a particular product or products. ( Flat White )',
  });
  expect(product).toMatchObject({ price: 4.5, collection: collection.id, addToGroup: [group.id], inventoryTrackers: [] });
  expect([said, went]).toEqual([['Add product?'], ['/products/manager']]);
  expect(world.opened.map(({ page: modal, inputs }) => [modal, inputs['groupId']])).toEqual([
    ['StaffControlsAutoAddMenuPage', undefined],
    ['StaffControlsUserGroupConfigurePage', group.id],
  ]);
});

test('a save leaves the stock and the position that others have stored meanwhile', async () => {
  const { page, database } = await open('black');
  Object.assign(page.editor.record, { title: 'Long Black', basePrice: 5 });
  await database.update('products/black', { index: 0, inventoryTrackers: [blankTracker('cups', 'melbourne')] });
  await settled();
  await page.editor.save();
  expect(await database.read('products/black')).toMatchObject({
    title: 'long black',
    price: 5,
    index: 0,
    inventoryTrackers: [{ id: 'cups' }],
  });
});

test('options change only when their modal hands them back', async () => {
  const { page, world } = await open('black');
  await page.manageOptions(page.editor.record);
  expect(page.editor.record.options).toEqual(['oat', 'soy']);
  world.answers['MenuItemOptionsAssignPage'] = { role: 'save', data: ['soy', 'oat'] };
  await page.reorderOptions(page.editor.record);
  expect(page.editor.record.options).toEqual(['soy', 'oat']);
});

test('a reward programme is set up from a new product, which is stored for that and stays on the form', async () => {
  const { page, fixture, element, database, world, went } = await open('add');
  const press = async (label: string) => {
    const { length } = world.opened;
    fixture.detectChanges();
    element.querySelector<HTMLElement>(`app-quick-rewards ion-button[aria-label="${label}"]`)?.click();
    await vi.waitFor(() => expect(world.opened).toHaveLength(length + 1));
    await settled();
  };
  page.editor.record.title = 'Flat White';
  const quick = fixture.debugElement.query(By.directive(QuickRewardsComponent)).componentInstance as QuickRewardsComponent;
  quick.newName = 'Coffee Card';
  await press('Add product to program');
  const [{ id, name }] = database.readList<RewardProgram>(REWARD_PROGRAM.path);
  const product = { assetType: 'product', assetId: page.editor.record.id, assetName: 'flat white' };
  expect([name, world.opened.map(({ inputs }) => inputs)]).toEqual(['Coffee Card', [{ programId: id, ...product }]]);
  expect([page.editor.mode, went, quick.newName]).toEqual(['edit', [], '']);

  quick.chosen = id;
  await press('Setup program');
  expect(world.opened.at(-1)?.inputs).toMatchObject({ programId: id, assetId: null });
  page.editor.record.basePrice = 5;
  await page.editor.save();
  expect(database.readList(PRODUCT.path, { where: [['title', '==', 'flat white']] })).toMatchObject([{ price: 5 }]);
});
