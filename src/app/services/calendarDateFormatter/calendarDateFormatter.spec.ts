import { TestBed } from '@angular/core/testing';
import { CalendarDateFormatter } from 'angular-calendar';

import moment from '../../../rules/time';
import { CALENDAR_PROVIDERS } from './calendarDateFormatter';

test('calendar labels follow the default zone of the date library', () => {
  TestBed.configureTestingModule({ providers: CALENDAR_PROVIDERS });
  const labels = TestBed.inject(CalendarDateFormatter);
  const date = new Date('2020-01-04T20:00:00Z');
  moment.tz.setDefault('Australia/Melbourne');
  expect([
    labels.monthViewColumnHeader({ date }),
    labels.monthViewTitle({ date }),
    labels.weekViewColumnHeader({ date }),
    labels.weekViewColumnSubHeader({ date }),
    labels.dayViewHour({ date }),
  ]).toEqual(['Sun', 'Jan 2020', 'Sun', '05/1', '07:00']);
  moment.tz.setDefault();
});
