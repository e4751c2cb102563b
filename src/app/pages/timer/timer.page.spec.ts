import { newInterval, SEQUENCE, type Sequence } from '../../../records/sequence';
import { showPage } from '../../testing';
import { TimerPageModule } from './timer.module';
import { TimerPage } from './timer.page';

const session = (length: number, more: Partial<Sequence> = {}): Sequence => ({
  ...SEQUENCE.blank(),
  name: 'Stretch',
  intervals: Array.from({ length }, (_, place) => newInterval(`${place}`, { name: `step ${place + 1}` })),
  ...more,
});
const open = (sequence: Sequence) => showPage(TimerPageModule, TimerPage, { tid: 'one' }, { [`${SEQUENCE.path}/one`]: sequence });

test.each<[string, Sequence, steps: (number | 'over' | `to ${number}`)[], slides: number[]]>([
  ['and come back at its end', session(3), [0, 1, 2, 'over'], [1, 2, 3, 0]],
  ['but for a page that comes after it', session(3, { completionRoute: '/thanks' }), [0, 1, 2, 'over'], [1, 2, 3, 3]],
  ['and stay where there is but one', session(1), [0, 'over'], [1, 1]],
  ['until somebody turns them, for this interval', session(3), [0, 'to 2', 0, 2], [1, 2, 2, 3]],
  ['from the last one by way of the first', session(3), [0, 'to 3', 1, 1], [1, 3, 0, 2]],
])('the slides follow the run %s', async (_how, sequence, steps, slides) => {
  const { page } = await open({ ...sequence, displaySlides: true });
  const shown = steps.map((step) => {
    const turned = typeof step === 'string' && /\d/.exec(step);
    if (turned) page.slide = Number(turned[0]);
    else {
      page.timer.subjectTimer = step === 'over' ? null : sequence;
      page.timer.currentIntervalIndex = step === 'over' ? null : Number(step);
      page.checkSlide();
    }
    return page.slide;
  });
  expect(shown).toEqual(slides);
  page.timer.subjectTimer = null;
});

test('a session runs under the id of its address, and every page then speaks of the running interval', async () => {
  vi.spyOn(HTMLMediaElement.prototype, 'play').mockResolvedValue();
  const { page, text, element } = await open(session(2, { id: null }));
  expect(text()).toContain('Stretch');
  vi.useFakeTimers(); // the run's clock ends with the test
  page.play(new Event('click'), page.sequence!);
  page.play(new Event('click'), { ...session(1), id: 'two' });
  expect([page.timer.subjectTimer?.id, page.heading, text().includes('Pause')]).toEqual(['one', 'step 1', true]);
  expect(element.querySelector('[aria-label=Play]')).toBeNull();
  expect(document.activeElement?.ariaLabel ?? document.activeElement?.getAttribute('aria-label')).toBe('Running'); // for the keyboard
  vi.useRealTimers();
});
