import type { Query } from '../../src/records/stored';
import { missingIndex, type Indexes } from './indexes';
import { toStructuredQuery } from './query';

const index = (...fields: string[]) => ({
  collectionGroup: 'orders',
  queryScope: 'COLLECTION' as const,
  fields: fields.map((name) =>
    name.startsWith('-') ? { fieldPath: name.slice(1), order: 'DESCENDING' as const } : { fieldPath: name, order: 'ASCENDING' as const },
  ),
});
const known: Indexes = {
  indexes: [index('location', '-time'), index('status', '-time')],
  fieldOverrides: [{ collectionGroup: 'orders', fieldPath: 'archived', indexes: [{ order: 'ASCENDING', queryScope: 'COLLECTION_GROUP' }] }],
};

test.each<[what: string, query: Query, missing: string[] | null]>([
  ['everything', {}, null],
  ['equal values only', { where: [['uid', '==', 'a'], ['paid', '==', true]] }, null], // prettier-ignore
  ['one field by its order', { where: [['time', '>', 1]], orderBy: ['-time'] }, null],
  ['an order by the field that is fixed', { where: [['uid', '==', 'a']], orderBy: ['uid'] }, null],
  ['an equal value in an order', { where: [['status', 'in', ['new', 'sent']]], orderBy: ['-time'] }, null],
  ['two indexes that end alike', { where: [['status', '==', 'new'], ['location', '==', 'l']], orderBy: ['-time'] }, null], // prettier-ignore
  ['the order turned round', { where: [['status', '==', 'new']], orderBy: ['time'] }, ['status', 'time']],
  ['a range beside an equal value', { where: [['uid', '==', 'a'], ['time', '<', 1]] }, ['uid', 'time']], // prettier-ignore
  ['a field that no index holds', { where: [['status', '==', 'new'], ['uid', '==', 'a']], orderBy: ['-time'] }, ['status', 'uid', 'time']], // prettier-ignore
  ['two orders', { orderBy: ['status', '-time'] }, null],
  ['two orders without an index', { orderBy: ['time', 'status'] }, ['time', 'status']],
  ['every place', { everywhere: true }, null],
  ['every place by a field with an index for it', { everywhere: true, where: [['archived', '==', true]] }, null],
  ['every place by another field', { everywhere: true, where: [['uid', '==', 'a']] }, ['uid']],
])('a hosted project and %s', (_what, query, missing) => {
  const found = missingIndex(known, toStructuredQuery('orders', query).query);
  expect(found?.fields.map(({ fieldPath }) => fieldPath) ?? null).toEqual(missing);
});
