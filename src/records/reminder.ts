import type { Channels } from './channels';
import type { CustomerNote } from './customer-note';
import type { Stored } from './stored';

/** When something comes again, by the clock of UTC: one of the first three is set. */
export interface Recurrance {
  daily: boolean;
  /** Sunday is 0. */
  weekly: number | null;
  /** The day of the month. */
  monthly: number | null;
  /** "7:5" is five past seven. */
  time: string | null;
}

export const REPEATS = ['daily', 'weekly', 'monthly'] as const;
export type Repeat = (typeof REPEATS)[number];

/** The same as somebody has chosen it, by the clocks around him: when these change, the time of day stays. */
export interface ChosenTimes {
  repeat: Repeat;
  /** A weekday, of which Sunday is 0, or a day of the month. */
  day: number | null;
  time: string;
  zone: string;
}

export type NoteTemplate = Omit<CustomerNote, 'addedAt'> & { addedAt: Date | null };

/** A message to one customer at a time that was chosen, or a note that is written for him again and again. The server sends it. */
export interface Reminder extends Stored, Channels {
  uid: string;
  templateId: string | null;
  title: string | null;
  message: string | null;
  /** The page that the message leads to. */
  route: string;
  html: string | null;
  dynamicData: unknown[];
  addedBy: 'user' | 'staff';
  automation: string | null;
  type: 'single' | 'recurring';
  /** Of a single one. */
  time: Date | null;
  recurrance: Recurrance;
  /** Older records lack it, and go by `recurrance`. */
  chosen: ChosenTimes | null;
  hhmmutc: string | null;
  /** How often it comes at most. */
  runOccurances: number | null;
  ranOccurances: number;
  archived: boolean;
  completions: Date[];
  location: string | null;
  locationTimezone: string | null;
  /** Makes it a recurring note. */
  noteTemplate: NoteTemplate | null;
}

export const remindersPath = (uid: string) => `users/${uid}/reminders`;

export const blankReminder = (uid: string, addedBy: Reminder['addedBy']): Reminder => ({
  id: null,
  uid,
  push: true,
  email: false,
  templateId: null,
  sms: false,
  title: null,
  message: null,
  route: '/myreminders',
  html: null,
  dynamicData: [],
  addedBy,
  automation: null,
  type: 'single',
  time: null,
  recurrance: { daily: false, weekly: null, monthly: null, time: null },
  chosen: null,
  hhmmutc: null,
  runOccurances: null,
  ranOccurances: 0,
  archived: false,
  completions: [],
  location: null,
  locationTimezone: null,
  noteTemplate: null,
});
