import { comparePaths, compareText } from './paths';
import { DatabaseError, type Fields, type Value } from './types';

/** Where each kind of value stands when values of several kinds are put in order. */
const KINDS = {
  nullValue: 0,
  booleanValue: 1,
  integerValue: 2,
  doubleValue: 2,
  timestampValue: 3,
  stringValue: 4,
  bytesValue: 5,
  referenceValue: 6,
  geoPointValue: 7,
  arrayValue: 8,
  mapValue: 10,
} as const;
const VECTOR = 9;

/** Values of one kind can be compared by size; others only sorted. */
export function kindOf(value: Value): number {
  for (const key in value) return key === 'mapValue' && isVector(value) ? VECTOR : KINDS[key as keyof typeof KINDS];
  return -1;
}

function isVector(value: Value): boolean {
  const mark = 'mapValue' in value && value.mapValue.fields?.['__type__'];
  return !!mark && 'stringValue' in mark && mark.stringValue === '__vector__';
}

const numberOf = (value: Value) => Number('integerValue' in value ? value.integerValue : (value as { doubleValue: number }).doubleValue);
const valuesOf = (value: Value | undefined) => (value && 'arrayValue' in value && value.arrayValue.values) || [];
const fieldsOf = (value: Value) => ('mapValue' in value && value.mapValue.fields) || {};

/** Worked out once for a value, as long as it is kept: a client may ask a thousand questions about one large record. */
function remembered<V extends object, T>(work: (value: V) => T): (value: V) => T {
  const known = new WeakMap<V, T>();
  return (value) => {
    if (!known.has(value)) known.set(value, work(value));
    return known.get(value) as T;
  };
}

const bytesOf = remembered((value: { bytesValue: string }) => atob(value.bytesValue));
/** In JavaScript's order, as the SDK compares them. */
const namesOf = remembered((map: Fields) => Object.keys(map).sort());

/** The order of any two values: integers and other numbers together, kinds one after another. */
export function compareValues(a: Value, b: Value): number {
  const kind = kindOf(a);
  const apart = kind - kindOf(b);
  if (apart) return apart;
  if ('stringValue' in a && 'stringValue' in b) return compareText(a.stringValue, b.stringValue);
  if ('timestampValue' in a && 'timestampValue' in b) return compareText(nineDecimals(a.timestampValue), nineDecimals(b.timestampValue));
  if ('booleanValue' in a && 'booleanValue' in b) return Number(a.booleanValue) - Number(b.booleanValue);
  if ('bytesValue' in a && 'bytesValue' in b) return compareText(bytesOf(a), bytesOf(b));
  if ('referenceValue' in a && 'referenceValue' in b) return comparePaths(a.referenceValue, b.referenceValue);
  if ('geoPointValue' in a && 'geoPointValue' in b) {
    const [left, right] = [a.geoPointValue, b.geoPointValue];
    return (left.latitude ?? 0) - (right.latitude ?? 0) || (left.longitude ?? 0) - (right.longitude ?? 0);
  }
  if (kind === KINDS.integerValue) return compareNumbers(numberOf(a), numberOf(b));
  if (kind === KINDS.arrayValue) return compareLists(valuesOf(a), valuesOf(b));
  if (kind === VECTOR) {
    const [left, right] = [valuesOf(fieldsOf(a)['value']), valuesOf(fieldsOf(b)['value'])];
    return left.length - right.length || compareLists(left, right);
  }
  return kind === KINDS.mapValue ? compareMaps(fieldsOf(a), fieldsOf(b)) : 0;
}

function compareNumbers(a: number, b: number): number {
  if (a < b) return -1;
  if (a > b) return 1;
  return a === b ? 0 : Number(isNaN(b)) - Number(isNaN(a));
}

function compareLists(a: Value[], b: Value[]): number {
  for (let i = 0; i < a.length && i < b.length; i++) {
    const order = compareValues(a[i], b[i]);
    if (order) return order;
  }
  return a.length - b.length;
}

function compareMaps(a: Fields, b: Fields): number {
  const [left, right] = [namesOf(a), namesOf(b)];
  for (let i = 0; i < left.length && i < right.length; i++) {
    const order = compareText(left[i], right[i]) || compareValues(a[left[i]], b[right[i]]);
    if (order) return order;
  }
  return left.length - right.length;
}

const nineDecimals = (time: string) => (time.length === 30 ? time : `${time.slice(0, 19)}.${time.slice(20, -1).padEnd(9, '0')}Z`);

