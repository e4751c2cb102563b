import { LOCATION } from '../../../records/location';
import { blankWeek } from '../../../records/opening-hours';
import { userPath } from '../../../records/user';
import { showPage } from '../../testing';
import { DetailsHoursPageModule } from './details-hours.module';
import { DetailsHoursPage } from './details-hours.page';

const place = (openingHoursTz: string) => ({ ...LOCATION.blank(), openingHours: blankWeek(), openingHoursTz });

test('a business without locations shows no hours, and waits for none', async () => {
  expect((await showPage(DetailsHoursPageModule, DetailsHoursPage)).text()).toMatch(/None$/);
});

test.each<[whose: string, activeLocation: string | null, shown: RegExp]>([
  ['his location', 'b', /MondayOpening09:00 am AWST/],
  ['the first location while he has none', null, /MondayOpening09:00 am JST/],
  ['the one that serves him once his own is deleted', 'gone', /MondayOpening09:00 am JST/],
])('a customer sees the hours of %s', async (_, activeLocation, shown) => {
  const stored = { [`${LOCATION.path}/a`]: place('Asia/Tokyo'), [`${LOCATION.path}/b`]: place('Australia/Perth') };
  const { text } = await showPage(DetailsHoursPageModule, DetailsHoursPage, {}, { ...stored, [userPath('anna')]: { activeLocation } });
  expect(text()).toMatch(shown);
});
