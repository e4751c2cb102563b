import type { SettingsKind } from './kind';

/** Times of day are wall-clock times at the location: "09:00", or "9:0" in breaks. Equal times mean closed all day. */
export interface OpeningHoursDay {
  day: string;
  open: string;
  close: string;
}

/** A break inside a day. One with a single time closes nothing. */
export interface OpeningHoursSplit {
  start: string | null;
  end: string | null;
}

export const WEEKDAYS = ['sunday', 'monday', 'tuesday', 'wednesday', 'thursday', 'friday', 'saturday'] as const;

/** Monday to Friday from nine to five. */
export const blankWeek = (): OpeningHoursDay[] =>
  WEEKDAYS.map((day, i) => (i === 0 || i === 6 ? { day, open: '12:00', close: '12:00' } : { day, open: '09:00', close: '17:00' }));

export const blankSplits = (): (OpeningHoursSplit | null)[] => WEEKDAYS.map(() => null);

/** The week that new locations copy. */
export interface DefaultOpeningHours {
  openingHours: OpeningHoursDay[];
}

export const DEFAULT_OPENING_HOURS: SettingsKind<DefaultOpeningHours> = {
  path: 'openingHours/openingHours',
  blank: () => ({ openingHours: blankWeek() }),
};
