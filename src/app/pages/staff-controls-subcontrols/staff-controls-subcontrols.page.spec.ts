import { TestBed } from '@angular/core/testing';

import { CHECKOUT_SETTINGS } from '../../../records/checkout-settings';
import { PRODUCT } from '../../../records/product';
import { PROFILE_SETTINGS } from '../../../records/profile-settings';
import { THEME, type ThemeRecord } from '../../../records/theme';
import { USER_GROUP } from '../../../records/user-group';
import type { Role } from '../../../records/user';
import { OWN_SOURCE } from '../../services/database/database.service';
import { UpdatesService } from '../../services/updates/updates.service';
import { settled, showPage } from '../../testing';
import { StaffControlsSubcontrolsPageModule } from './staff-controls-subcontrols.module';
import { StaffControlsSubcontrolsPage } from './staff-controls-subcontrols.page';

const stored = {
  'users/anna': { activeLocation: 'north' },
  'staffDisplay/north': { wizardIntro: true, wizardTheme: true, newCustomers: 3 },
  [PROFILE_SETTINGS.path]: { ...PROFILE_SETTINGS.blank(), customPages: [{ route: '/a' }] },
  [CHECKOUT_SETTINGS.path]: { ...CHECKOUT_SETTINGS.blank(), discountCodes: [{}], requireShippingSelection: true },
  [THEME.path]: { ...THEME.blank(), pages: [{ title: 'Shop', route: '/collections' }] },
  [`${PRODUCT.path}/mat`]: PRODUCT.blank(),
  [`${PRODUCT.path}/mug`]: PRODUCT.blank(),
  [`${USER_GROUP.path}/gold`]: USER_GROUP.blank(),
  'orders/o': { status: 'pending' },
};
const DELETE = { 'Deleting data cannot be undone.': 'Delete', 'Really....... Dont do it!': 'Delete' };

async function open(answers: Record<string, string>, ...roles: Role[]) {
  const scene = await showPage(StaffControlsSubcontrolsPageModule, StaffControlsSubcontrolsPage, { control: 'datamanagement' }, stored, {
    roles,
    answers,
    providers: [{ provide: UpdatesService, useValue: {} }],
  });
  const press = async () => {
    scene.element.querySelector<HTMLElement>('app-data-management button')?.click();
    await settled();
  };
  return { ...scene, press };
}

test('a developer who says so twice brings the app back to its first run; what customers did stays', async () => {
  const { press, database, went } = await open(DELETE, 'staff', 'developer');
  const source = TestBed.inject(OWN_SOURCE);
  const begun: string[] = [];
  for (const work of ['readList', 'commit'] as const) {
    const run = source[work] as (...given: unknown[]) => Promise<never>;
    Object.assign(source, { [work]: (...given: unknown[]) => (begun.push(work), run(...given)) });
  }
  await press();
  await database.replace(`${PRODUCT.path}/of-the-wizard`, PRODUCT.blank());
  await settled();

  expect(begun.lastIndexOf('readList')).toBeLessThan(begun.indexOf('commit'));
  expect(database.readList(PRODUCT.path).map(({ id }) => id)).toEqual(['of-the-wizard']);
  expect(database.readList(USER_GROUP.path)).toEqual([]);
  expect(database.read('orders/o')).not.toBeNull();
  expect(database.readList('users/anna/groups').map(({ id }) => id)).toEqual(['staff']);
  expect(database.read('staffDisplay/north')).toMatchObject({ wizardIntro: false, wizardTheme: false, newCustomers: 3 });
  expect(database.read(PROFILE_SETTINGS.path)).toMatchObject({ customPages: [] });
  expect(database.read(CHECKOUT_SETTINGS.path)).toMatchObject({ discountCodes: [], requireShippingSelection: false });
  expect(database.read<ThemeRecord & { id: string }>(THEME.path)).toMatchObject({
    pages: [],
    homepage: '/profile',
    homepages: [{ route: '/wizard', mode: 'authenticated', group: 'staff', location: null }],
    theme: { booleansplitdisabled: true, booleansplittoggle: true, booleanfeaturemenuhidden: false },
  });
  expect(went).toEqual(['/wizard']);
});

test.each([
  ['somebody who is no developer', DELETE, ['staff'], 'Error: Only developers can delete all data.'],
  ['a developer who thinks twice', { 'Deleting data cannot be undone.': 'Delete' }, ['staff', 'developer'], 'Really....... Dont do it!'],
] as const)('%s deletes nothing', async (_, answers, roles, last) => {
  const { press, database, said, went } = await open(answers, ...roles);
  await press();
  expect(database.readList(PRODUCT.path)).toHaveLength(2);
  expect([said.at(-1), went]).toEqual([last, []]);
});
