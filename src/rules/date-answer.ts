import type { FormItem } from '../records/form-item';
import { configValue } from './answers';
import { fromField, showAs } from './time';

export type DateParts = 'date-time' | 'date' | 'time' | 'month-year' | 'month' | 'year';

const FULL = 'ddd MMM D, YYYY, h:mm A';

/** What is asked for: staff say it with the pattern of the picker, or else with that of the answer. */
export function datePartsOf(item: FormItem): DateParts {
  const pattern = String(configValue(item, 'picker_format') || configValue(item, 'display_format') || FULL).replace(/\[[^\]]*\]/g, '');
  const [day, month, year, hour] = [/[dDE]/, /M/, /y/i, /[hHm]/].map((part) => part.test(pattern));
  if (hour) return day || month || year ? 'date-time' : 'time';
  if (day) return 'date';
  if (month) return year ? 'month-year' : 'month';
  return year ? 'year' : 'date-time';
}

/** The moment of an answer. Staff may have typed the first one, as a day without a time. */
export function dateOf({ value }: Pick<FormItem, 'value'>): Date | null {
  const text = String(value ?? '');
  const time = fromField(text) ?? new Date(text);
  return Number.isNaN(time.getTime()) ? null : time;
}

/** The answer as it stands in the form; empty while there is none. */
export function dateText(item: FormItem): string {
  const time = dateOf(item);
  return time ? showAs(time, String(configValue(item, 'display_format') || FULL)) : '';
}

/** The earliest and the latest day, month or year, as the picker takes them. What staff have typed otherwise sets no limit. */
export function dateLimits(item: FormItem): { min: string; max: string } {
  const limit = (key: string, otherwise: string) => {
    const typed = String(configValue(item, key) ?? '').trim();
    return /^\d{4}(-\d\d(-\d\d(T\d\d:\d\d.*)?)?)?$/.test(typed) ? typed : otherwise;
  };
  return { min: limit('min', '1900'), max: limit('max', '2099') };
}
