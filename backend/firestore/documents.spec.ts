import { openDocuments, type Disk } from './documents';
import { toName, toTime } from './paths';
import type { Commit, Documents, Fields, FieldTransform, Write } from './types';
import { fromFields, toFields, toValue } from './values';

const name = (path: string) => toName('shop', path);
const set = (path: string, record: object): Write => ({ update: { name: name(path), fields: toFields(record) } });
const held = (documents: Documents, path: string) => fromFields(documents.get(path)!.fields);

let documents: Documents;
let told: Commit[];
beforeEach(async () => {
  documents = openDocuments('shop');
  await documents.commit([set('a/1', { n: 1, list: [1, 2], map: { x: 1, 'odd.key': 2 }, gone: true })]);
  told = [];
  documents.watch((commit) => told.push(commit));
});

test.each<[what: string, write: Write, after: object, answers?: unknown[]]>([
  ['replaces all fields', { update: { name: 'a/1', fields: toFields({ b: 1 }) } }, { b: 1 }],
  [
    'changes and removes only what the mask names',
    {
      update: { name: 'a/1', fields: toFields({ map: { 'odd.key': 3 }, n: 5 }) },
      updateMask: { fieldPaths: ['map.`odd.key`', 'gone', 'none.x'] },
    },
    { n: 1, list: [1, 2], map: { x: 1, 'odd.key': 3 } },
  ],
  [
    'computes transforms in turn',
    {
      update: { name: 'a/1' },
      updateMask: {},
      updateTransforms: [
        { fieldPath: 'n', increment: { integerValue: '2' } },
        { fieldPath: 'n', increment: { doubleValue: 0.5 } },
        { fieldPath: 'map.y', increment: { integerValue: '4' } },
        { fieldPath: 'list', appendMissingElements: { values: [{ integerValue: '2' }, { integerValue: '3' }, { integerValue: '3' }] } },
        { fieldPath: 'gone', removeAllFromArray: { values: [{ booleanValue: true }] } },
      ],
    },
    { n: 3.5, list: [1, 2, 3], map: { x: 1, 'odd.key': 2, y: 4 }, gone: [] },
    [{ integerValue: '3' }, { doubleValue: 3.5 }, { integerValue: '4' }, { nullValue: null }, { nullValue: null }],
  ],
])('%s', async (_what, write, after, answers) => {
  const { results } = await documents.commit([{ ...write, update: { ...write.update, name: name('a/1') } }]);
  expect(held(documents, 'a/1')).toEqual(after);
  expect(results).toEqual([{ updateTime: toTime(documents.version), ...(answers && { transformResults: answers }) }]);
});

