import { LOCATION } from '../../../records/location';
import { blankSplits, blankWeek, DEFAULT_OPENING_HOURS } from '../../../records/opening-hours';
import { blankStaffDisplay, staffDisplayPath } from '../../../records/staff-display';
import { userPath } from '../../../records/user';
import { settled, showPage } from '../../testing';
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
    { answers: { Leave: false, DetailsHoursSetSplitPage: { role: 'save', data: { start: '12:0', end: null } } } },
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

test('a day that a colleague has changed since stays changed', async () => {
  const { page, database } = await show();
  const early = blankWeek().map((day, place) => (place === 5 ? { ...day, close: '15:00' } : day));
  await database.update(path, { openingHours: early });
  await settled();
  page.openingHours[1].open = '07:00';
  await page.handleSaveHours();
  const week = early.map((day, place) => (place === 1 ? { ...day, open: '07:00' } : day));
  expect([database.read(path), page]).toMatchObject([{ openingHours: week }, { openingHours: week }]);
});

test('the default week is stored alone', async () => {
  const { page, database, said } = await show();
  await page.choose('default');
  page.openingHours[0].close = '15:00';
  await page.choose('fitzroy');
  expect([page.subjectLocation, page.openingHours[0].close, said.length]).toEqual(['default', '15:00', 1]); // he would rather save it
  await page.handleSaveHours();
  expect(database.read(DEFAULT_OPENING_HOURS.path)).toEqual({ id: 'openingHours', openingHours: page.openingHours });
  expect(database.read(path)).toMatchObject({ openingHours: blankWeek() });
});
