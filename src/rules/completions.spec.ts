import type { CustomerNote } from '../records/customer-note';
import { newInterval, SEQUENCE } from '../records/sequence';
import {
  completionTitle,
  intervalRewards,
  loggedRun,
  minutesBetween,
  newCompletion,
  noteFields,
  readRun,
  sumCompletions,
} from './completions';

const at = (time: string) => new Date(`2027-03-01T${time}Z`);
const note = (id: string) => ({ id, title: `goal ${id}`, collection: 'goals' }) as CustomerNote;
const run = (start: string, end: string, about: string | null = null) =>
  newCompletion({ ...SEQUENCE.blank(), id: 'hiit', name: 'HIIT' }, at(start), at(end), about ? note(about) : null);

it('keeps a sequence that never had a group, and its note with all that tells of it', () => {
  const { groupId: _, ...old } = SEQUENCE.blank();
  expect(newCompletion({ ...old, id: 'old' } as never, at('08:00'), at('09:00'))).toMatchObject({ sequenceGroupId: null, noteId: null });
  expect(noteFields(note('a'))).toEqual({ associatedNote: note('a'), noteId: 'a', noteCollectionId: 'goals' });
  expect([completionTitle(run('08:00', '09:00')), completionTitle(run('08:00', '09:00', 'a'))]).toEqual(['HIIT', 'HIIT (goal a)']);
});

it('spreads the intervals of a logged run over its time', () => {
  const logged = { ...run('08:00', '09:00'), sequence: { ...SEQUENCE.blank(), intervals: [newInterval('1'), newInterval('2')] } };
  const times = (minutes: number) => {
    const { sequence, end } = loggedRun(logged, at('10:00'), minutes);
    return [...sequence.intervals.map(({ completeTime }) => completeTime), end];
  };
  expect(times(30)).toEqual([at('10:15'), at('10:30'), at('10:30')]);
  expect(times(0)).toEqual([at('10:00'), at('10:00'), at('10:00')]);
  expect(logged.sequence.intervals[0].completeTime).toBeNull();
});

it('adds up what the completed intervals earn', () => {
  const interval = (rewardStamps: number, complete: boolean, ...rewardPrograms: string[]) =>
    newInterval('', { rewardStamps, complete, rewardPrograms });
  const earned = intervalRewards([interval(2, true, 'b', 'a'), interval(3, true, 'b'), interval(9, false, 'a'), interval(1, true)]);
  expect([...earned]).toEqual([
    ['b', 5],
    ['a', 2],
  ]);
});

it('sums completions by their notes, in whole minutes', () => {
  const sums = sumCompletions([
    run('09:00:00', '09:10:20', 'b'),
    run('08:00:00', '08:10:20'),
    run('10:00:00', '10:10:20', 'a'),
    run('07:30:00', '07:40:20', 'b'),
  ]);
  expect(sums).toMatchObject({ start: at('07:30'), end: at('10:10:20'), number: 4, length: 40 });
  expect(sums.notes.map(({ id, number, numberShare, lengthShare }) => [id, number, numberShare, lengthShare])).toEqual([
    ['b', 2, 50, 50],
    ['a', 1, 25, 25],
  ]);
  expect(sums.noNote).toEqual({ number: 1, length: 10, numberShare: 25, lengthShare: 25 });
  expect(sumCompletions([run('08:00:00', '08:00:10')]).noNote.lengthShare).toBe(0);
  expect([minutesBetween(at('08:00'), at('08:29:30')), minutesBetween(at('08:00'), at('08:29:29'))]).toEqual([30, 29]);
});

it.each<[string, object]>([
  ['nothing', {}],
  ['no times', { start: 'yesterday', end: 7 }],
  ['no intervals', { sequence: { intervals: 'many' }, associatedNote: 'a note' }],
  ['broken intervals', { sequence: { name: 'HIIT', intervals: [null, 'Squats', { completeTime: 'late' }] }, end: new Date(NaN) }],
])('a run in which its customer has stored %s can be drawn and summed all the same', (_what, stored) => {
  const { start, end, sequence, associatedNote } = readRun(stored);
  expect([start.getTime(), end.getTime(), associatedNote]).toEqual([0, 0, null]);
  for (const { complete, completeTime } of sequence.intervals) expect([complete, completeTime]).toEqual([false, null]);
  expect(sumCompletions([readRun(stored)])).toMatchObject({ number: 1, length: 0 });
});
