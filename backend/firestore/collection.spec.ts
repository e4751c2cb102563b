import fc from 'fast-check';
import { mkdtempSync, rmSync } from 'node:fs';
import { tmpdir } from 'node:os';
import { join } from 'node:path';
import { stories } from '../../src/rules/testing';
import { Collection } from './collection';
import { openDisk } from './disk';
import { openDocuments } from './documents';
import { toName } from './paths';
import { readyQuery } from './query';
import { atOnce, pacing } from './steps';
import type { Fields, StoredDocument, StructuredQuery, Value, Write } from './types';
import { toFields, toValue } from './values';

const MANY = 250;
const LONG = 'x'.repeat(400);
const VALUES: Value[] = [
  ...[1, 2, 0, -0, NaN, null, true, '1', '', LONG, `${LONG}y`, new Date(0), [1], { a: 1 }].map(toValue),
  { doubleValue: 1 },
];
const anyValue = fc.constantFrom(...VALUES);
const anyRecord: fc.Arbitrary<Fields> = fc.record({ a: anyValue, b: anyValue }, { requiredKeys: [] });
const anyStep = fc.record({
  wanted: fc.record({ a: anyValue, b: anyValue, 'b.a': fc.constant(toValue(1)) }, { requiredKeys: [] }),
  /** How far each search goes that has not ended, before the next commits. */
  pauses: fc.nat(60),
  commits: fc.array(fc.array(fc.record({ id: fc.nat(MANY), fields: fc.option(anyRecord) }), { maxLength: 9 }), { maxLength: 3 }),
});

function having(wanted: Fields): StructuredQuery {
  const filters = Object.entries(wanted).map(([fieldPath, value]) => ({ fieldFilter: { field: { fieldPath }, op: 'EQUAL', value } }));
  return { from: [{ collectionId: 'things' }], where: { compositeFilter: { op: 'AND', filters } } };
}

it('looks only at the documents that hold the rarest of the values', () => {
  const things = new Collection();
  const put = (id: number, n: number) =>
    things.set(`things/${id}`, { path: `things/${id}`, fields: toFields({ n, same: true }), created: 1, updated: 1 });
  for (let id = 0; id < MANY; id++) put(id, id % 100);
  const looked = (n: number) => {
    const found = atOnce(things.candidates(readyQuery('', having(toFields({ same: true, n }))), pacing()));
    return Array.from(found, ({ path }) => path);
  };
  expect(looked(5)).toEqual(['things/5', 'things/105', 'things/205']);
  put(5, 60);
  things.delete('things/105');
  put(105, 60);
  expect([looked(5), looked(60)]).toEqual([['things/205'], ['things/60', 'things/160', 'things/5', 'things/105']]);
});

it('finds what a look at every document finds, whatever changes during a search', async () => {
  const folder = mkdtempSync(join(tmpdir(), 'collection-'));
  const disk = openDisk(folder);
  const toWrite = ({ id, fields }: { id: number; fields: Fields | null }): Write => {
    const name = toName('shop', `things/${id}`);
    return fields ? { update: { name, fields } } : { delete: name };
  };
  const first = Array.from({ length: MANY }, (_, id) => ({ id, fields: { a: VALUES[id % VALUES.length], b: VALUES[id % 7] } }));
  const play = fc.asyncProperty(fc.array(anyStep, { maxLength: 20, size: 'max' }), async (steps) => {
    const documents = openDocuments('shop', disk);
    const check = (found: StoredDocument[], query: StructuredQuery) => {
      const { matches, cut } = readyQuery('', query);
      expect(found).toEqual(cut([...documents.all()].filter(matches)));
    };
    await documents.commit(first.map(toWrite));
    let searches: { query: StructuredQuery; search: ReturnType<typeof documents.search> }[] = [];
    for (const { wanted, pauses, commits } of steps) {
      const query = having(wanted);
      searches.push({ query, search: documents.search('', query) });
      searches = searches.filter(({ query, search }) => {
        for (let i = 0; i < pauses; i++) {
          const { done, value } = search.next();
          if (done) check(value, query);
          if (done) return false;
        }
        return true;
      });
      await Promise.all(commits.map((writes) => documents.commit(writes.map(toWrite))));
    }
    for (const query of VALUES.flatMap((value) => [having({ a: value }), having({ b: value })])) check(documents.query('', query), query);
  });
  let now = 0;
  vi.stubGlobal('performance', { now: () => (now += 9) }); // so searches pause at every third document
  await fc.assert(play, stories(50));
  vi.unstubAllGlobals();
  await disk.close();
  rmSync(folder, { recursive: true });
}, 3600_000);
