import { LOCATION } from '../../../records/location';
import { blankSplits, blankWeek, DEFAULT_OPENING_HOURS } from '../../../records/opening-hours';
import { blankStaffDisplay, staffDisplayPath } from '../../../records/staff-display';
import { userPath } from '../../../records/user';
import { showPage } from '../../testing';
import { DetailsHoursSetPageModule } from './details-hours-set.module';
import { DetailsHoursSetPage } from './details-hours-set.page';

const path = `${LOCATION.path}/fitzroy`;

const show = () =>
  showPage(
    DetailsHoursSetPageModule,
    DetailsHoursSetPage,
    {},
    {
      [path]: { ...LOCATION.blank(), name: 'Fitzroy', openingHours: blankWeek() },
      [DEFAULT_OPENING_HOURS.path]: { openingHours: blankWeek(), old: true },
      [staffDisplayPath('fitzroy')]: blankStaffDisplay(),
      [userPath('anna')]: { activeLocation: 'fitzroy' },
    },
    { answers: { DetailsHoursSetSplitPage: { role: 'save', data: { start: '12:0', end: null } } } },
  );

test("a location's hours and breaks are stored together, once they make sense", async () => {
  const { page, database, said } = await show();
  page.openingHours[1].close = '08:45';
  expect(page.disableSave()).toBe(true);
  page.openingHours[1].close = '09:00'; // closed all day
  expect(page.disableSave()).toBe(false);
  await page.manageSplit(2);
  expect(page.places.locations[0].openingHours).toEqual(blankWeek()); // nothing leaks before it is saved

  await page.handleSaveHours();
  const openingHoursSplits = blankSplits();
  openingHoursSplits[2] = { start: '12:0', end: null };
  expect(database.read(path)).toMatchObject({ name: 'Fitzroy', openingHours: page.openingHours, openingHoursSplits });
  expect(database.read(staffDisplayPath('fitzroy'))).toMatchObject({ setupOpeningHours: false });
  expect(said).toEqual(['Saved: Saved opening hours.']);
});

test('the default week is stored alone', async () => {
  const { page, database } = await show();
  page.setSubjectLocationOpeningHours('default');
  page.openingHours[0].close = '15:00';
  await page.handleSaveHours();
  expect(database.read(DEFAULT_OPENING_HOURS.path)).toEqual({ id: 'openingHours', openingHours: page.openingHours });
  expect(database.read(path)).toMatchObject({ openingHours: blankWeek() });
});