const transforms = (updateTransforms: FieldTransform[]): Write => ({ update: { name: name('a/1') }, updateMask: {}, updateTransforms });
const deep = Array.from({ length: 30 }).reduce<object>((inner) => ({ inner }), {});
test.each<[what: string, status: string, write: unknown]>([
  ['a missing document to update', 'NOT_FOUND', { ...set('a/2', {}), currentDocument: { exists: true } }],
  ['a new document that is there', 'ALREADY_EXISTS', { ...set('a/1', {}), currentDocument: { exists: false } }],
  ['a version read before another change', 'ABORTED', { verify: name('a/1'), currentDocument: { updateTime: toTime(5) } }],
  ['a document of another database', 'INVALID_ARGUMENT', { delete: toName('other', 'a/1') }],
  ['a collection', 'INVALID_ARGUMENT', { delete: name('a') }],
  ['a way out of the path', 'INVALID_ARGUMENT', { delete: name('a/..') }],
  ['a sign in a path that the disk cannot keep', 'INVALID_ARGUMENT', { delete: name('a/\0') }],
  ['a write of two documents in one', 'INVALID_ARGUMENT', { ...set('a/1', {}), verify: name('a/2') }],
  ['an endless path', 'INVALID_ARGUMENT', { delete: name(`a/${'x'.repeat(2000)}`) }],
  ['a value of no known kind', 'INVALID_ARGUMENT', { update: { name: name('a/1'), fields: { x: { price: 1 } } } }],
  ['a number that is none', 'INVALID_ARGUMENT', { update: { name: name('a/1'), fields: { x: { integerValue: 'ten' } } } }],
  ['a field that would reach into JavaScript', 'INVALID_ARGUMENT', { update: { name: name('a/1') }, updateMask: { fieldPaths: [] }, updateTransforms: [{ fieldPath: '__proto__.x', increment: { integerValue: '1' } }] }], // prettier-ignore
  ['a map that JavaScript cannot write out', 'INVALID_ARGUMENT', set('a/1', { at: { toString: 1, valueOf: 1 } })],
  ['a document without a bottom', 'INVALID_ARGUMENT', set('a/1', deep)],
  ['a document beyond 1 MB', 'INVALID_ARGUMENT', set('a/1', { text: 'x'.repeat(1_100_000) })],
  ['more values than can be searched', 'INVALID_ARGUMENT', set('a/1', { list: Array(40_001).fill(null) })],
  ['a name without end', 'INVALID_ARGUMENT', { ...set('a/1', {}), updateMask: { fieldPaths: [Array(1000).fill('a').join('.')] } }],
  ['a mask without end', 'INVALID_ARGUMENT', { ...set('a/1', {}), updateMask: { fieldPaths: Array(20_001).fill('a') } }],
  [
    'an increment by a number without end',
    'INVALID_ARGUMENT',
    transforms([{ fieldPath: 'n', increment: { integerValue: '9'.repeat(20) } }]),
  ],
  ['transforms without end', 'INVALID_ARGUMENT', transforms(Array(501).fill({ fieldPath: 'n', increment: { integerValue: '1' } }))],
  [
    'a list that is gone through twice',
    'INVALID_ARGUMENT',
    transforms(['list', '`list`'].map((fieldPath) => ({ fieldPath, appendMissingElements: {} }))),
  ],
  ['nothing to write', 'INVALID_ARGUMENT', {}],
])('refuses %s, and the rest of its batch', async (_what, status, write) => {
  await expect(documents.commit([set('a/9', {}), write as Write])).rejects.toMatchObject({ status });
  expect([documents.get('a/9'), told]).toEqual([undefined, []]);
});

const empty = { read: () => [], deletions: () => [], forget() {} };

it('refuses a client who writes one large document again and again, not the server', async () => {
  const large = set('a/1', { list: Array(39_000).fill('text') });
  const writes = [large, ...Array.from({ length: 5 }, (_, n): Write => ({ ...set('a/1', { n }), updateMask: { fieldPaths: ['n'] } }))];
  await expect(documents.commit(writes, () => {})).rejects.toMatchObject({ status: 'INVALID_ARGUMENT' });
  await documents.commit(writes);
  expect(held(documents, 'a/1')).toMatchObject({ n: 4 });
});

it('refuses a client who deletes many large documents at once, not the server', async () => {
  const saved: Disk['saved'] = (_project, document) => ({ ...document, text: 'x'.repeat(1_000_000) });
  documents = openDocuments('shop', { ...empty, write: async () => {}, saved });
  const ids = Array.from({ length: 25 }, (_, n) => `a/${n}`);
  await documents.commit(ids.map((id) => set(id, {})));
  const removal = ids.map((id) => ({ delete: name(id) }));
  await expect(documents.commit(removal, () => {})).rejects.toMatchObject({ status: 'INVALID_ARGUMENT' });
  await documents.commit(removal.slice(0, 8), () => {});
  await documents.commit(removal);
  expect([...documents.all()]).toEqual([]);
});

it('tells each commit once, with the documents before and after, and nothing when nothing changed', async () => {
  const { created, updated } = documents.get('a/1')!;
  await documents.commit([set('a/1', { n: 2 }), set('b/1', {}), { delete: name('b/none') }]);
  expect(told.map(({ changes }) => changes.map(({ path, before, after }) => [path, before?.updated, after?.created]))).toEqual([
    [
      ['a/1', updated, created],
      ['b/1', undefined, documents.version],
    ],
  ]);
  const version = documents.version;
  const again = await documents.commit([set('a/1', { n: 2 }), { delete: name('b/none') }]);
  expect(again).toEqual({ version, results: [{ updateTime: toTime(version) }, {}] });
  expect(told.length).toBe(1);
});

