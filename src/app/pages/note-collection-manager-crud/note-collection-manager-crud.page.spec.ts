import { NOTE_COLLECTION, type NoteCollection } from '../../../records/note-collection';
import { NOTE_COLLECTION_GROUP } from '../../../records/note-collection-group';
import { showPage } from '../../testing';
import { NoteCollectionManagerCrudPageModule } from './note-collection-manager-crud.module';
import { NoteCollectionManagerCrudPage } from './note-collection-manager-crud.page';

test.each([
  [false, 'User Managed', 'Note Collections (User)'],
  [true, 'Staff Managed', 'Note Collections (Staff)'],
])('a new collection takes its new group with it, and is offered to the menus by who writes in it', async (staff, label, type) => {
  const { page, text, database, world, said, went } = await showPage(
    NoteCollectionManagerCrudPageModule,
    NoteCollectionManagerCrudPage,
    { ncid: 'add' },
    {},
    { roles: ['staff'] },
  );
  expect(page.editor.allowed).toBe(false);
  Object.assign(page.editor.record, { name: 'Goals', staff });
  page.groups.newName = 'My training';
  expect(text()).toContain(`Notes: "${label}"`);
  await page.editor.add();

  const [group] = database.readList(NOTE_COLLECTION_GROUP.path);
  const [collection] = database.readList<NoteCollection>(NOTE_COLLECTION.path);
  expect([group, collection]).toMatchObject([
    { name: 'My training', index: 100 },
    { groupId: group.id, staff, orderBy: 'date', limit: 15 },
  ]);
  expect([said, went]).toEqual([['Add note collection?'], ['/note-collection-manager']]);
  expect(JSON.stringify(world.opened.at(-1))).toContain(type);
});
