import { TestBed } from '@angular/core/testing';

import { FEATURES_PATH } from '../../../records/features';
import { blankStaffDisplay, staffDisplayPath } from '../../../records/staff-display';
import { userPath } from '../../../records/user';
import { setScene, settled } from '../../testing';
import { Database } from '../database/database.service';
import { SignInService } from '../firebase/sign-in.service';
import { StaffDisplayService } from './staffDisplay.service';

test('the counters follow the location that the staff member deals with', async () => {
  const { database } = await setScene({
    [userPath('anna')]: { activeLocation: 'fitzroy' },
    [staffDisplayPath('fitzroy')]: { ...blankStaffDisplay(), newCustomers: 3 },
    [staffDisplayPath('carlton')]: blankStaffDisplay(),
  });
  const display = TestBed.inject(StaffDisplayService);
  await settled();
  expect(display.staffDisplay?.newCustomers).toBe(3);
  await display.seen('newCustomers');
  await display.write({ orderStatus: [1, 0] });
  await settled();
  expect(display.staffDisplay).toMatchObject({ newCustomers: 0, orderStatus: [1, 0] });
  const written = vi.spyOn(TestBed.inject(Database), 'update');
  for (const orderStatus of [[1, 0], [2, 0]]) await display.write({ newCustomers: 0, orderStatus }); // prettier-ignore
  expect(written.mock.calls.map(([, changes]) => changes)).toEqual([{ orderStatus: [2, 0] }]);

  await database.update(userPath('anna'), { activeLocation: 'carlton' });
  await settled();
  expect([display.activeLocationStaffDisplay, display.staffDisplay?.orderStatus]).toEqual(['carlton', []]);

  await database.update(userPath('anna'), { activeLocation: 'new' });
  await settled();
  await display.write({ orderStatus: [2] }); // a location without counters
  await TestBed.inject(SignInService).signOut();
  await settled();
  expect([display.activeLocationStaffDisplay, display.staffDisplay]).toEqual([null, null]);
});

test('saving the areas in use writes those that were switched here', async () => {
  const { database } = await setScene({ [FEATURES_PATH]: { store: true, forms: true, pos: true } });
  const display = TestBed.inject(StaffDisplayService);
  expect(display.features).toBeNull();
  await settled();
  display.features!.store = false;
  await database.merge(FEATURES_PATH, { forms: false });
  await settled();
  expect(display.features).toMatchObject({ store: false, forms: false });
  await display.saveFeatures();
  expect(database.read(FEATURES_PATH)).toMatchObject({ store: false, forms: false, pos: true });
});