/** The value of a field, also inside maps; undefined when the document lacks it. */
export function valueAt(fields: Fields, field: string[]): Value | undefined {
  let map: Fields = fields;
  for (let i = 0; ; i++) {
    const value = Object.hasOwn(map, field[i]) ? map[field[i]] : undefined;
    if (!value || i === field.length - 1) return value;
    map = fieldsOf(value);
  }
}

/** Fields on their way to a new state. What they began with stays as it was, and each map is copied once, however many changes it sees. */
export class Draft {
  readonly fields: Fields;
  private readonly copies = new Set<Fields>();

  constructor(before: Fields = {}) {
    this.fields = this.copy(before);
  }

  /** Sets one value, also inside maps, or takes it away when there is none. */
  set(field: string[], value: Value | undefined): void {
    let map = this.fields;
    for (const name of field.slice(0, -1)) {
      const held = map[name] && 'mapValue' in map[name] ? fieldsOf(map[name]) : undefined;
      if (!held && !value) return;
      const inner = held && this.copies.has(held) ? held : this.copy(held ?? {});
      map[name] = { mapValue: { fields: inner } };
      map = inner;
    }
    if (value) map[field.at(-1)!] = value;
    else delete map[field.at(-1)!];
  }

  /** Without JavaScript's own names, which a client may send. */
  private copy(map: Fields): Fields {
    const copy = Object.assign(Object.create(null) as Fields, map);
    this.copies.add(copy);
    return copy;
  }
}

/**
 * One key for all that `in`, `array-contains` and the list transforms call the same. Stricter than the order: the SDK tells an integer from another
 * number here, and 0 from -0.
 */
export function keyOf(value: Value): string {
  const [kind, content] = Object.entries(value)[0] as [string, unknown];
  if (kind === 'arrayValue') return keyOfList(valuesOf(value));
  if (kind === 'mapValue') return keyOfMap(fieldsOf(value));
  if (kind === 'nullValue') return 'null';
  if (kind === 'timestampValue') return nineDecimals(String(content));
  if (kind === 'geoPointValue')
    return JSON.stringify([(content as { latitude?: number }).latitude ?? 0, (content as { longitude?: number }).longitude ?? 0]);
  const text = String(kind === 'integerValue' ? Number(content) : content);
  return `${kind}${text.length}:${text}`;
}

const keyOfList = remembered((list: Value[]) => `[${list.map(keyOf).join()}]`);
const keyOfMap = remembered(
  (map: Fields) =>
    `{${namesOf(map)
      .map((name) => JSON.stringify(name) + keyOf(map[name]))
      .join()}}`,
);
/** Those of all that a list holds. */
export const keysIn = remembered((list: Value[]) => new Set(list.map(keyOf)));

const LARGEST = 1_048_576;
const DEEPEST = 20;
/** As many as a hosted database keeps an index of. Each costs time, however small it is. */
const MOST_VALUES = 40_000;

/** Refuses what no SDK sends, so that everything stored can be compared, sorted and sent back. Answers how much work the fields are. */
export function checkFields(fields: Fields): number {
  const counted = { values: 0 };
  const size = sizeOfMap(fields, 0, counted);
  if (size > LARGEST) throw new DatabaseError('INVALID_ARGUMENT', 'A document holds at most 1 MB.');
  return size + (counted.values * LARGEST) / MOST_VALUES;
}

/** Of the whole document, its lists and maps included. */
interface Counted {
  values: number;
}

function sizeOfMap(fields: unknown, depth: number, counted: Counted): number {
  if (typeof fields !== 'object' || fields === null || Array.isArray(fields))
    throw new DatabaseError('INVALID_ARGUMENT', 'Fields are missing.');
  let size = 0;
  for (const [name, value] of Object.entries(fields)) {
    // "__type__" marks a vector; other names of this form are the database's own. Three are JavaScript's: no screen could write out or compare such a map.
    if (name === '' || /^(toString|valueOf)$/.test(name) || (/^__.*__$/s.test(name) && name !== '__type__')) {
      throw new DatabaseError('INVALID_ARGUMENT', `"${name}" cannot be the name of a field.`);
    }
    size += name.length + 1 + sizeOf(value, depth + 1, counted);
  }
  return size;
}

const TIME = /^\d{4}-(0[1-9]|1[0-2])-(0[1-9]|[12]\d|3[01])T([01]\d|2[0-3]):[0-5]\d:[0-5]\d(\.\d{1,9})?Z$/;
const BASE64 = /^[A-Za-z0-9+/]*={0,2}$/;

