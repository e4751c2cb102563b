import { type CustomObject, OBJECT_STORAGE, type ObjectFilter, type ObjectPropertyMode } from '../records/custom-object';
import type { FormDefinition } from '../records/form';
import type { Answer, FormItem, FormItemType } from '../records/form-item';
import type { Comparison, Query } from '../records/stored';
import { fromField, showAs } from './time';

/** Where the records of a form lie; null while it has no storage, and for a visitor where each user has his own. */
export function objectPath({ id, object_type: kind }: Pick<FormDefinition, 'id' | 'object_type'>, uid: string | null): string | null {
  const storage = kind && Object.hasOwn(OBJECT_STORAGE, kind) ? OBJECT_STORAGE[kind] : null;
  const path = storage?.path(id ?? '', uid ?? '');
  return !path || !id || path.includes('//') ? null : path;
}

/** Whether it is known where the records of a form lie, and how their properties are called. */
export const makesRecords = ({
  object_type: kind,
  object_property: mode,
}: Pick<FormDefinition, 'object_type' | 'object_property'>): boolean => !!kind && !!mode;

/** Customers may read such records at most. */
export const isKeptByStaff = ({ object_type: kind }: Pick<FormDefinition, 'object_type'>): boolean =>
  kind === 'staff' || kind === 'staff_display';

/** The same for whoever writes the script of a page, in which an expression stands for the user. */
export const objectPathText = ({ id, object_type: kind }: Pick<FormDefinition, 'id' | 'object_type'>): string =>
  kind ? OBJECT_STORAGE[kind].path(id ?? 'save_for_id', '${window.zuvo.authState.uid}') : '';

/** The property that keeps the answer to a question; null when the form does not say how, or the question has no name. */
export function propertyKey(item: FormItem, mode: ObjectPropertyMode | null): string | null {
  if (mode === 'id') return item.id || null;
  if (mode === 'name') return item.name || null;
  // Only the first blank: stored records have their properties under these names.
  return (mode === 'replace_name' && item.name?.trim().replace(' ', '_').toLowerCase()) || null;
}

type ObjectForm = Pick<FormDefinition, 'items' | 'object_property'>;

const itemOf = (form: ObjectForm, key: string | null): FormItem | undefined =>
  form.items.find((item) => key !== null && propertyKey(item, form.object_property) === key);

const toTime = (value: unknown): Date | null => {
  const time = value instanceof Date ? value : new Date(typeof value === 'string' ? value : NaN);
  return Number.isNaN(time.getTime()) ? null : time;
};

/** The answers as a record. Dates are stored as such, what is not answered as null. */
export function toObject({ items, object_property: mode }: ObjectForm): Record<string, unknown> {
  const properties = items.flatMap((item) => {
    const key = propertyKey(item, mode);
    return key === null ? [] : [[key, item.type === 'date' ? toTime(item.value) : (item.value ?? null)]];
  });
  return Object.fromEntries(properties);
}

/** Puts a record into the answers. A question that the record does not know keeps the answer it had. */
export function fillFrom(form: ObjectForm, record: CustomObject): void {
  for (const key of Object.keys(record)) {
    const item = itemOf(form, key);
    if (!item) continue;
    item.value = item.type === 'date' ? (toTime(record[key])?.toISOString() ?? null) : (record[key] as Answer);
  }
}

/** Staff type the comparison themselves; those that need a list of values cannot be typed. */
const COMPARISONS: readonly string[] = ['==', '!=', '<', '<=', '>', '>=', 'array-contains'] satisfies Comparison[];

const NUMBERS: readonly (FormItemType | null | undefined)[] = ['input_number', 'range'];

/** What is compared: numbers and dates as such, though staff type texts. */
function filterValue(type: FormItemType | null | undefined, typed: string): unknown {
  if (typed === 'true' || typed === 'false') return typed === 'true';
  if (NUMBERS.includes(type) && typed.trim() && !Number.isNaN(Number(typed))) return Number(typed);
  return (type === 'date' && (fromField(typed) ?? toTime(typed))) || typed;
}

/** The query of a saved filter, or null when the database would not take it. `typed` is the answer to a filter that asks for its value. */
export function filterQuery(form: ObjectForm, filter: ObjectFilter, typed = filter.object_filter_value): Query | null {
  const { object_filter_byproperty: property, object_filter_operator: operator } = filter;
  const comparison = operator.trim();
  if (!property || !COMPARISONS.includes(comparison)) return null;
  return { where: [[[property], comparison as Comparison, filterValue(itemOf(form, property)?.type, typed)]] };
}

const asNumber = (value: unknown): number => {
  const number = value === null || value === undefined ? NaN : Number(value);
  return Number.isNaN(number) ? Infinity : number;
};

const compare = <T extends number | string>(one: T, other: T): number => (one < other ? -1 : Number(one > other));

/** The records in the order that staff have chosen. Without one, and where they are equal, they stay as they were found. */
export function sortObjects<T extends CustomObject>(form: FormDefinition, records: readonly T[]): T[] {
  const { object_sort_byproperty: property, object_sort_direction: direction } = form;
  if (!form.object_sort_frontend || !property || !direction) return [...records];
  const type = property === 'index' ? 'index' : itemOf(form, property)?.type;
  const byNumber = type === 'index' || type === 'date' || NUMBERS.includes(type);
  // A switch that is on comes first.
  const key = (record: T): number | string => {
    const value = record[property];
    if (type === 'toggle') return value ? 0 : 1;
    return byNumber ? asNumber(value) : String(value ?? '').toUpperCase();
  };
  const turn = direction === 'asc' ? 1 : -1;
  // What has no position yet stands last, in whichever direction.
  const missing = (value: number | string) => value === Infinity;
  return [...records].sort((one, other) => {
    const [first, second] = [key(one), key(other)];
    return missing(first) || missing(second) ? Number(missing(first)) - Number(missing(second)) : turn * compare(first, second);
  });
}

/** A route that staff have written for each record or for all records of a form, with the id in its place. */
export const objectRoute = (template: string, name: 'oid' | 'fid', id: string): string => template.replace(`\${${name}}`, () => id);

export interface ObjectRow {
  /** Undefined where the form names no property for it, null where the record has none. */
  picture: string | null | undefined;
  heading: string;
  line: string;
}

/** What lists show of a record. Its owner writes it himself, so it may hold anything. */
export function objectRow(form: FormDefinition, record: CustomObject): ObjectRow {
  const text = (property: string | null): string => {
    const value = property ? record[property] : null;
    if (value instanceof Date) return Number.isNaN(+value) ? '' : showAs(value, form.object_date_format_display || 'd/M/yy, h:mm a');
    return [value].flat().filter(isText).join(', ');
  };
  // A form that names no heading, or a record without that answer, is still told from the others.
  const others = form.items.filter(({ type }) => type !== 'image').map((item) => propertyKey(item, form.object_property));
  const first = others.map((key) => (key === form.object_subheading_property ? '' : text(key))).find(Boolean);
  return {
    picture: form.object_image_property ? text(form.object_image_property) || null : undefined,
    heading: text(form.object_heading_property) || (first ?? ''),
    line: text(form.object_subheading_property),
  };
}

const isText = (value: unknown): boolean => ['string', 'number', 'boolean'].includes(typeof value);
