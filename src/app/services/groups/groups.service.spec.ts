import { TestBed } from '@angular/core/testing';

import { type GroupMembership, roleMembership, type Role } from '../../../records/user';
import { USER_GROUP } from '../../../records/user-group';
import { setScene, settled } from '../../testing';
import { GroupsService } from './groups.service';

const gold = { ...USER_GROUP.blank(), name: 'gold', description: 'Early access.' };
const stored = {
  'groups/groups/groups/g1': gold,
  'subscribables/subscribables/subscribables/s1': { title: 'Monthly', index: 4, price: 9 },
  'notificationSettings/notificationSettings/notificationTopics/n1': { name: 'news', index: 0 },
};

async function groupsOf(roles: Role[] = []) {
  const scene = await setScene(stored, { roles });
  const groups = TestBed.inject(GroupsService);
  await settled();
  return { ...scene, groups };
}

test('every kind of group stands in one list, and a name may be used once', async () => {
  const { groups } = await groupsOf();
  expect(groups.allgroups.map(({ name }) => name)).toEqual(['Monthly', 'gold', 'news', 'staff', 'manager', 'director', 'developer']);
  expect(groups.returnGroup('s1')).toEqual({ id: 's1', name: 'Monthly', index: 4 });
  const errors = ['Monthly', 'monthly', 'gold', 'news', 'staff', '', null].map((name) => groups.checkIfGroupNameIsUsed(name).error);
  expect(errors).toEqual([
    "name unavailable: a group named 'Monthly' already exists in your subscribables",
    null,
    "name unavailable: a group named 'gold' already exists in your custom user groups",
    "name unavailable: a group named 'news' already exists in your custom notification groups",
    "name unavailable: the name 'staff' is a reserved group name.",
    'group name cannot be empty.',
    'group name cannot be empty.',
  ]);
});

test('a customer enters and leaves groups, but takes no role', async () => {
  const { groups, database } = await groupsOf();
  await groups.addMember('anna', 'g1', 'group');
  await groups.addMember('anna', 'deleted');
  await settled();
  expect(database.readList('users/anna/groups')).toEqual([{ ...gold, id: 'g1', type: 'group' }]);
  expect(['g1', 'all', 'other'].map((id) => groups.checkIfUserIsInGroup(id))).toEqual([true, true, false]);

  for (const id of ['staff', 'manager', 'director', 'developer', 'staff-north'])
    await expect(groups.addMember('anna', { id, name: id, index: 0 })).rejects.toThrow('Only staff');
  await groups.removeMember('anna', 'g1');
  expect(database.readList('users/anna/groups')).toEqual([]);

  await database.replace('users/anna/groups/g1', { id: 'staff', name: 'gold' });
  await settled();
  expect(['g1', 'staff'].map((id) => groups.checkIfUserIsInGroup(id))).toEqual([true, false]); // whatever the record says of itself
});

test('staff give roles to others, directors to everybody; a director is staff too', async () => {
  const { groups, database } = await groupsOf(['manager']);
  await groups.addMember('ben', roleMembership('staff'));
  expect(database.readList('users/ben/groups')).toEqual([{ id: 'staff', name: 'staff', index: 1001, type: 'group' }]);
  const allowed = (uid: string) => ['gold', 'staff', 'manager', 'director', 'developer'].filter((id) => groups.mayChange(uid, id));
  expect([allowed('ben'), allowed('anna')]).toEqual([['gold', 'staff', 'manager'], ['gold']]);

  await database.replace('users/anna/groups/director', roleMembership('director'));
  await settled();
  expect(allowed('anna')).toHaveLength(5);
  await groups.addMember('cleo', roleMembership('director'));
  expect(database.readList<GroupMembership>('users/cleo/groups').map(({ id }) => id)).toEqual(['director', 'staff']);
});
