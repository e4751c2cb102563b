import type { Comparison, Query } from '../../src/records/stored';
import { comparePaths, formatField, idOf, parentOf, parseField } from './paths';
import { DatabaseError, type Cursor, type Filter, type Searched, type StructuredQuery, type Value } from './types';
import { checkFields, compareValues, Draft, keyOf, keysIn, kindOf, toValue, valueAt } from './values';

/** A query made ready once, to be asked about many documents. */
export interface ReadyQuery {
  readonly collectionId: string;
  /** The fields of the document that it asks about; of those inside a map, the map. */
  readonly names: readonly string[];
  /** What each document that it finds holds in these fields. */
  readonly equal: readonly (readonly [name: string, value: Value])[];
  /** Whether a document of this path can be found at all, whatever it holds. */
  covers(path: string): boolean;
  /** Whether the document belongs to the result, before `limit` and `offset` cut it. */
  matches(document: Searched): boolean;
  /** The same document, without what would take long to compare. */
  sortable<T extends Searched>(document: T): T;
  /** Only a part of the matching documents is wanted: one that did not change can enter or leave the result. */
  readonly windowed: boolean;
  /** Sorts matching documents and cuts the wanted part out. */
  cut<T extends Searched>(matching: T[]): T[];
}

type Test = (document: Searched) => boolean;
interface Order {
  /** Undefined for the document's own name. */
  field?: string[];
  sign: 1 | -1;
}

const NAME = '__name__';
const UNARY: Record<string, { op: string; value: Value }> = {
  IS_NULL: { op: 'EQUAL', value: { nullValue: 'NULL_VALUE' } },
  IS_NOT_NULL: { op: 'NOT_EQUAL', value: { nullValue: 'NULL_VALUE' } },
  IS_NAN: { op: 'EQUAL', value: { doubleValue: 'NaN' } },
  IS_NOT_NAN: { op: 'NOT_EQUAL', value: { doubleValue: 'NaN' } },
};
/** What the comparison of a document's value with the wanted one must say. */
const COMPARISONS: Record<string, (order: number) => boolean> = {
  EQUAL: (order) => order === 0,
  NOT_EQUAL: (order) => order !== 0,
  LESS_THAN: (order) => order < 0,
  LESS_THAN_OR_EQUAL: (order) => order <= 0,
  GREATER_THAN: (order) => order > 0,
  GREATER_THAN_OR_EQUAL: (order) => order >= 0,
};
/** A hosted database refuses more, and each of them is compared with each document. */
const MOST_CONDITIONS = 100;
const MOST_ALTERNATIVES = 30;
const LISTS = ['IN', 'NOT_IN', 'ARRAY_CONTAINS_ANY'];

/**
 * The SDK runs every query over its own copy too. Where the two results differ, listeners flicker and ask again, so
 * the odd rules below are the SDK's.
 */
