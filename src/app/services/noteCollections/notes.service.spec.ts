import { TestBed } from '@angular/core/testing';

import { type CustomerNote, customerNotesPath, newNote } from '../../../records/customer-note';
import { NOTE_COLLECTION } from '../../../records/note-collection';
import { newRewardRule, REWARD_PROGRAM, rewardCountsPath } from '../../../records/reward-program';
import { setScene, settled } from '../../testing';
import { NotesService } from './notes.service';

const NOW = new Date(2026, 3, 6);
const PATH = customerNotesPath('anna');
const note = (id: string, known: Partial<CustomerNote> = {}): CustomerNote => ({ ...newNote('customer', 'goals', NOW), id, ...known });

async function open(user: string) {
  const rule = newRewardRule({ type: 'earner', earnerAssetType: 'note collection', selectedAssetId: 'goals', earns: 3 });
  const stored = {
    [`${NOTE_COLLECTION.path}/goals`]: { ...NOTE_COLLECTION.blank(), name: 'Goals' },
    [`${NOTE_COLLECTION.path}/diet`]: { ...NOTE_COLLECTION.blank(), name: 'Diet', staff: true },
    [`${NOTE_COLLECTION.path}/ideas`]: { ...NOTE_COLLECTION.blank(), name: 'Ideas' },
    [`${REWARD_PROGRAM.path}/points`]: { ...REWARD_PROGRAM.blank(), rewardProgramAssetConfigs: [rule] },
    [`${PATH}/a`]: note('a', { title: 'Run', reviews: 2 }),
  };
  const scene = await setScene(stored, { user, answers: { Choose: 'ideas' } });
  const notes = TestBed.inject(NotesService);
  await settled();
  return { ...scene, notes, found: () => scene.database.read<CustomerNote>(`${PATH}/a`) };
}

test.each([
  ['anna', { points: 3 }],
  ['liam', null],
])('a completed note earns its customer what the collection gives, once, when %s completes it', async (user, earned) => {
  const { notes, found, database } = await open(user);
  await notes.toggleComplete('anna', note('a'), { id: 'goals' });
  const done = found() as CustomerNote;
  expect([done.complete, done.completedAt instanceof Date]).toEqual([true, true]);
  await notes.toggleComplete('anna', done, { id: 'goals' });
  await settled();
  expect(found()).toMatchObject({ complete: false, completedAt: null });
  expect(database.read(rewardCountsPath('anna'))).toEqual(earned && expect.objectContaining(earned));
  expect(database.read(rewardCountsPath('liam'))).toBeNull();
});

test('saves only what was changed, counts reviews up, moves what is still there', async () => {
  const { notes, found, database } = await open('anna');
  const opened = note('a', { title: 'Run', reviews: 2 });
  await database.update(`${PATH}/a`, { archived: true });
  await notes.addReview('anna', opened);
  await notes.save('anna', { ...opened, title: 'Run 10 km' }, opened);
  expect(found()).toMatchObject({ title: 'Run 10 km', reviews: 3, archived: true });
  expect(await notes.move('anna', [note('gone'), opened])).toBe(true);
  expect([found()?.collection, database.read(`${PATH}/gone`)]).toEqual(['ideas', null]);
});
