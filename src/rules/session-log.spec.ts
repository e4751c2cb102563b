import type { LogEntry, LogType } from '../records/session-log';
import { inOrder, logText, newestThatFit } from './session-log';

const entry = (log: string, type: LogType = 'log', time = 0): LogEntry => ({ log, type, time: new Date(time) });

test.each([
  [['text', 7, null], 'text,7,'],
  [[new TypeError('no'), [1, [2]], {}], 'TypeError: no,1,2,[object Object]'],
  [[{ message: 'Http failure: 402', error: { message: 'Your card was declined.' } }], 'Http failure: 402 - Your card was declined.'],
  [[Symbol('odd'), Object.create(null)], '[symbol],[object]'],
])('a console line becomes text whatever was handed over', (parts, text) => {
  expect(logText(parts)).toBe(text);
});

test('entries are ordered by time, those of one moment by type', () => {
  const mixed = [entry('d', 'event', 5), entry('c', 'err', 5), entry('b', 'log', 5), entry('a', 'route', 1)];
  expect(inOrder(mixed).map(({ log }) => log)).toEqual(['a', 'b', 'c', 'd']);
});

test('a log that is too large for its document keeps the newest entries', () => {
  const long = Array.from({ length: 1_000 }, (_, index) => entry(`${index} ${'é'.repeat(1_000)}`));
  const kept = newestThatFit(long);
  expect(kept.at(-1)).toBe(long.at(-1));
  expect(kept.length).toBeGreaterThan(400);
  expect(new TextEncoder().encode(JSON.stringify(kept)).length).toBeLessThan(1_048_576);
  expect(newestThatFit(long.slice(0, 10))).toHaveLength(10);
});
