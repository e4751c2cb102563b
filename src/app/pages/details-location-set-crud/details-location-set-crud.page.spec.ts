import { LOCATION, type LocationRecord } from '../../../records/location';
import { staffNotices } from '../../../records/notification-program';
import { blankWeek, DEFAULT_OPENING_HOURS } from '../../../records/opening-hours';
import { ORDERS } from '../../../records/order';
import { staffDisplayPath } from '../../../records/staff-display';
import { membershipsPath } from '../../../records/user';
import { showPage, type Stored } from '../../testing';
import { DetailsLocationSetCrudPageModule } from './details-location-set-crud.module';
import { DetailsLocationSetCrudPage } from './details-location-set-crud.page';

test('a new location has the default week and the counters of its staff, comes last, and is heard of by whoever added it', async () => {
  const openingHours = blankWeek().map((day) => ({ ...day, close: '18:45' }));
  const stored = { [DEFAULT_OPENING_HOURS.path]: { openingHours }, [`${LOCATION.path}/yarra`]: LOCATION.blank() };
  const { page, database, said, went } = await showPage(
    DetailsLocationSetCrudPageModule,
    DetailsLocationSetCrudPage,
    { lid: 'add' },
    stored,
  );
  const { editor } = page;
  editor.record.name = 'Darwin';
  expect(editor.allowed).toBe(false);
  editor.record.lat = 51.5;
  expect(editor.allowed).toBe(true); // London lies at 0 degrees
  editor.record.lng = 130.8;
  editor.record.address.postcode = '0800';
  expect(editor.allowed).toBe(true);
  await editor.add();

  const [, location] = database.readList<LocationRecord>(LOCATION.path);
  expect(location).toMatchObject({ name: 'Darwin', openingHours, address: { postcode: '0800' } });
  expect(database.read(staffDisplayPath(location.id ?? ''))).toMatchObject({ setupOpeningHours: true, newCustomers: 0 });
  expect(database.readList(membershipsPath(page.auth.uid ?? ''))).toContainEqual(staffNotices(location.id ?? ''));
  expect([...said, ...went]).toEqual(['Add Location?', '/location/manager']);
});

test.each<[string, Stored, string]>([
  ['that is the only one', {}, 'only location'],
  ['with open orders', { [`${LOCATION.path}/ziel`]: LOCATION.blank(), [`${ORDERS}/one`]: { location: 'yarra' } }, 'archive the orders'],
])('a location %s stays: nobody would see its orders and bookings', async (_what, more, refusal) => {
  const stored = { [`${LOCATION.path}/yarra`]: { ...LOCATION.blank(), id: 'yarra', name: 'Yarra' }, ...more };
  const { page, database, said } = await showPage(DetailsLocationSetCrudPageModule, DetailsLocationSetCrudPage, { lid: 'yarra' }, stored);
  await page.editor.delete();
  expect(database.read(`${LOCATION.path}/yarra`)).not.toBeNull();
  expect(said.at(-1)).toContain(refusal);
});

test('of two locations that are deleted in the same moment one stays', async () => {
  const place = (id: string) => ({ [`${LOCATION.path}/${id}`]: { ...LOCATION.blank(), id, name: id } });
  const stored = { ...place('yarra'), ...place('ziel') };
  const { page, database } = await showPage(DetailsLocationSetCrudPageModule, DetailsLocationSetCrudPage, { lid: 'yarra' }, stored);
  const deleted = page.editor.delete();
  await database.remove(`${LOCATION.path}/ziel`);
  await deleted;
  expect(database.readList(LOCATION.path)).toMatchObject([{ id: 'yarra' }]);
});
