import { newFormItem } from '../records/form-item';
import { dateLimits, datePartsOf, dateText, firstAnswer, pickedFirst } from './date-answer';

const item = (settings: Record<string, string>, value = '2026-03-07T14:05') => ({
  ...newFormItem('a'),
  configurations: Object.entries(settings).map(([key, text]) => ({ key, value: text })),
  value,
});

it.each([
  [{}, 'date-time', 'Sat 7 Mar 2026, 2:05 PM'],
  [{ display_format: 'MMM DD, YYYY' }, 'date', 'Mar 07, 2026'],
  [{ display_format: 'd MMMM yyyy' }, 'date', '7 March 2026'],
  [{ display_format: 'DDDD [the] D' }, 'date', 'Saturday the 7'],
  [{ display_format: 'HH:mm' }, 'time', '14:05'],
  [{ display_format: 'MM yyy' }, 'month-year', '03 2026'],
  [{ display_format: 'h:mm a' }, 'time', '2:05 PM'],
  [{ display_format: 'MM/yy', picker_format: 'YYYY' }, 'year', '03/26'],
  [{ display_format: "MMMM 'of the year' yyyy" }, 'month-year', 'March of the year 2026'],
  [{ picker_format: 'MMMM YYYY' }, 'month-year', 'Sat 7 Mar 2026, 2:05 PM'],
])('a date with %j asks for its %s and reads "%s"', (settings, parts, text) => {
  expect([datePartsOf(item(settings)), dateText(item(settings))]).toEqual([parts, text]);
});

it('has no text for what staff have typed as a first answer and is no date, and no limit either', () => {
  const odd = item({ min: '2020-06', max: 'soon' }, 'tomorrow');
  expect([dateText(odd), dateLimits(odd)]).toEqual(['', { min: '2020-06', max: '2099' }]);
});

it.each([
  [{}, '2026-03-07T14:05'],
  [{ max: '2025' }, '2025-01-01T00:00'],
  [{ max: '2026-03-07' }, '2026-03-07T14:05'],
  [{ min: '2026-04' }, '2026-04-01T00:00'],
])('within %j the picker begins at %s', (settings, first) => {
  expect(pickedFirst(item(settings), new Date())).toBe(first);
  const now = new Date('2026-03-07T14:05:20');
  const begins = firstAnswer(item(settings, 'an earlier answer'), now);
  expect(begins).toBe((first === '2026-03-07T14:05' ? now : new Date(first)).toISOString());
});