export function readyQuery(parent: string, query: StructuredQuery): ReadyQuery {
  const [from, ...more] = query.from ?? [];
  if (!from?.collectionId || from.collectionId.includes('/') || more.length) throw refusal('A query needs exactly one collection.');
  const collection = parent ? `${parent}/${from.collectionId}` : from.collectionId;
  const inside = parent && `${parent}/`;
  const covers = from.allDescendants
    ? (path: string) => path.startsWith(inside) && idOf(parentOf(path)) === from.collectionId
    : (path: string) => parentOf(path) === collection;

  const filters = query.where ? conditions(query.where) : [];
  if (filters.length + (query.orderBy?.length ?? 0) > MOST_CONDITIONS) throw refusal(`A query has at most ${MOST_CONDITIONS} conditions.`);
  if (query.where && alternatives(query.where) > MOST_ALTERNATIVES)
    throw refusal(`A query has at most ${MOST_ALTERNATIVES} alternatives: count the values of "in" and the sides of "or".`);
  const orders = fullOrder(query, filters);
  const fields = orders.flatMap(({ field }) => (field ? [field] : []));
  const tests: Test[] = [
    // A document that lacks a field of the order is not found, even when an "or" would accept it.
    ({ fields: held }) => fields.every((field) => valueAt(held, field)),
    ...(query.where ? [toTest(query.where)] : []),
    ...(query.startAt ? [afterStart(query.startAt, orders)] : []),
    ...(query.endAt ? [beforeEnd(query.endAt, orders)] : []),
  ];
  const limit = query.limit ?? Infinity;
  const offset = query.offset ?? 0;
  if (!(limit >= 0 && offset >= 0)) throw refusal('A limit is a number from 0.');

  const compare = (a: Searched, b: Searched) => {
    for (const { field, sign } of orders) {
      const order = field ? compareValues(valueAt(a.fields, field)!, valueAt(b.fields, field)!) : comparePaths(a.path, b.path);
      if (order) return order * sign;
    }
    return 0;
  };
  return {
    collectionId: from.collectionId,
    names: [...filters.filter(({ field }) => field !== NAME).map(({ field }) => parseField(field)[0]), ...fields.map(([name]) => name)],
    equal: query.where ? equalities(query.where) : [],
    covers,
    matches: (document) => covers(document.path) && tests.every((test) => test(document)),
    sortable(document) {
      const values = fields.map((field) => valueAt(document.fields, field)!);
      if (!values.some(isLarge)) return document;
      const draft = new Draft();
      values.forEach((value, place) => draft.set(fields[place], isLarge(value) ? shortened(value) : value));
      return { ...document, fields: draft.fields };
    },
    windowed: limit < Infinity || offset > 0,
    cut(matching) {
      // Of thousands only few come before those that are enough.
      const enough = offset + limit;
      let found: typeof matching = [];
      let last: (typeof matching)[number] | undefined;
      for (const document of matching) {
        if (last && compare(last, document) < 0) continue;
        found.push(document);
        if (found.length <= 2 * enough) continue;
        found = found.sort(compare).slice(0, enough);
        last = found.at(-1);
      }
      return found.sort(compare).slice(offset, enough);
    },
  };
}

/** Letters of a value that count for its place among others. A hosted database takes as many. Texts are compared whole: that is quick. */
const SORTED = 1500;

function isLarge(value: Value): boolean {
  const [[kind, content]] = Object.entries(value) as [string, unknown][];
  if (typeof content === 'string') return kind !== 'stringValue' && content.length > SORTED;
  return (kind === 'mapValue' || kind === 'arrayValue') && JSON.stringify(content).length > SORTED;
}

/** Of a map or list its kind alone. */
function shortened(value: Value): Value {
  const [[kind, content]] = Object.entries(value) as [string, unknown][];
  return { [kind]: typeof content === 'string' ? content.slice(0, SORTED) : {} } as Value;
}

/** Every single condition, also those inside "and" and "or". */
export function conditions(filter: Filter): { field: string; op: string }[] {
  if (filter.compositeFilter) return (filter.compositeFilter.filters ?? []).flatMap(conditions);
  if (filter.unaryFilter) return [{ field: filter.unaryFilter.field.fieldPath, op: UNARY[filter.unaryFilter.op]?.op }];
  return filter.fieldFilter ? [{ field: filter.fieldFilter.field.fieldPath, op: filter.fieldFilter.op }] : [];
}

/** The values that whole fields must have in any case. */
function equalities({ fieldFilter, compositeFilter }: Filter): ReadyQuery['equal'] {
  if (compositeFilter?.op === 'AND') return (compositeFilter.filters ?? []).flatMap(equalities);
  if (fieldFilter?.op !== 'EQUAL') return [];
  const [name, ...inner] = parseField(fieldFilter.field.fieldPath);
  return inner.length ? [] : [[name, fieldFilter.value]];
}

