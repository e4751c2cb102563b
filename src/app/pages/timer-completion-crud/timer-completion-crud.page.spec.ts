import { newInterval, SEQUENCE } from '../../../records/sequence';
import { type SequenceCompletion, sequenceCompletionsPath } from '../../../records/sequence-completion';
import { newCompletion } from '../../../rules/completions';
import { showPage } from '../../testing';
import { TimerCompletionCrudPageModule } from './timer-completion-crud.module';
import { TimerCompletionCrudPage } from './timer-completion-crud.page';

const PATH = sequenceCompletionsPath('anna');
const sequence = { ...SEQUENCE.blank(), id: 'hiit', name: 'HIIT', intervals: [newInterval('1'), newInterval('2')] };
const [start, end, between] = ['10:00:07', '10:20:37', '10:03:00'].map((time) => new Date(`2027-03-01T${time}Z`));
const open = (inputs: object, stored = {}) =>
  showPage(TimerCompletionCrudPageModule, TimerCompletionCrudPage, {}, stored, { inputs: { ...inputs } });
const minutesOf = ({ start, end, sequence: { intervals } }: SequenceCompletion) =>
  [...intervals.map(({ completeTime }) => completeTime), end].map((time) => (Number(time) - +start) / 60_000);

test('a run of the last hour is logged, unless its time is changed; what is no number of minutes cannot be stored', async () => {
  const { page, database } = await open({ mode: 'add', sequence });
  expect(minutesOf(page.subjectSequenceCompletion)).toEqual([30, 60, 60]);
  const type = (duration: string) => {
    page.duration = duration;
    page.setDuration();
    return [page.allowed, minutesOf(page.subjectSequenceCompletion).at(-1)];
  };
  expect([type('30'), type('half'), type('-5'), type('0'), type('12,5')]).toEqual([
    [true, 30],
    [false, 30],
    [false, 30],
    [true, 0],
    [true, 12.5],
  ]);
  await page.add();
  const [run] = database.readList<SequenceCompletion>(PATH);
  expect([run.sequenceId, minutesOf(run)]).toEqual(['hiit', [6.25, 12.5, 12.5]]);
});

test('a run that was timed keeps the times of its intervals until its own are changed', async () => {
  const intervals = [newInterval('1', { complete: true, completeTime: between }), newInterval('2', { complete: true, completeTime: end })];
  const completion = { ...newCompletion({ ...sequence, intervals }, start, end), id: 'a' };
  const { page, database } = await open({ mode: 'edit', completion }, { [`${PATH}/a`]: completion });
  const stored = () => database.read<SequenceCompletion>(`${PATH}/a`)!;
  expect(page.duration).toBe('20.5');
  await page.edit();
  expect(stored()).toEqual(completion);
  page.startRef = new Date(2027, 1, 28, 8);
  await page.edit();
  expect([minutesOf(stored()), stored().start]).toEqual([[10.25, 20.5, 20.5], new Date(2027, 1, 28, 8)]);
  await page.delete();
  expect(stored()).toBeNull();
});
