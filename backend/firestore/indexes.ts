import { readFileSync } from 'node:fs';
import { formatField } from './paths';
import { conditions, fullOrder } from './query';
import type { StructuredQuery } from './types';

interface IndexField {
  fieldPath: string;
  order?: 'ASCENDING' | 'DESCENDING';
  arrayConfig?: 'CONTAINS';
}

interface Index {
  collectionGroup: string;
  queryScope: 'COLLECTION' | 'COLLECTION_GROUP';
  fields: IndexField[];
}

export interface Indexes {
  indexes: Index[];
  fieldOverrides: { collectionGroup: string; fieldPath: string; indexes: (Omit<IndexField, 'fieldPath'> & Pick<Index, 'queryScope'>)[] }[];
}

const same = (a: IndexField, b: IndexField | undefined) =>
  a.fieldPath === b?.fieldPath && a.order === b.order && a.arrayConfig === b.arrayConfig;

/** The index without which a hosted project refuses this query; null when it has all it needs. */
export function missingIndex({ indexes, fieldOverrides }: Indexes, query: StructuredQuery): Index | null {
  const [{ collectionId: collectionGroup, allDescendants }] = query.from!;
  const queryScope = allDescendants ? 'COLLECTION_GROUP' : 'COLLECTION';
  const filters = query.where ? conditions(query.where) : [];
  const fixed = new Map<string, IndexField>();
  for (const { field: fieldPath, op } of filters) {
    if (fieldPath === '__name__') continue;
    if (op === 'EQUAL' || op === 'IN') fixed.set(fieldPath, { fieldPath, order: 'ASCENDING' });
    if (/^ARRAY/.test(op)) fixed.set(fieldPath, { fieldPath, arrayConfig: 'CONTAINS' });
  }
  const sorted = fullOrder(query, filters)
    .map(({ field, sign }): IndexField => ({ fieldPath: field ? formatField(field) : '', order: sign > 0 ? 'ASCENDING' : 'DESCENDING' }))
    .filter(({ fieldPath }) => fieldPath && !fixed.has(fieldPath));
  const fields = [...fixed.values(), ...sorted];

  // Every field has an index of its own for each collection, and those of equal values are combined.
  if (fields.length < 2 || (!sorted.length && fields.every(({ order }) => order))) {
    const lacking = fields.filter((field) => {
      const own = fieldOverrides.find((one) => one.collectionGroup === collectionGroup && one.fieldPath === field.fieldPath);
      const known = own?.indexes.map((index) => ({ fieldPath: field.fieldPath, ...index }));
      return known ? !known.some((index) => index.queryScope === queryScope && same(field, index)) : allDescendants;
    });
    return lacking.length ? { collectionGroup, queryScope, fields: lacking.slice(0, 1) } : null;
  }
  // Indexes that end alike are combined too, so together they must hold all that is fixed.
  const left = new Set(fixed.keys());
  for (const index of indexes) {
    if (index.collectionGroup !== collectionGroup || index.queryScope !== queryScope) continue;
    const first = index.fields.slice(0, Math.max(0, index.fields.length - sorted.length));
    const fits = sorted.every((field, place) => same(field, index.fields[first.length + place]));
    if (!fits || !first.every(({ fieldPath, arrayConfig }) => fixed.has(fieldPath) && fixed.get(fieldPath)!.arrayConfig === arrayConfig))
      continue;
    for (const { fieldPath } of first) left.delete(fieldPath);
    if (!left.size) return null;
  }
  return { collectionGroup, queryScope, fields };
}

/** Names each missing index once, while the app is worked on. */
export function indexWatch(file: string): (query: StructuredQuery) => void {
  const indexes = JSON.parse(readFileSync(file, 'utf8')) as Indexes;
  const told = new Set<string>();
  return (query) => {
    const missing = missingIndex(indexes, query);
    const line = `Missing index, to be added to ${file}: ${JSON.stringify(missing)}`;
    if (!missing || told.has(line)) return;
    told.add(line);
    console.log(line);
  };
}
