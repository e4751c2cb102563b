import { show, wallClock } from '../../../rules/time';
import { showPage } from '../../testing';
import { SelectDateCalendarPageModule } from './select-date-calendar.module';
import { SelectDateCalendarPage } from './select-date-calendar.page';

afterEach(() => vi.useRealTimers());

async function open(now: string, inputs: object, answers: Record<string, unknown>) {
  vi.useFakeTimers({ now: new Date(now), toFake: ['Date'] });
  const shown = await showPage(SelectDateCalendarPageModule, SelectDateCalendarPage, {}, {}, { inputs: { ...inputs }, answers });
  return { ...shown, close: vi.spyOn(shown.page.result, 'close').mockResolvedValue() };
}

test.each([
  ['Australia/Melbourne', '2026-10-04T00:00+10:00', '2026-10-05T00:00+11:00'], // clocks go on at two
  ['Asia/Beirut', '2027-03-28T01:00+03:00', '2027-03-29T00:00+03:00'], // and here at midnight
])('a day in %s lasts from its first moment to that of the next day', async (timezone, start, end) => {
  const { page, close } = await open(start, { timezone, mode: 'report' }, { Confirm: 'Create Report' });
  const { date } = page.days().find(({ date }) => show(date, 'day', timezone) === show(new Date(start), 'day', timezone))!;
  await page.dayClicked(date);
  await page.dayClicked(date);
  expect(close).toHaveBeenCalledWith('report', { startTime: new Date(start), endTime: new Date(end) });
});

test('a time to come is chosen by the clock of its place; what has begun is refused', async () => {
  const timezone = 'Australia/Melbourne';
  const { page, fixture, element, said, close } = await open('2027-01-06T23:20:00Z', { timezone }, {}); // Thursday, 10:20 there
  page.changeInterval(15);
  fixture.detectChanges();
  const press = (label: string) => element.querySelector<HTMLElement>(`.segment[aria-label="${label}"]`)!.click();
  press('Thu 7th January 10:15');
  expect(said).toEqual(['Passed.: This time has already passed. Please select again.']);
  press('Thu 7th January 10:30');
  await vi.waitUntil(() => close.mock.calls.length);
  const time = new Date('2027-01-06T23:30:00Z');
  expect(close).toHaveBeenCalledWith('passDate', { time });
  expect(wallClock(time, timezone)).toEqual({ weekday: 4, minutes: 10 * 60 + 30 });
});
