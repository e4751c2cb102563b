/*
 * Runs the page for one user group in both of its modes, adding and editing. The first test
 * follows a new group from a refused name to the stored records and the offered link; the second
 * shows that those steps do not touch a group that is already stored.
 */
import { GROUP_COLLECTION } from '../../../records/group-collection';
import { USER_GROUP } from '../../../records/user-group';
import { settled, showPage } from '../../testing';
import { UserStaffManageGroupsCrudPageModule } from './user-staff-manage-groups-crud.module';
import { UserStaffManageGroupsCrudPage } from './user-staff-manage-groups-crud.page';

/**
 * The ugid stands in for the route parameter: 'add' starts a new record, and 'g' opens the stored
 * one.
 */
const open = (ugid: string) =>
  showPage(
    UserStaffManageGroupsCrudPageModule,
    UserStaffManageGroupsCrudPage,
    { ugid },
    { [`${USER_GROUP.path}/g`]: { name: 'Gold' }, [`${GROUP_COLLECTION.path}/old`]: { name: 'old', index: 0 } },
    { roles: ['staff'] },
  );

test('a new group is stored in small letters, in the collection that was typed with it, and gets a link', async () => {
  const { page, database, world } = await open('add');
  expect(page.editor.allowed).toBe(false);
  Object.assign(page.editor.record, { name: 'Staff', collection: 'old', publiclyVisible: true });
  // The name is compared in small letters, so 'Staff' meets the reserved 'staff'.
  expect([page.editor.allowed, page.nameError]).toEqual([false, "name unavailable: the name 'staff' is a reserved group name."]);
  page.editor.record.name = 'Runners';
  // A typed name wins over the collection chosen above: the group ends up in Clubs, not in old.
  page.collections.newName = 'Clubs';
  await page.editor.add();
  await settled();
  const collection = database.readList(GROUP_COLLECTION.path).find(({ id }) => id !== 'old')!;
  // The index comes from the page's own setting for new collections. Unlike the group's name, the
  // collection's name keeps its capital.
  expect(collection).toMatchObject({ name: 'Clubs', index: 100 });
  const group = database.readList(USER_GROUP.path).find(({ id }) => id !== 'g');
  expect(group).toMatchObject({ name: 'runners', collection: collection.id });
  // The link is offered because the group was marked as publicly visible.
  expect(world.opened[0].inputs['record']).toMatchObject({ kind: 'User Groups', containerId: collection.id, containerName: 'Clubs' });
});

test('a stored group keeps its name, and may be saved with it', async () => {
  const { page, database, world } = await open('g');
  expect([page.editor.allowed, page.nameError]).toEqual([true, null]);
  page.editor.record.description = 'For regulars';
  await page.editor.save();
  await settled();
  // The capital in 'Gold' survives, since names are put in small letters on adding alone.
  expect(database.read(`${USER_GROUP.path}/g`)).toMatchObject({ name: 'Gold', description: 'For regulars' });
  expect(world.opened).toEqual([]);
});
