import { page } from './page';

/** The customer's own notes, and those that staff keep for him. */
const lists = ['mynotes', 'notes'].flatMap((own) => [own, `${own}/:cid`, `${own}/:cid/archived`]);
const collections = ['mynotecollections', 'notecollections'].flatMap((own) => [own, `${own}/:ncgid`]);

export const notes = [
  page(
    ['note-collection-groups', 'note-collection-groups-staff'],
    () => import('../pages/note-collection-groups/note-collection-groups.module'),
  ),
  page(collections, () => import('../pages/note-collections/note-collections.module')),
  page(lists, () => import('../pages/notes-index/notes-index.module'), 'signed in'),
  page(['note/:uid/add', 'note/:uid/add/:cid', 'note/:uid/edit'], () => import('../pages/notes-crud/notes-crud.module'), 'signed in'),

  page(['controls/users/:uid/add/note', 'controls/users/:uid/edit/note'], () => import('../pages/notes-crud/notes-crud.module'), 'staff'),
  page('note-collection-manager', () => import('../pages/note-collection-manager/note-collection-manager.module'), 'staff'),
  page('note-collection-manager/:ncid', () => import('../pages/note-collection-manager-crud/note-collection-manager-crud.module'), 'staff'),
  page(
    'note-collection-group-manager',
    () => import('../pages/note-collection-group-manager/note-collection-group-manager.module'),
    'staff',
  ),
  page(
    'note-collection-group-manager/:ncgid',
    () => import('../pages/note-collection-group-manager-crud/note-collection-group-manager-crud.module'),
    'staff',
  ),
];
