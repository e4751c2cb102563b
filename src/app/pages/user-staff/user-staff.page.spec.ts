/*
 * Runs the customer search against 21 stored people and follows it from the first page of results
 * to the opening of one customer. The filters add up from step to step, so the order of the
 * expectations matters. It also checks that opening the page resets one counter of the location
 * and leaves the other.
 */
import { TestBed } from '@angular/core/testing';

import { blankStaffDisplay, staffDisplayPath } from '../../../records/staff-display';
import { blankUser, userPath, type UserRecord } from '../../../records/user';
import { UserDetailService } from '../../services/userDetail/userDetail.service';
import { settled, showPage } from '../../testing';
import { UserStaffPageModule } from './user-staff.module';
import { UserStaffPage } from './user-staff.page';

/**
 * Gives a record keyed by its database path, so that several people can be spread into one set of
 * data.
 */
const person = (uid: string, known: Partial<UserRecord>) => ({
  [userPath(uid)]: { ...blankUser(uid, `${uid}@quellon.test`, new Date(0)), ...known },
});

test('finds customers by their exact names and location, twenty at a time, and forgets how many were new', async () => {
  const many = Object.assign(
    {},
    ...Array.from({ length: 19 }, (_, index) => person(`x${index}`, { lastName: 'webb', activeLocation: 'north' })),
  );
  const { page, text, database, went } = await showPage(
    UserStaffPageModule,
    UserStaffPage,
    {},
    {
      ...many,
      ...person('anna', { firstName: 'anna maria', activeLocation: 'north' }),
      ...person('ben', { firstName: 'ben', lastName: 'webb', activeLocation: 'south' }),
      [staffDisplayPath('north')]: { ...blankStaffDisplay(), newCustomers: 3, newSubscriptions: 2 },
    },
    { roles: ['staff'] },
  );
  // Does one step, waits until the page has come to rest and gives the number of customers then
  // listed.
  const found = async (work: () => void) => {
    work();
    await settled();
    return page.users.records?.length;
  };
  // Twenty of the 21 fit the first step. The people made in the loop have no first name, hence
  // 'Fnu'.
  expect([page.users.records?.length, text().includes('Fnu Webb')]).toEqual([20, true]);
  expect(database.read(staffDisplayPath('north'))).toMatchObject({ newCustomers: 0, newSubscriptions: 2 });
  expect(await found(() => page.users.showMore())).toBe(21);
  // Capitals and a doubled space do not matter: this still finds 'anna maria'.
  expect(await found(() => page.filter('firstName', 'Anna  Maria'))).toBe(1);
  page.filter('firstName', '');
  // The nineteen from the loop and ben share this last name.
  expect(await found(() => page.filter('lastName', 'Webb '))).toBe(20);
  // The last name still applies, and ben is the one webb in the south.
  expect(await found(() => page.filter('activeLocation', 'south'))).toBe(1);
  page.setUserForStaffDetail(page.users.records![0]);
  await settled();
  expect([TestBed.inject(UserDetailService).userForStaffDetail?.uid, went.at(-1)]).toEqual(['ben', '/controls/users/ben']);
  // Names must match whole: 'be' does not find ben.
  expect(await found(() => page.filter('firstName', 'be'))).toBe(0);
  expect(text()).toContain('None');
});
