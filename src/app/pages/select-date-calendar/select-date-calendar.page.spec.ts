import { showPage } from '../../testing';
import { SelectDateCalendarPageModule } from './select-date-calendar.module';
import { SelectDateCalendarPage } from './select-date-calendar.page';

afterEach(() => vi.useRealTimers());

test.each([
  ['Australia/Melbourne', '2026-10-04T00:00+10:00', '2026-10-05T00:00+11:00'], // clocks go on at two
  ['Asia/Beirut', '2027-03-28T01:00+03:00', '2027-03-29T00:00+03:00'], // and here at midnight
])('a day in %s lasts from its first moment to that of the next day', async (timezone, start, end) => {
  vi.useFakeTimers({ now: new Date(start), toFake: ['Date'] });
  const options = { inputs: { timezone }, answers: { Confirm: 'Create Report' } };
  const { page } = await showPage(SelectDateCalendarPageModule, SelectDateCalendarPage, {}, {}, options);
  const close = vi.spyOn(page.result, 'close').mockResolvedValue();
  const { date } = page.days().find(({ date }) => page.label(date) === page.label(new Date(start)))!;
  await page.press(date);
  await page.press(date);
  expect(close).toHaveBeenCalledWith('report', { startTime: new Date(start), endTime: new Date(end) });
});
