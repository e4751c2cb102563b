import { fromTime } from '../firestore/paths';
import type { Value } from '../firestore/types';

/** Ends the judging of one rule: what a rule cannot answer, it does not allow. */
export class Fault extends Error {}

/** Microseconds since 1970, the precision of stored times. */
export class Time {
  constructor(readonly micros: number) {}
}

/** "databases/(default)/documents/users/anna", without a slash in front. */
export class Path {
  constructor(readonly text: string) {}
}

/** Bytes and places on the map: rules only ask whether they have changed. */
class Opaque {
  constructor(
    readonly type: 'bytes' | 'latlng',
    readonly text: string,
  ) {}
}

/** What `diff` answers. */
class Difference {
  constructor(readonly affected: ReadonlySet<string>) {}
}

/** The document id or path that a list cannot know in advance. */
export class Unknown {
  constructor(readonly name: string) {}
}

/** Whole numbers are `bigint`, the others `number`, as the language keeps the two apart. */
export type RuleValue =
  | null
  | boolean
  | string
  | bigint
  | number
  | Time
  | Path
  | Opaque
  | Difference
  | Unknown
  | RuleMap
  | ReadonlySet<string>
  | readonly RuleValue[];

/**
 * A map whose entries become values of the language only when a rule looks at them, so a large record costs nothing.
 * An `open` one stands for every document that a query may find: what the query does not fix cannot be asked.
 */
export class RuleMap {
  constructor(
    private readonly source: Readonly<Record<string, unknown>>,
    private readonly read: (entry: never) => RuleValue,
    private readonly open = false,
  ) {}

  find(name: string): RuleValue | undefined {
    if (Object.hasOwn(this.source, name)) return this.read(this.source[name] as never);
    if (this.open) throw new Fault(`the query does not fix "${name}" with ==`);
    return undefined;
  }

  keys(): string[] {
    if (this.open) throw new Fault('a list cannot know all fields of its documents');
    return Object.keys(this.source);
  }

  values(): RuleValue[] {
    return this.keys().map((name) => this.read(this.source[name] as never));
  }

  affectedKeys(other: RuleMap): Set<string> {
    const affected = new Set<string>();
    for (const name of this.keys()) {
      const untouched = Object.hasOwn(other.source, name) && other.source[name] === this.source[name];
      if (!untouched && !equal(this.find(name), other.find(name))) affected.add(name);
    }
    for (const name of other.keys()) if (!Object.hasOwn(this.source, name)) affected.add(name);
    return affected;
  }
}

/** A record whose entries are values already. */
export const structure = (entries: Record<string, RuleValue>) => new RuleMap(entries, (entry: RuleValue) => entry);

export function fromStored(value: Value): RuleValue {
  if ('stringValue' in value) return value.stringValue;
  if ('booleanValue' in value) return value.booleanValue;
  if ('nullValue' in value) return null;
  if ('integerValue' in value) return BigInt(value.integerValue);
  if ('timestampValue' in value) return new Time(fromTime(value.timestampValue));
  if ('mapValue' in value) return new RuleMap(value.mapValue.fields ?? {}, fromStored);
  if ('arrayValue' in value) return (value.arrayValue.values ?? []).map(fromStored);
  if ('doubleValue' in value) return Number(value.doubleValue);
  if ('referenceValue' in value) return new Path(value.referenceValue.split('/').slice(2).join('/'));
  if ('bytesValue' in value) return new Opaque('bytes', value.bytesValue);
  if ('geoPointValue' in value) return new Opaque('latlng', `${value.geoPointValue.latitude ?? 0} ${value.geoPointValue.longitude ?? 0}`);
  throw new Fault('a value of no known type');
}

/** The claims of a sign-in token. */
export function fromClaim(claim: unknown): RuleValue {
  if (claim === null || claim === undefined) return null;
  if (typeof claim === 'string' || typeof claim === 'boolean') return claim;
  if (typeof claim === 'number') return Number.isSafeInteger(claim) ? BigInt(claim) : claim;
  if (Array.isArray(claim)) return claim.map(fromClaim);
  return new RuleMap(claim as Record<string, unknown>, fromClaim);
}

export function equal(a: RuleValue | undefined, b: RuleValue | undefined): boolean {
  if (a === b) return true;
  if (isNumber(a) && isNumber(b)) return a == b;
  if (a instanceof Time) return b instanceof Time && a.micros === b.micros;
  if (a instanceof Path) return b instanceof Path && a.text === b.text;
  if (a instanceof Opaque) return b instanceof Opaque && a.type === b.type && a.text === b.text;
  if (a instanceof RuleMap) return b instanceof RuleMap && a.affectedKeys(b).size === 0;
  if (a instanceof Set) return b instanceof Set && a.size === b.size && [...a].every((entry) => b.has(entry));
  if (isList(a)) return isList(b) && a.length === b.length && a.every((entry, index) => equal(entry, b[index]));
  return false;
}

/** Below, above or zero. */
export function compare(a: RuleValue, b: RuleValue): number {
  if (isNumber(a) && isNumber(b)) return a < b ? -1 : a > b ? 1 : a == b ? 0 : NaN;
  if (typeof a === 'string' && typeof b === 'string') return a < b ? -1 : a > b ? 1 : 0;
  if (a instanceof Time && b instanceof Time) return a.micros - b.micros;
  throw new Fault(`${typeOf(a)} and ${typeOf(b)} have no order`);
}

