import { Injectable, type Provider } from '@angular/core';
import {
  CalendarDateFormatter,
  CalendarModule,
  CalendarMomentDateFormatter,
  DateAdapter,
  DateFormatterParams,
  MOMENT,
} from 'angular-calendar';
import { adapterFactory } from 'angular-calendar/date-adapters/moment';

import moment from '../../../rules/time';

const format = (pattern: string) =>
  function ({ date }: DateFormatterParams): string {
    return moment(date).format(pattern);
  };

/** Headers, titles and hours of the calendar views, in the zone that the date library has as its default. */
@Injectable()
export class CustomDateFormatter extends CalendarMomentDateFormatter {
  override monthViewColumnHeader = format('ddd');
  override monthViewTitle = format('MMM YYYY');
  override weekViewColumnHeader = format('ddd');
  override weekViewColumnSubHeader = format('DD/M');
  override dayViewHour = format('HH:mm');
}

/** For the component that shows a calendar view; its module imports `CalendarModule`. */
export const CALENDAR_PROVIDERS: Provider[] = [
  { provide: MOMENT, useValue: moment },
  ...((CalendarModule.forRoot(
    { provide: DateAdapter, useFactory: () => adapterFactory(moment) },
    { dateFormatter: { provide: CalendarDateFormatter, useClass: CustomDateFormatter } },
  ).providers ?? []) as Provider[]),
];
