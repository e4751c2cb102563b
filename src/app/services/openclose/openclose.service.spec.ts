import { TestBed } from '@angular/core/testing';

import { LOCATION } from '../../../records/location';
import { blankWeek } from '../../../records/opening-hours';
import { userPath } from '../../../records/user';
import { setScene, settled } from '../../testing';
import { SignInService } from '../firebase/sign-in.service';
import { OpencloseService } from './openclose.service';

const place = (openingHoursTz: string) => ({ ...LOCATION.blank(), openingHours: blankWeek(), openingHoursTz });
const path = (id: string) => `${LOCATION.path}/${id}`;

afterEach(() => vi.useRealTimers());

test('the state follows the minute, the hours, the active location and its zone', async () => {
  vi.useFakeTimers({ now: new Date('2026-06-16T09:00:30+10:00') }); // a Tuesday
  const { database } = await setScene({
    [path('melbourne')]: place('Australia/Melbourne'),
    [path('perth')]: place('Australia/Perth'),
    [userPath('anna')]: { activeLocation: 'perth' },
  });
  const hours = TestBed.inject(OpencloseService);
  await settled();
  const state = () => [hours.open, hours.preOpen, hours.closed, hours.locationTimeZone];
  expect(state()).toEqual([false, true, false, 'Australia/Perth']);

  await database.update(userPath('anna'), { activeLocation: 'melbourne' });
  await settled();
  expect(state()).toEqual([false, false, false, 'Australia/Melbourne']);
  vi.advanceTimersByTime(30_000);
  expect(hours.open).toBe(true);
  expect([hours.time, hours.returnFormattedMoment('13:5')]).toEqual(['09:01:00 am AEST', '01:05 pm AEST']);

  await database.update(path('melbourne'), { openingHours: blankWeek().map((day) => ({ ...day, close: day.open })) });
  await settled();
  expect([hours.open, hours.closed]).toEqual([false, true]);

  await database.update(userPath('anna'), { activeLocation: 'perth' });
  await database.remove(path('perth'));
  await settled();
  expect([hours.locationTimeZone, hours.closed]).toEqual(['Australia/Melbourne', true]);

  await database.replace(path('hobart'), place('Australia/Hobart')); // visitors are served by the first location
  await TestBed.inject(SignInService).signOut();
  await settled();
  expect(hours.locationTimeZone).toBe('Australia/Hobart');
});
