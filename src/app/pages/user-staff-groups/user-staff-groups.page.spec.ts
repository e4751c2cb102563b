/*
 * Checks the switches of the groups page against a test database that holds one group. The first
 * half stores a membership and shows that a second tap is dropped while the first is under way.
 * The second half has the service refuse a removal and looks at what the switch and the messages
 * then show.
 */
import { TestBed } from '@angular/core/testing';

import { membershipsPath } from '../../../records/user';
import { USER_GROUP } from '../../../records/user-group';
import { GroupsService } from '../../services/groups/groups.service';
import { settled, showPage } from '../../testing';
import { UserStaffDetailPageModule } from '../user-staff-detail/user-staff-detail.module';
import { UserStaffGroupsPage } from './user-staff-groups.page';

test('a switch stores the whole group at once, takes no second tap meanwhile, and goes back when it is refused', async () => {
  const gold = { ...USER_GROUP.blank(), id: 'gold', name: 'gold', description: 'Early access.' };
  const options = { roles: ['staff' as const], inputs: { user: { uid: 'ben' } } };
  const { page, database, element, fixture, said } = await showPage(
    UserStaffDetailPageModule,
    UserStaffGroupsPage,
    {},
    { [`${USER_GROUP.path}/gold`]: gold },
    options,
  );
  const switches = () => {
    fixture.detectChanges();
    return Array.from(
      element.querySelectorAll('ion-toggle'),
      ({ checked, disabled }) => `${checked ? 'on' : 'off'}${disabled ? ' fixed' : ''}`,
    );
  };
  // The gold group comes first, then staff, manager, director and developer; a viewer with the
  // staff role may not change the last two.
  expect(switches()).toEqual(['off', 'off', 'off', 'off fixed', 'off fixed']);
  // Both calls start before either is awaited, so the second finds the first still under way and
  // returns. That is why the list read below holds gold and no staff role.
  const [first, second] = [page.toggleGroup(true, gold), page.toggleGroup(true, page.roles[0].group)];
  expect(switches()[0]).toBe('on fixed');
  await Promise.all([first, second]);
  await settled();
  expect(database.readList(membershipsPath('ben'))).toEqual([{ ...gold, type: 'group' }]);

  vi.spyOn(TestBed.inject(GroupsService), 'removeMember').mockRejectedValue(new Error('No.'));
  // The refusal does not reject this call: it ends as a message, and the switch reads the stored
  // membership again.
  await page.toggleGroup(false, gold);
  expect([switches()[0], said]).toEqual(['on', ['Error: No.']]);
});