/** How many plain queries this one stands for. */
function alternatives({ fieldFilter, compositeFilter }: Filter): number {
  const parts = (compositeFilter?.filters ?? []).map(alternatives);
  if (compositeFilter?.op === 'OR') return parts.reduce((sum, part) => sum + part, 0);
  if (compositeFilter) return parts.reduce((product, part) => product * part, 1);
  const { op = '', value } = fieldFilter ?? {};
  return (value && LISTS.includes(op) && 'arrayValue' in value && value.arrayValue.values?.length) || 1;
}

/** What the app asked for, then each field compared by inequality, then the name: so the order leaves nothing open. */
export function fullOrder(query: StructuredQuery, filters: { field: string; op: string }[]): Order[] {
  const given = (query.orderBy ?? []).map(
    ({ field, direction }) => ({ name: field.fieldPath, sign: direction === 'DESCENDING' ? -1 : 1 }) as const,
  );
  const sign = given.at(-1)?.sign ?? 1;
  const compared = filters.filter(({ op }) => op === 'NOT_IN' || (op in COMPARISONS && op !== 'EQUAL')).map(({ field }) => field);
  const missing = [...new Set([...compared.sort(), NAME])].filter((name) => !given.some((order) => order.name === name));
  // The name decides every tie, so it comes last even where an inequality asks about it.
  missing.sort((a, b) => Number(a === NAME) - Number(b === NAME));
  return [...given, ...missing.map((name) => ({ name, sign }))].map(({ name, sign }) => ({
    sign,
    field: name === NAME ? undefined : parseField(name),
  }));
}

function toTest(filter: Filter): Test {
  // The access rules read the same conditions: one that says two things would be judged by the first and searched by the second.
  if (Object.keys(filter).length !== 1) throw refusal('A condition of the query says more than one thing.');
  if (filter.compositeFilter) {
    const { op, filters } = filter.compositeFilter;
    const tests = (filters ?? []).map(toTest);
    if (op === 'AND') return (document) => tests.every((test) => test(document));
    if (op === 'OR') return (document) => tests.some((test) => test(document));
  }
  if (filter.unaryFilter && UNARY[filter.unaryFilter.op]) {
    return fieldTest({ field: filter.unaryFilter.field, ...UNARY[filter.unaryFilter.op] });
  }
  if (filter.fieldFilter) return fieldTest(filter.fieldFilter);
  throw refusal('A condition of the query cannot be read.');
}

function fieldTest({ field, op, value }: NonNullable<Filter['fieldFilter']>): Test {
  checkFields({ value });
  const values = 'arrayValue' in value ? (value.arrayValue.values ?? []) : [];
  if (LISTS.includes(op) && !('arrayValue' in value)) throw refusal(`${op} needs a list.`);
  if (field.fieldPath === NAME) return nameTest(op, value, values);

  const path = parseField(field.fieldPath);
  const test = valueTest(op, value, values);
  return ({ fields }) => {
    const held = valueAt(fields, path);
    return !!held && test(held);
  };
}

function valueTest(op: string, value: Value, values: Value[]): (held: Value) => boolean {
  const keys = new Set((LISTS.includes(op) ? values : [value]).map(keyOf));
  const wanted = (held: Value) => keys.has(keyOf(held));
  const listed = (held: Value) => ('arrayValue' in held && held.arrayValue.values) || [];
  switch (op) {
    case 'IN':
      return wanted;
    case 'NOT_IN':
      return values.some((one) => 'nullValue' in one) ? () => false : (held) => !('nullValue' in held) && !wanted(held);
    case 'ARRAY_CONTAINS':
    case 'ARRAY_CONTAINS_ANY':
      return (held) => [...keys].some((key) => keysIn(listed(held)).has(key));
    case 'NOT_EQUAL':
      return (held) => !('nullValue' in held) && compareValues(held, value) !== 0;
  }
  const holds = COMPARISONS[op];
  if (!holds) throw refusal(`The database does not know the comparison "${op}".`);
  const kind = kindOf(value);
  return (held) => kindOf(held) === kind && holds(compareValues(held, value));
}

