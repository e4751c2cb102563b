import { TestBed } from '@angular/core/testing';

import type { MenuAssetType } from '../../../records/menu-assets';
import { PROFILE_SETTINGS } from '../../../records/profile-settings';
import { MenuEntry, newMenuEntry, THEME, ThemeRecord } from '../../../records/theme';
import { setScene, settled } from '../../testing';
import { AuthService } from './auth.service';
import type { AddToMenuChoice } from './menu-tools.service';

const link = (route: string, more: Partial<MenuEntry> = {}) => newMenuEntry({ title: route, route, ...more });

async function open(theme: Partial<ThemeRecord>, answers: Record<string, unknown> = {}, customPages: MenuEntry[] | null = []) {
  const settings = customPages && { [PROFILE_SETTINGS.path]: { ...PROFILE_SETTINGS.blank(), showPaymentCards: false, customPages } };
  const scene = await setScene({ [THEME.path]: { ...THEME.blank(), ...theme }, ...settings }, { roles: ['staff'], answers });
  const auth = TestBed.inject(AuthService);
  const offer = async (kind: MenuAssetType, id: string, containerId: string | null = 'gear') => {
    const record = { kind, id, name: 'steel bottle', containerId, containerName: 'gear shop' };
    await auth.addToMenu(record, null, true, { requiredGroups: ['vip'], availableAt: 'north' });
    await settled();
    return scene.world.opened.length;
  };
  const routes = (list: 'pages' | 'utilities') => scene.database.read<never>(THEME.path)![list] as MenuEntry[];
  const profile = () => scene.database.read<never>(PROFILE_SETTINGS.path) as unknown as ReturnType<typeof PROFILE_SETTINGS.blank>;
  return { ...scene, auth, offer, routes, profile };
}

const choose = (choice: Partial<AddToMenuChoice>) => ({
  StaffControlsAutoAddMenuPage: {
    role: 'add',
    data: { type: 'specific', placement: 'features', index: 0, addRecord: false, addRecordType: null, setHomepage: false, ...choice },
  },
});

test.each<[string, Partial<ThemeRecord>, MenuEntry[], MenuAssetType, number]>([
  ['the record, in a dropdown', { pages: [link('', { dropdownPages: [link('/products/7')] })] }, [], 'Products', 0],
  ['its container, in the tabs', { tabs: [link('/collections/gear')] }, [], 'Products', 0],
  ['all of its kind, on the profile page', {}, [link('/products')], 'Products', 0],
  ['nothing near it', { pages: [link('/products/8'), link('products')] }, [], 'Products', 1],
  ['an entry without an address, which leads nowhere', { pages: [link('')] }, [], 'Objects', 1],
])('a link is offered unless there is one to %s', async (_name, theme, profile, kind, offers) => {
  const { offer, routes } = await open(theme, {}, profile);
  expect(await offer(kind, '7')).toBe(offers);
  expect(routes('pages').some(({ route }) => route === '/profile')).toBe(offers > 0);
});

test('the list of collections is a way to the products in them only; customers of all locations read their own words', async () => {
  const { offer, routes } = await open({ pages: [link('/collections'), link('/groups')] }, choose({ type: 'all' }));
  expect([await offer('Products', '7'), await offer('Products', '7', null), await offer('Bookables', 'yoga', null)]).toEqual([0, 1, 2]);
  expect(routes('pages')).toEqual(
    expect.arrayContaining(['Products', 'Book'].map((title) => expect.objectContaining({ title, availableAt: [] }) as unknown)),
  );
});

test('the chosen link stands where staff put it, with the audience of the record', async () => {
  const { offer, routes, database } = await open(
    { pages: [link('/a'), link('/profile')], homepage: '/profile' },
    choose({ index: 1, setHomepage: true }),
  );
  await offer('Products', '7');
  expect(routes('pages').map(({ route }) => route)).toEqual(['/a', '/products/7', '/profile']);
  expect(routes('pages')[1]).toMatchObject({ title: 'Steel bottle', icon: 'basket', requiredGroups: ['vip'], availableAt: ['north'] });
  expect(database.read(THEME.path)).toMatchObject({ homepage: '/products/7' });
});

test.each<[string, MenuEntry[] | null, MenuAssetType, Partial<AddToMenuChoice>, string[], boolean]>([
  [
    'orders',
    [link('/a')],
    'Products',
    { type: 'container', placement: 'profile', index: -1 },
    ['/collections/gear', '/a', '/purchases', '/users/myaddresses'],
    true,
  ],
  ['submissions of a form', [], 'Forms', { addRecordType: 'container' }, ['/myforms/group/gear'], false],
  ['all timer runs, before any settings exist', null, 'Sequence', { addRecordType: 'all' }, ['/mysequencecompletions'], true],
])('customers get links to their own records: %s', async (_name, before, kind, choice, links, cards) => {
  const { offer, profile } = await open({}, choose({ addRecord: true, ...choice }), before);
  await offer(kind, '7');
  expect(profile().customPages.map(({ route }) => route)).toEqual(links);
  expect(profile().showPaymentCards).toBe(cards);
});

test('links follow the audience of their record; links to own records do not, nor does any address with "my" in it', async () => {
  const change = { id: 'f7', required: ['vip'], restricted: [], adjustedRequired: true, adjustedRestricted: false };
  const own = [link('/myforms/form/f7'), link('/forms/f7'), link('/forms/gummy')];
  const { auth, routes, profile, world } = await open({ pages: [link('/forms/f7', { restrictedGroups: ['new'] })] }, {}, own);
  await auth.openUserGroupConfigurer('vip');
  expect(routes('pages')[0].requiredGroups).toEqual([]);

  world.answers['StaffControlsUserGroupConfigurePage'] = { role: 'adjust', data: [change, { ...change, id: 'gummy' }] };
  await auth.openUserGroupConfigurer('vip');
  await settled();
  expect(routes('pages')[0]).toMatchObject({ requiredGroups: ['vip'], restrictedGroups: ['new'] });
  expect(profile().customPages.map(({ requiredGroups }) => requiredGroups)).toEqual([[], ['vip'], []]);
});
