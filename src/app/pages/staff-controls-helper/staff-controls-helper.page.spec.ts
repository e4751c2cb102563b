import { environment } from '../../../environments/environment';
import { APP_LINK } from '../../../records/app-link';
import { LOCATION } from '../../../records/location';
import { blankStaffDisplay } from '../../../records/staff-display';
import type { Role } from '../../../records/user';
import { settled, showPage } from '../../testing';
import { StaffControlsHelperPageModule } from './staff-controls-helper.module';
import { StaffControlsHelperPage } from './staff-controls-helper.page';

const show = (...roles: Role[]) =>
  showPage(
    StaffControlsHelperPageModule,
    StaffControlsHelperPage,
    {},
    {
      'users/anna': { activeLocation: 'city' },
      [`${LOCATION.path}/city`]: { ...LOCATION.blank(), name: 'City' },
      [`${LOCATION.path}/beach`]: { ...LOCATION.blank(), name: 'Beach' },
      'staffDisplay/city': { ...blankStaffDisplay(), orderStatus: [0, 0] },
      'staffDisplay/beach': { ...blankStaffDisplay(), orderStatus: [0, 3], bookingRequest: 2 },
    },
    { roles },
  );

test('counts follow the active location, and all of a desk show once one is not zero', async () => {
  const { page, database } = await show('staff');
  const rows = () => page.rows.filter(({ badges }) => badges.length).map(({ label, badges }) => [label, ...badges].join(' '));
  const reportsPayments = () => page.rows.some(({ label }) => label === 'Subscription Payments');
  const task = (number: number) => database.replace(`users/mia/staffTasks/${number}`, { complete: false, dueTime: null });
  expect([rows(), page.rows.length, reportsPayments()]).toEqual([[], 9, false]);

  for (let number = 1; number <= 9; number++) await task(number);
  await database.replace('users/mia/staffTasks/done', { complete: true, dueTime: null });
  await database.replace('config/stripe/hooks/h', { id: 'sps' });
  page.setActiveLocation('beach');
  await settled();
  expect([rows(), reportsPayments()]).toEqual([['User Tasks 9', 'Orders 0 3', 'Bookings 2 0 0'], true]);
  await task(10);
  await settled();
  expect(rows()[0]).toBe('User Tasks 10+');
});

test('the notices of a location are switched on and off, the developer role by directors alone', async () => {
  const { page, database, said, text } = await show('staff');
  const held = () => database.readList('users/anna/groups').map(({ id }) => id);
  const press = async (change: () => void) => {
    change();
    await settled();
    return held();
  };
  expect(await press(() => page.toggleDev())).toEqual(['staff']);
  expect(await press(() => page.toggleStaffNotification('city'))).toEqual(['staff', 'staff-city']);
  expect(database.read('users/anna/groups/staff-city')).toMatchObject({ name: 'staff-city', index: 100, type: 'notifications' });
  expect(text()).toMatch(/"City" Location Notifications *Enabled/);
  expect(await press(() => page.toggleStaffNotification('city'))).toEqual(['staff']);

  await database.replace('users/anna/groups/director', { name: 'director' });
  await settled();
  expect(await press(() => page.toggleDev())).toEqual(['developer', 'director', 'staff']);
  expect(text()).toContain('DataManagement Controls');
  expect(await press(() => page.toggleDev())).toEqual(['director', 'staff']);
  expect(said).toEqual([]);
});

test('a link that the clipboard refuses says so until that is read', async () => {
  const { page, maker, text, element } = await show('staff');
  expect(text()).toContain('No "AppLinks".');
  await maker.replace('links/l', { ...APP_LINK.blank(), linkId: 'fit', uid: environment.zuvoId });
  await page.zuvo.getLinks();
  await page.linkToClipboard(page.zuvo.links[0]);
  expect(text()).toContain('/fit (not copied to clipboard)');
  element.querySelector<HTMLElement>('.copy')?.click();
  expect(text()).not.toContain('clipboard');
});