function sizeOf(value: unknown, depth: number, counted: Counted): number {
  if (++counted.values > MOST_VALUES) throw new DatabaseError('INVALID_ARGUMENT', `A document holds at most ${MOST_VALUES} values.`);
  if (depth > DEEPEST) throw new DatabaseError('INVALID_ARGUMENT', `A document holds at most ${DEEPEST} levels of maps and lists.`);
  const entries = typeof value === 'object' && value !== null ? Object.entries(value) : [];
  if (entries.length === 1) {
    const [kind, content] = entries[0];
    switch (kind as keyof typeof KINDS) {
      case 'nullValue':
        if (content === null || content === 'NULL_VALUE') return 1;
        break;
      case 'booleanValue':
        if (typeof content === 'boolean') return 1;
        break;
      case 'integerValue':
        if (typeof content === 'string' && /^-?\d{1,19}$/.test(content)) return 8;
        break;
      case 'doubleValue':
        if (Number.isFinite(content) || ['NaN', 'Infinity', '-Infinity', '-0'].includes(content)) return 8;
        break;
      case 'timestampValue':
        if (typeof content === 'string' && TIME.test(content)) return 8;
        break;
      case 'stringValue':
      case 'referenceValue':
        if (typeof content === 'string') return content.length + 1;
        break;
      case 'bytesValue':
        if (typeof content === 'string' && content.length % 4 === 0 && BASE64.test(content)) return (content.length * 3) / 4;
        break;
      case 'geoPointValue':
        if (content && [content.latitude ?? 0, content.longitude ?? 0].every((part) => typeof part === 'number')) return 16;
        break;
      case 'arrayValue':
        if (content && Array.isArray(content.values ?? [])) {
          return (content.values ?? []).reduce((size: number, item: unknown) => size + sizeOf(item, depth + 1, counted), 0);
        }
        break;
      case 'mapValue':
        if (content) return sizeOfMap(content.fields ?? {}, depth, counted);
    }
  }
  throw new DatabaseError('INVALID_ARGUMENT', 'A value cannot be read.');
}

/** A plain record as the protocol writes it. Undefined entries are left out, as the SDK is told to do. */
export function toFields(record: object): Fields {
  const fields: Fields = {};
  for (const [name, value] of Object.entries(record)) if (value !== undefined) fields[name] = toValue(value);
  return fields;
}

export function toValue(value: unknown): Value {
  if (value === null || value === undefined) return { nullValue: 'NULL_VALUE' };
  if (typeof value === 'boolean') return { booleanValue: value };
  if (typeof value === 'string') return { stringValue: value };
  if (typeof value === 'number') return toNumber(value);
  if (value instanceof Date) return { timestampValue: value.toISOString().replace('Z', '000000Z') };
  if (value instanceof Uint8Array) return { bytesValue: btoa(Array.from(value, (byte) => String.fromCharCode(byte)).join('')) };
  if (Array.isArray(value)) return { arrayValue: { values: value.map(toValue) } };
  if (typeof value === 'object') return { mapValue: { fields: toFields(value) } };
  throw new DatabaseError('INVALID_ARGUMENT', `A ${typeof value} cannot be stored.`);
}

function toNumber(value: number): Value {
  if (Number.isSafeInteger(value) && !Object.is(value, -0)) return { integerValue: String(value) };
  return toDouble(value);
}

/** JSON has no word for some numbers, so they travel as text. */
export function toDouble(value: number): Value {
  if (Object.is(value, -0)) return { doubleValue: '-0' };
  return { doubleValue: Number.isFinite(value) ? value : (String(value) as 'NaN' | 'Infinity' | '-Infinity') };
}

/** The plain record: times as `Date`, references as their full name. */
export function fromFields(fields: Fields): Record<string, unknown> {
  return Object.fromEntries(Object.entries(fields).map(([name, value]) => [name, fromValue(value)]));
}

function fromValue(value: Value): unknown {
  if ('nullValue' in value) return null;
  if ('booleanValue' in value) return value.booleanValue;
  if ('stringValue' in value) return value.stringValue;
  if ('timestampValue' in value) return new Date(`${nineDecimals(value.timestampValue).slice(0, 23)}Z`);
  if ('bytesValue' in value) return Uint8Array.from(atob(value.bytesValue), (letter) => letter.charCodeAt(0));
  if ('referenceValue' in value) return value.referenceValue;
  if ('geoPointValue' in value) return { latitude: value.geoPointValue.latitude ?? 0, longitude: value.geoPointValue.longitude ?? 0 };
  if ('arrayValue' in value) return valuesOf(value).map(fromValue);
  if ('mapValue' in value) return fromFields(fieldsOf(value));
  return numberOf(value);
}
