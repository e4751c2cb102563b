import { NOTE_COLLECTION } from '../../../records/note-collection';
import { showPage } from '../../testing';
import { NoteCollectionsPageModule } from './note-collections.module';
import { NoteCollectionsPage } from './note-collections.page';

const stored = Object.fromEntries(
  Object.entries({
    goals: { index: 2, staff: undefined },
    diary: { index: 1, groupId: 'training' },
    coach: { staff: true, groupId: 'training' },
    secret: { requiredGroups: ['gold'] },
  }).map(([id, more]) => [`${NOTE_COLLECTION.path}/${id}`, { ...NOTE_COLLECTION.blank(), name: id, ...more }]),
);

test.each([
  ['/mynotecollections', {}, ['diary', 'goals']],
  ['/mynotecollections/training', { ncgid: 'training' }, ['diary']],
  ['/notecollections', {}, ['coach']],
])('%s lists the collections of its writers', async (url, params, ids) => {
  const { page } = await showPage(NoteCollectionsPageModule, NoteCollectionsPage, params as Record<string, string>, stored, { url });
  expect(page.records?.map(({ id }) => id)).toEqual(ids);
});
