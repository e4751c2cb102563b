import { CHECKOUT_SETTINGS } from '../../../records/checkout-settings';
import type { DiscountCode } from '../../../records/discount-code';
import { newGroupCode } from '../../../rules/group-discount';
import { settled, showPage } from '../../testing';
import { StaffControlsUserGroupConfigurePageModule } from './staff-controls-user-group-configure.module';
import { StaffControlsUserGroupConfigurePage } from './staff-controls-user-group-configure.page';

const gold = { id: 'gold', name: 'gold members' };
const press = new Event('click');

/** The modal for a group, with what the popover answers. */
async function configure(answer: object, groupId = 'gold') {
  const scene = await showPage(
    StaffControlsUserGroupConfigurePageModule,
    StaffControlsUserGroupConfigurePage,
    {},
    {
      'groups/groups/groups/gold': gold,
      'products/mat': { title: 'mat', price: 59, requiredGroups: ['students', 'vip'] },
      'products/mat-2': { title: 'mat' },
      'content/news': { heading: 'news', restrictedGroups: ['gold', 'vip'] },
    },
    { roles: ['staff'], answers: { StaffControlsUserGroupConfigureCrudPage: answer }, inputs: { groupId, flatpaths: ['/a/mat'] } },
  );
  await settled();
  const row = (id: string) => scene.page.benefitRepresentations.find((one) => one.id === id)!;
  const codes = () => scene.database.read<{ id: string; discountCodes: DiscountCode[] }>(CHECKOUT_SETTINGS.path)?.discountCodes;
  return { ...scene, row, codes };
}

test('a group joins and leaves the audience of a record; what others set meanwhile stays', async () => {
  const { page, row, database, text } = await configure({ role: 'save', data: null });
  await database.update('products/mat', { requiredGroups: ['students', 'vip', 'new'] });
  await page.addFeatureRestriction(press, 'required', row('mat'));
  await page.removeGroup('restricted', row('news'));
  expect(database.read('products/mat')).toMatchObject({ price: 59, requiredGroups: ['students', 'vip', 'new', 'gold'] });
  expect(database.read('content/news')).toMatchObject({ restrictedGroups: ['vip'] });
  expect(page.returnRestrictedAdjustedInFlatroutes().map(({ id }) => id)).toEqual(['mat']);

  page.customizing = true;
  page.selectMode('only show');
  expect(text()).toContain('only accessible to "gold members" group members.+3 other groups.');
  page.selectMode('dont show');
  expect(text()).toContain('Accessible to "gold members" user group members. But not accessible to users of another user group.');
});

test('a refused change leaves the row as it was', async () => {
  const { page, row, database, said } = await configure({ role: 'save', data: null });
  await database.remove('products/mat-2');
  await page.addFeatureRestriction(press, 'required', row('mat-2'));
  expect(said.at(-1)).toContain('no longer exists');
  expect(row('mat-2')).toMatchObject({ required: [], adjustedRequired: false });
});

test('the first discount creates the list, and of two products with one title only the meant one loses its own', async () => {
  const code = (id: string) => newGroupCode({ id, title: 'mat', assetType: 'Product' }, gold);
  const { page, row, codes, world } = await configure({ role: 'save', data: code('mat') });
  await page.addDiscountCode(press, row('mat'));
  world.answers['StaffControlsUserGroupConfigureCrudPage'] = { role: 'save', data: code('mat-2') };
  await page.addDiscountCode(press, row('mat-2'));
  expect(codes()).toEqual([code('mat'), code('mat-2')]);

  world.answers['StaffControlsUserGroupConfigureCrudPage'] = { role: 'delete', data: code('mat-2') };
  await page.editDiscountCode(press, row('mat-2'));
  expect(codes()).toEqual([code('mat')]);
  expect([row('mat'), row('mat-2')].map((one) => one.associatedDiscounts.length)).toEqual([1, 0]);
});

test('a deleted group gets no discounts', async () => {
  const { page, fixture, element } = await configure({}, 'gone');
  page.customizing = true;
  fixture.detectChanges();
  const open = [...element.querySelectorAll('ion-item[button]')].map((item) => !Reflect.get(item, 'disabled'));
  expect(open).toEqual([false, true, true]);
});