export function calculate(operator: string, a: RuleValue, b: RuleValue): RuleValue {
  if (operator === '+' && typeof a === 'string' && typeof b === 'string') return a + b;
  if (!isNumber(a) || !isNumber(b)) throw new Fault(`"${operator}" takes numbers, not ${typeOf(a)} and ${typeOf(b)}`);
  if (typeof a === 'bigint' && typeof b === 'bigint') {
    if (b === 0n && (operator === '/' || operator === '%')) throw new Fault('a division by zero');
    const result = operator === '+' ? a + b : operator === '-' ? a - b : operator === '*' ? a * b : operator === '/' ? a / b : a % b;
    if (BigInt.asIntN(64, result) !== result) throw new Fault('a number beyond 64 bits');
    return result;
  }
  const [x, y] = [Number(a), Number(b)];
  return operator === '+' ? x + y : operator === '-' ? x - y : operator === '*' ? x * y : operator === '/' ? x / y : x % y;
}

export function holds(group: RuleValue, value: RuleValue): boolean {
  if (group instanceof RuleMap && typeof value === 'string') return group.find(value) !== undefined;
  return entries(group).some((entry) => equal(entry, value));
}

export function member(target: RuleValue, name: RuleValue): RuleValue {
  if (isList(target) && typeof name === 'bigint') {
    const entry = target[Number(name)];
    if (entry === undefined) throw new Fault(`the list has no place ${name}`);
    return entry;
  }
  if (!(target instanceof RuleMap) || typeof name !== 'string') throw new Fault(`"${String(name)}" is asked of ${typeOf(target)}`);
  const entry = target.find(name);
  if (entry === undefined) throw new Fault(`there is no field "${name}"`);
  return entry;
}

export const truth = (value: RuleValue): boolean => {
  if (typeof value !== 'boolean') throw new Fault(`${typeOf(value)} stands where true or false is needed`);
  return value;
};

export const TYPES: Record<string, (value: RuleValue) => boolean> = {
  bool: (value) => typeof value === 'boolean',
  bytes: (value) => value instanceof Opaque && value.type === 'bytes',
  float: (value) => typeof value === 'number',
  int: (value) => typeof value === 'bigint',
  latlng: (value) => value instanceof Opaque && value.type === 'latlng',
  list: isList,
  map: (value) => value instanceof RuleMap,
  number: isNumber,
  path: (value) => value instanceof Path,
  string: (value) => typeof value === 'string',
  timestamp: (value) => value instanceof Time,
};

export interface Method {
  takes: number;
  call(target: RuleValue, ...values: RuleValue[]): RuleValue;
}

/** What can be called on a value. A name that stands here and a wrong target refuse; any other name is an error when the file is read. */
export const METHODS: Record<string, Method> = {
  diff: { takes: 1, call: (after, before) => new Difference(map(after).affectedKeys(map(before))) },
  affectedKeys: {
    takes: 0,
    call: (difference) => (difference instanceof Difference ? difference.affected : wrong('affectedKeys', difference)),
  },
  hasOnly: { takes: 1, call: (group, allowed) => entries(group).every((entry) => entries(allowed).some((one) => equal(one, entry))) },
  hasAny: { takes: 1, call: (group, wanted) => entries(wanted).some((entry) => entries(group).some((one) => equal(one, entry))) },
  hasAll: { takes: 1, call: (group, wanted) => entries(wanted).every((entry) => entries(group).some((one) => equal(one, entry))) },
  removeAll: { takes: 1, call: (group, others) => entries(group).filter((entry) => !entries(others).some((one) => equal(one, entry))) },
  keys: { takes: 0, call: (target) => new Set(map(target).keys()) },
  values: { takes: 0, call: (target) => map(target).values() },
  get: {
    takes: 2,
    call: (target, name, otherwise) => {
      const found = map(target).find(text(name));
      return found === undefined ? otherwise : found;
    },
  },
  size: {
    takes: 0,
    call: (target) =>
      BigInt(typeof target === 'string' ? [...target].length : target instanceof RuleMap ? target.keys().length : entries(target).length),
  },
  matches: { takes: 1, call: (target, pattern) => wholeText(text(pattern)).test(text(target)) },
  lower: { takes: 0, call: (target) => text(target).toLowerCase() },
  upper: { takes: 0, call: (target) => text(target).toUpperCase() },
};

const patterns = new Map<string, RegExp>();

function wholeText(pattern: string): RegExp {
  const known = patterns.get(pattern);
  if (known) return known;
  const made = new RegExp(`^(?:${pattern})$`, 'u');
  if (patterns.size < 100) patterns.set(pattern, made);
  return made;
}

function isNumber(value: RuleValue | undefined): value is bigint | number {
  return typeof value === 'bigint' || typeof value === 'number';
}

function isList(value: RuleValue | undefined): value is readonly RuleValue[] {
  return Array.isArray(value);
}

function entries(value: RuleValue): readonly RuleValue[] {
  if (isList(value)) return value;
  return value instanceof Set ? [...value] : wrong('a list', value);
}

const map = (value: RuleValue) => (value instanceof RuleMap ? value : wrong('a map', value));
const text = (value: RuleValue) => (typeof value === 'string' ? value : wrong('a text', value));

function wrong(wanted: string, value: RuleValue): never {
  throw new Fault(`${typeOf(value)} stands where ${wanted} is needed`);
}

export function typeOf(value: RuleValue): string {
  if (value === null) return 'null';
  if (value instanceof Set) return 'a set';
  return Object.keys(TYPES).find((type) => type !== 'number' && TYPES[type](value)) ?? 'a difference';
}
