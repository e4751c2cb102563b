import { SEQUENCE } from '../../../records/sequence';
import { type SequenceCompletion, sequenceCompletionsPath } from '../../../records/sequence-completion';
import { showPage } from '../../testing';
import { TimerCompletionsPageModule } from './timer-completions.module';
import { TimerCompletionsPage } from './timer-completions.page';

const PATH = sequenceCompletionsPath('anna');
const run = (id: string, hour: number, sequenceId = 'hiit') => {
  const [start, end] = [new Date(2027, 2, 1, hour), new Date(2027, 2, 1, hour, 29, 30)];
  return { [`${PATH}/${id}`]: { sequence: { name: id }, sequenceId, start, end } };
};
const open = (params = {}, answers = {}) =>
  showPage(
    TimerCompletionsPageModule,
    TimerCompletionsPage,
    params,
    {
      ...run('a', 11),
      ...run('b', 10, 'run'),
      ...run('c', 9),
      [`${PATH}/d`]: { sequence: 'nonsense', start: 'never', sequenceId: 'hiit' },
      [`${SEQUENCE.path}/hiit`]: { name: 'HIIT', analysisUrls: ['/chart?heading=Runs'] },
    },
    { answers },
  );
const ids = (runs: SequenceCompletion[] | null) => runs?.map(({ id }) => id).join('');

test('lists the runs of one session, newest first, also beside one that holds nonsense', async () => {
  const { page, text } = await open({ scsid: 'hiit' });
  expect(ids(page.sequenceCompletions)?.replace('d', '')).toBe('ac');
  expect([text().includes('30 minutes.'), page.optionIcon]).toEqual([true, 'flag']);
});

test('selects one by one, or from one mark to the next below it', async () => {
  const { page, said, world } = await open();
  const list = page.sequenceCompletions!.filter(({ id }) => id !== 'd');
  const mark = (place: number) => page.addSelectedCompletionIndex(list, place);
  const marked = (...places: number[]) => {
    places.forEach(mark);
    return ids(page.selectedCompletions);
  };
  expect([marked(0, 1), marked(1, 1), marked(2, 0)]).toEqual(['ab', 'b', '']);
  await page.pressedHeading();
  expect(said.at(-1)).toMatch(/^Options: Swipe left/);

  mark(1);
  for (const place of [2, 0, 2]) page.toggleSelectedCompletions(list[place]);
  expect(ids(page.selectedCompletions)).toBe('a');
  world.answers['Options'] = 'Analytics';
  await page.pressedHeading();
  expect(world.opened).toMatchObject([{ page: 'TimerAnalyticsPage', inputs: { selected: [list[0]] } }]);
  world.answers['Options'] = 'Clear Selected';
  await page.pressedHeading();
  expect([ids(page.selectedCompletions), marked(2)]).toEqual(['', 'bc']); // the first mark has waited
});