it('asks the judge before it looks at conditions, with the whole batch', async () => {
  const seen: [string, boolean, Fields | null, string[]][] = [];
  const refused = documents.commit(
    [{ ...set('a/2', {}), currentDocument: { exists: true } }, { delete: name('a/1') }],
    (path, before, after, batch) => {
      seen.push([path, !!before, after, [...batch.keys()]]);
      if (path === 'a/1') throw new Error('refused by the judge');
    },
  );
  await expect(refused).rejects.toThrow();
  expect(seen).toEqual([
    ['a/2', false, {}, ['a/2', 'a/1']],
    ['a/1', true, null, ['a/2', 'a/1']],
  ]);
});

it('finds what stands at the end of a search, also what has changed in its pauses', async () => {
  await documents.commit([set('a/2', { n: 2 }), set('a/3', { n: 3 })]);
  vi.spyOn(performance, 'now').mockReturnValueOnce(-1000); // so the search pauses at once
  const search = documents.search('', { from: [{ collectionId: 'a' }] });
  expect(search.next().done).toBe(false);
  await documents.commit([set('a/1', { n: 4 }), { delete: name('a/3') }]);
  let step;
  do step = search.next();
  while (!step.done);
  expect(step.value.map(({ fields }) => fromFields(fields))).toEqual([{ n: 4 }, { n: 2 }]);
});

it('sorts by no more of a large value than a hosted database: who stores and sorts them would keep everybody waiting', async () => {
  const names = Array.from({ length: 30_000 }, (_, n) => `name${n}`);
  const large = (last: number) => Object.fromEntries([...names.map((one) => [one, null]), ['z', last]]);
  await documents.commit([
    set('a/1', { m: large(2) }),
    set('a/2', { m: large(1) }),
    set('a/3', { m: { z: 1 } }),
    set('a/4', { m: 'text' }),
  ]);
  const order = [{ field: { fieldPath: 'm' } }];
  const found = documents.query('', { from: [{ collectionId: 'a' }], orderBy: order });
  expect(found.map(({ path }) => path)).toEqual(['a/4', 'a/1', 'a/2', 'a/3']);
});

it('skips and repeats nothing on the pages of a list whose long texts differ only at their end', async () => {
  const text = (last: string) => 'x'.repeat(2000) + last;
  await documents.commit([set('a/1', { t: text('c') }), set('a/2', { t: text('a') }), set('a/3', { t: text('b') })]);
  const order = [{ field: { fieldPath: 't' } }];
  const page = (after?: string) => {
    const startAt = after ? { values: [toValue(text(after))], before: false } : undefined;
    return documents.query('', { from: [{ collectionId: 'a' }], orderBy: order, startAt, limit: 1 }).map(({ path }) => path);
  };
  expect([page(), page('a'), page('b'), page('c')]).toEqual([['a/2'], ['a/3'], ['a/1'], []]);
});

it('shows a commit only when it is durable, while the commits behind it already build on it', async () => {
  const written: (() => void)[] = [];
  const disk: Disk = { ...empty, write: () => new Promise((done) => written.push(done)) };
  documents = openDocuments('shop', disk);
  const add: Write = {
    update: { name: name('a/1') },
    updateMask: {},
    updateTransforms: [{ fieldPath: 'n', increment: { integerValue: '1' } }],
  };
  const first = documents.commit([add]);
  const others = [add, add, { ...add, currentDocument: { exists: false } }].map((write) => documents.commit([write]));
  expect([documents.get('a/1'), written.length]).toEqual([undefined, 1]);
  written[0]();
  await first;
  expect(held(documents, 'a/1')).toEqual({ n: 1 });
  await vi.waitFor(() => expect(written.length).toBe(2), 20_000);
  written[1]();
  expect((await Promise.allSettled(others)).map(({ status }) => status)).toEqual(['fulfilled', 'fulfilled', 'rejected']);
  expect(held(documents, 'a/1')).toEqual({ n: 3 });
});

it('goes on after the disk has failed, as if the lost write had never come', async () => {
  vi.spyOn(console, 'error').mockImplementation(() => {});
  const write = vi.fn().mockRejectedValueOnce(new Error('disk full')).mockResolvedValue(undefined);
  documents = openDocuments('shop', { ...empty, write });
  await expect(documents.commit([set('a/1', {})])).rejects.toMatchObject({ status: 'UNAVAILABLE' });
  expect(documents.get('a/1')).toBeUndefined();
  await documents.commit([{ ...set('a/1', {}), currentDocument: { exists: false } }]);
  expect(documents.get('a/1')).toBeDefined();
});