/** Conditions on the document's name are given as references. */
function nameTest(op: string, value: Value, values: Value[]): Test {
  const names = values.map(pathOf);
  if (op === 'IN') return ({ path }) => names.includes(path);
  if (op === 'NOT_IN') return ({ path }) => !names.includes(path);
  const name = pathOf(value);
  const holds = COMPARISONS[op];
  if (!holds) throw refusal(`A document's name cannot be asked for "${op}".`);
  return ({ path }) => holds(comparePaths(path, name));
}

/** "projects/p/databases/(default)/documents/users/anna" is "users/anna". */
function pathOf(value: Value): string {
  if (!('referenceValue' in value)) throw refusal("A document's name is compared with references only.");
  return value.referenceValue.split('/').slice(5).join('/');
}

/** Where a document stands to a cursor, in the order of the query. */
function position(cursor: Cursor, orders: Order[]): (document: Searched) => number {
  const values = cursor.values ?? [];
  if (values.length > orders.length) throw refusal('A cursor has more values than the order has fields.');
  const parts = values.map((value, i) => ({ ...orders[i], value, name: orders[i].field ? '' : pathOf(value) }));
  return ({ path, fields }) => {
    for (const { field, sign, value, name } of parts) {
      const order = field ? compareValues(valueAt(fields, field)!, value) : comparePaths(path, name);
      if (order) return order * sign;
    }
    return 0;
  };
}

function afterStart(cursor: Cursor, orders: Order[]): Test {
  const place = position(cursor, orders);
  return cursor.before ? (document) => place(document) >= 0 : (document) => place(document) > 0;
}

function beforeEnd(cursor: Cursor, orders: Order[]): Test {
  const place = position(cursor, orders);
  return cursor.before ? (document) => place(document) < 0 : (document) => place(document) <= 0;
}

const refusal = (message: string) => new DatabaseError('INVALID_ARGUMENT', message);

const OPERATORS: Record<Comparison, string> = {
  '==': 'EQUAL',
  '!=': 'NOT_EQUAL',
  '<': 'LESS_THAN',
  '<=': 'LESS_THAN_OR_EQUAL',
  '>': 'GREATER_THAN',
  '>=': 'GREATER_THAN_OR_EQUAL',
  in: 'IN',
  'not-in': 'NOT_IN',
  'array-contains': 'ARRAY_CONTAINS',
  'array-contains-any': 'ARRAY_CONTAINS_ANY',
};

/** The app's form of a query, for the collection at a path, in the protocol's form. */
export function toStructuredQuery(path: string, query: Query = {}): { parent: string; query: StructuredQuery } {
  const field = (name: string | string[]) => ({ fieldPath: formatField(typeof name === 'string' ? name.split('.') : name) });
  const cursor = (values: unknown[] | undefined, before: boolean) => (values ? { values: values.map(toValue), before } : undefined);
  const filters = (query.where ?? []).map(([name, comparison, value]) => ({
    fieldFilter: { field: field(name), op: OPERATORS[comparison], value: toValue(value) },
  }));
  return {
    parent: parentOf(path),
    query: {
      from: [{ collectionId: idOf(path), allDescendants: !!query.everywhere }],
      where: filters.length > 1 ? { compositeFilter: { op: 'AND', filters } } : filters[0],
      orderBy: (query.orderBy ?? []).map((name) =>
        name.startsWith('-') ? { field: field(name.slice(1)), direction: 'DESCENDING' } : { field: field(name), direction: 'ASCENDING' },
      ),
      limit: query.limit,
      startAt: cursor(query.startAt, true) ?? cursor(query.startAfter, false),
      endAt: cursor(query.endBefore, true) ?? cursor(query.endAt, false),
    },
  };
}
