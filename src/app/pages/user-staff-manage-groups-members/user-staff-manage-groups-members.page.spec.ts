/*
 * Runs the members page in its group mode against faked cloud routes: one answers with uids, the
 * other turns uids into users. The tests cover answers that arrive in the wrong order, a user
 * record with malformed names, a search that fails, and a sign-out while a list is shown.
 */
import { TestBed } from '@angular/core/testing';

import { SignInService } from '../../services/firebase/sign-in.service';
import { settled, showPage } from '../../testing';
import { UserStaffManageGroupsMembersPageModule } from './user-staff-manage-groups-members.module';
import { UserStaffManageGroupsMembersPage } from './user-staff-manage-groups-members.page';

const user = ({ uids }: { uids: string[] }) => uids.map((uid) => ({ uid, firstName: uid, lastName: null, email: `${uid}@quellon.test` }));

test('the members of the named group are listed at once, and a late answer does not replace a newer one', async () => {
  // Keeps the function that answers each request under its group id, so the test can choose the
  // order of the answers.
  const answers: Record<string, (uids: string[]) => void> = {};
  const cloud = {
    '/users/get': ({ gid }: { gid: string }) => new Promise<string[]>((answer) => (answers[gid] = answer)),
    '/users/exchangeuids': user,
  };
  const { page, text } = await showPage(
    UserStaffManageGroupsMembersPageModule,
    UserStaffManageGroupsMembersPage,
    { gid: 'gold' },
    { 'groups/groups/groups/gold': { name: 'gold' } },
    { roles: ['staff'], cloud },
  );
  // The page has already asked for gold by itself, since the address names it. This starts a
  // second search while the first is still open.
  page.gid = 'staff';
  void page.find();
  await settled();
  answers['staff'](['liam', 'priya']);
  await settled();
  // The answer to the older search comes last and must be dropped, so mia does not appear.
  answers['gold'](['mia']);
  await settled();
  // The title still says Gold: it follows the group in the address, not the one searched for
  // later.
  expect(text()).toMatch(/^Gold Group.*Users: 2Liamliam@quellon.testPriya/);
});

test('a customer whose name is no text does not keep the others from the list', async () => {
  // The first name is a number, the last name an object and the photo a list.
  const forged = { uid: 'bo', firstName: 7, lastName: { of: 'bo' }, photo: [], email: 'bo@quellon.test' };
  const cloud = { '/users/get': () => ['bo', 'mia'], '/users/exchangeuids': () => [forged, ...user({ uids: ['mia'] })] };
  const { text } = await showPage(
    UserStaffManageGroupsMembersPageModule,
    UserStaffManageGroupsMembersPage,
    { gid: 'gold' },
    {},
    { roles: ['staff'], cloud },
  );
  // The malformed customer still counts towards the two and is shown by his email alone.
  expect(text()).toMatch(/Users: 2bo@quellon.testMia/);
});

test('a failed search says why and keeps the list, which goes with whoever asked for it', async () => {
  const cloud = { '/users/get': () => ['mia'], '/users/exchangeuids': user };
  const { page, text, said, world } = await showPage(
    UserStaffManageGroupsMembersPageModule,
    UserStaffManageGroupsMembersPage,
    { gid: 'gold' },
    {},
    { roles: ['staff'], cloud },
  );
  // With no routes left the next call fails, and the list from the first search has to stay.
  world.cloud = {};
  await page.find();
  expect(said).toEqual(['Error: not found']);
  expect(text()).toContain('Users: 1Mia');

  // Signing out changes the account, which makes the page drop its list.
  await TestBed.inject(SignInService).signOut();
  await settled();
  expect(text()).not.toContain('Mia');
});
