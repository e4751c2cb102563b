import { newInterval, type SequenceInterval } from '../records/sequence';
import { countsDown, elapsedText, lengthOf, menusToggled, strokes, tick } from './timer';

type Step = Partial<SequenceInterval> | number;
const steps = (...all: Step[]) => all.map((step) => newInterval('', typeof step === 'number' ? { length: step } : step));
const waits = { type: 'triggered' } as const;

/** The ticks at which something ends; `triggers` are those before which somebody says "next". */
function ends(intervals: SequenceInterval[], ...triggers: number[]): number[] {
  const found: number[] = [];
  let run = { currentIntervalIndex: 0, currentTimeRemaining: lengthOf(intervals[0]), triggerNext: false };
  for (let count = 1; count <= 100; count++) {
    const { ended, ...next } = tick(intervals, { ...run, triggerNext: run.triggerNext || triggers.includes(count) });
    run = next;
    if (ended) found.push(count);
    if (ended === 'sequence') break;
  }
  return found;
}

it.each([
  ['one interval', steps(5), [], [6]],
  ['later ones, whose first second is still to come', steps(5, 5, 0), [], [6, 13, 15]],
  ['no length at all', steps(0), [], [1]],
  ['lengths that are no numbers', steps({ length: null }, { length: NaN }, { length: -3 }, { length: 'x' as never }), [], [1, 3, 5, 7]],
  ['what waits for somebody', steps(2, waits, 1), [10], [3, 10, 13]],
  ['a word too early, which counts for the next that waits', steps(2, 2, waits, waits), [1, 20], [3, 7, 8, 20]],
  ['what waits at the end', steps(waits), [7], [7]],
  ['what nobody ends', steps(waits, 1), [], []],
])('ends %s in time', (_, intervals, triggers, found) => {
  expect(ends(intervals, ...triggers)).toEqual(found);
});

it('counts on below zero while it waits, and leaves the word for later alone', () => {
  const intervals = steps(waits, 3);
  expect(tick(intervals, { currentIntervalIndex: 0, currentTimeRemaining: -4, triggerNext: false })).toEqual({
    currentIntervalIndex: 0,
    currentTimeRemaining: -5,
    triggerNext: false,
    ended: null,
  });
  expect(tick(intervals, { currentIntervalIndex: 1, currentTimeRemaining: 2, triggerNext: true })).toMatchObject({
    currentTimeRemaining: 1,
    triggerNext: true,
  });
});

it.each([
  [{ length: 10, countdownToEnd: 3 }, [4, 3, 2, 1, 0], [3, 2, 1]],
  [{ length: 10, countdownToEnd: 0 }, [2, 1, 0], []],
  [{ ...waits, countdownToEnd: null }, [0, -1, -2], [-1, -2]],
])('counts %o down', (interval, counts, sounding) => {
  const [step] = steps(interval);
  expect(counts.filter((count) => countsDown(step, count))).toEqual(sounding);
});

it('opens and closes the side menus at their seconds', () => {
  const [step] = steps({ length: 10, utilityToggleTimes: [0, 4], featureToggleTimes: [4, null] });
  expect([11, 10, 6, 0].map((count) => menusToggled(step, count))).toEqual([[], ['end'], ['end', 'start'], []]);
});

it.each([
  ['in time', 1000, [1000]],
  ['a little early', 999, []],
  ['a little late', 1999, [1000]],
  ['after a while in the background', 4500, [1000, 2000, 3000, 4000]],
  ['after the clock was set back', -3_600_000, [-3_600_000]],
])('strikes %s', (_, now, found) => {
  expect(strokes(0, now)).toEqual(found);
});

it('reads lengths and writes times', () => {
  expect(['30', 2.9, undefined, Infinity].map((length) => lengthOf({ length: length as number }))).toEqual([30, 2, 0, 0]);
  expect([0, 3671, 90_000, -1].map(elapsedText)).toEqual(['00:00:00', '01:01:11', '01:00:00', '00:00:00']);
});
