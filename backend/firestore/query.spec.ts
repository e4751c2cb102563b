import type { Query } from '../../src/records/stored';
import { openDocuments } from './documents';
import { records } from './records';
import { DatabaseError, type StructuredQuery } from './types';

const hand = records(openDocuments('test'));
const day = (day: number) => new Date(2030, 0, day);

beforeAll(() =>
  hand.batch((batch) => {
    batch.replace('tasks/a', { n: 1, due: day(3), tags: ['x', 'y'], owner: { city: 'Ulm' } });
    batch.replace('tasks/b', { n: 2, due: day(1), tags: [], owner: { city: 'Bonn' } });
    batch.replace('tasks/c', { n: null, due: day(2), tags: ['y'] });
    batch.replace('tasks/d', { n: '2', tags: 'x' });
    batch.replace('tasks/e', { due: day(2), 'a.b': 1 });
    batch.replace('users/anna/tasks/f', { n: 2, due: day(9) });
    batch.replace('users/anna/tasks/f/tasks/g', { n: 2.5 });
    batch.replace('users/anna/subtasks/h', { n: 2 });
  }),
);

test.each<[what: string, query: Query, found: string, path?: string]>([
  ['a collection in the order of ids, nothing below it', {}, 'abcde'],
  ['numbers only with numbers', { where: [['n', '>=', 1]] }, 'ab'],
  ['missing fields and null are not unequal', { where: [['n', '!=', 1]] }, 'bd'],
  ['null by equality', { where: [['n', '==', null]] }, 'c'],
  ['null among several', { where: [['n', 'in', [null, '2', 7]]] }, 'cd'],
  ['nothing beside a list with null', { where: [['n', 'not-in', [null, 1]]] }, ''],
  ['all but the listed', { where: [['n', 'not-in', [1]]] }, 'bd'],
  ['lists that hold it', { where: [['tags', 'array-contains', 'y']] }, 'ac'],
  ['lists that hold one of several', { where: [['tags', 'array-contains-any', ['x', 'z']]] }, 'a'],
  ['fields of a map', { where: [['owner.city', '==', 'Bonn']] }, 'b'],
  ['a field whose name has a dot', { where: [[['a.b'], '==', 1]] }, 'e'],
  ['several conditions', { where: [['tags', 'array-contains', 'y'], ['due', '<', day(3)]] }, 'c'], // prettier-ignore
  ['only what has the field of the order, equal ones by id', { orderBy: ['due'] }, 'bcea'],
  ['turned round, equal ones too', { orderBy: ['-due'] }, 'aecb'],
  ['an inequality sorts by its field', { where: [['due', '>', day(0)]], limit: 2 }, 'bc'],
  ['between two values, both included', { orderBy: ['due'], startAt: [day(2)], endAt: [day(3)] }, 'cea'],
  ['between two values, both left out', { orderBy: ['due'], startAfter: [day(1)], endBefore: [day(3)] }, 'ce'],
  ['every collection of the name', { everywhere: true, where: [['n', '>=', 2]] }, 'bfg'],
  ['below one document', { everywhere: true }, 'fg', 'users/anna/tasks'],
  ['one collection below a document', {}, 'f', 'users/anna/tasks'],
])('finds %s', (_what, query, found, path = 'tasks') => {
  expect(hand.readList(path, query).map((record) => record.id).join('')).toBe(found); // prettier-ignore
});

const mine = { field: { fieldPath: 'n' }, op: 'EQUAL', value: { integerValue: '1' } };
test.each<[what: string, query: StructuredQuery]>([
  ['two conditions in one', { where: { fieldFilter: mine, compositeFilter: { op: 'AND', filters: [] } } }],
  ['a value of two kinds', { where: { fieldFilter: { ...mine, value: { nullValue: null, integerValue: '1' } } } }],
  ['a path as the name of a collection', { from: [{ collectionId: 'users/anna/tasks' }] }],
])('refuses %s, which the access rules could read in another way', (_what, query) => {
  expect(() => hand.documents.query('', { from: [{ collectionId: 'tasks' }], ...query })).toThrow(DatabaseError);
});
