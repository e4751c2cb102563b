import type { FormItem } from '../records/form-item';
import { answerText, configValue, isEmptyAnswer } from './answers';
import { fromField, showAs, toField, withoutText } from './time';

export type DateParts = 'date-time' | 'date' | 'time' | 'month-year' | 'month' | 'year';

const FULL = 'ddd D MMM YYYY, h:mm A';

/** Staff say what is asked for with the pattern of the picker, or else with that of the answer. */
const askedFor = (item: FormItem): string =>
  withoutText(String(configValue(item, 'picker_format') || configValue(item, 'display_format') || FULL));

export const hoursOf = (item: FormItem): 'h23' | 'h12' => (askedFor(item).includes('H') ? 'h23' : 'h12');

export function datePartsOf(item: FormItem): DateParts {
  const pattern = askedFor(item);
  const [day, month, year, hour] = [/[dDE]/, /M/, /y/i, /[hHm]/].map((part) => part.test(pattern));
  if (hour) return day || month || year ? 'date-time' : 'time';
  if (day) return 'date';
  if (month) return year ? 'month-year' : 'month';
  return year ? 'year' : 'date-time';
}

/** The moment of an answer. Staff may have typed the first one, as a day without a time. */
function dateOf({ value }: Pick<FormItem, 'value'>): Date | null {
  const text = String(value ?? '');
  const time = fromField(text) ?? new Date(text);
  return Number.isNaN(time.getTime()) ? null : time;
}

/** The answer as it stands in the form; empty while there is none. */
export function dateText(item: FormItem): string {
  const time = dateOf(item);
  return time ? showAs(time, String(configValue(item, 'display_format') || FULL)) : '';
}

/** Any answer in words. */
export function summaryText(item: FormItem): string {
  if (isEmptyAnswer(item.value)) return 'not provided';
  return (item.type === 'date' && dateText(item)) || answerText(item.value);
}

/** The same in a form that was sent: a picture has its address in the answer. */
export function answerLine(item: FormItem): string {
  if (item.type === 'image') return item.value ? 'press to view enlarged' : 'image not provided';
  return summaryText(item);
}

/** What a question begins with: the present moment, or the nearest that its limits allow. */
export function firstAnswer(item: FormItem, now: Date): string {
  const nearest = pickedFirst({ ...item, value: null }, now);
  return (nearest === toField(now, 'datetime-local') ? now : (dateOf({ value: nearest }) ?? now)).toISOString();
}

/** The present answer, or the present time, as the picker takes it: within its limits. */
export function pickedFirst(item: FormItem, now: Date): string {
  const { min, max } = dateLimits(item);
  const local = toField(dateOf(item) ?? now, 'datetime-local');
  const limit = local < min ? min : local.slice(0, max.length) > max ? max : local;
  return limit + '0000-01-01T00:00'.slice(limit.length);
}

/** The earliest and the latest day, month or year, as the picker takes them. What staff have typed otherwise sets no limit. */
export function dateLimits(item: FormItem): { min: string; max: string } {
  const limit = (key: string, otherwise: string) => {
    const typed = String(configValue(item, key) ?? '').trim();
    return /^\d{4}(-\d\d(-\d\d(T\d\d:\d\d.*)?)?)?$/.test(typed) ? typed : otherwise;
  };
  return { min: limit('min', '1900'), max: limit('max', '2099') };
}
