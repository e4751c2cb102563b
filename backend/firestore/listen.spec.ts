import type { Channel } from './channel';
import { openDocuments } from './documents';
import { ListenStream } from './listen';
import { toName, toTime } from './paths';
import { records } from './records';
import { type Access, DatabaseError, type Documents } from './types';

/** Customers read their own orders and list them by `uid`; nobody lists all of them. */
function ownOrders(documents: Documents): Access {
  const refuse = () => {
    throw new DatabaseError('PERMISSION_DENIED', 'No.');
  };
  return {
    get: (caller, path) => void (records(documents).read<{ uid: string }>(path)?.uid === caller?.uid || refuse()),
    list: (_caller, _parent, query) => void (query.where || refuse()),
    write: refuse,
  };
}

const mine = {
  parent: 'projects/shop/databases/(default)/documents',
  structuredQuery: {
    from: [{ collectionId: 'orders' }],
    where: { fieldFilter: { field: { fieldPath: 'uid' }, op: 'EQUAL', value: { stringValue: 'anna' } } },
  },
};

/** What anna's client is told, and a way to tell her server more. */
function listen(documents: Documents, access = ownOrders(documents), follow = (_message: string) => {}) {
  const told: string[] = [];
  const sendText = (message: string) => {
    told.push(message);
    follow(message);
  };
  const channel = { hold() {}, sendText, send: (message: object) => sendText(JSON.stringify(message)) } as Partial<Channel> as Channel;
  const stream = new ListenStream(channel, documents, access, { uid: 'anna', token: {} });
  return { told, stream };
}

test('tells nothing of records that others may read only', async () => {
  const documents = openDocuments('shop');
  const orders = records(documents);
  await orders.replace('orders/hers', { uid: 'anna', note: 'first' });
  const { told, stream } = listen(documents);
  await stream.receive([{ addTarget: { targetId: 2, query: mine } }]);
  expect(told.join()).toContain('first');

  await orders.replace('orders/other', { uid: 'ben', note: 'secret' });
  await orders.replace('orders/hers', { uid: 'ben', note: 'secret' });
  expect(told.join()).not.toContain('secret');
  expect(told.at(-2)).toMatch(/documentDelete.*orders\/hers.*"removedTargetIds":\[2\]/);
});

test('tells a returning client that reads only its own records all of them anew', async () => {
  const documents = openDocuments('shop');
  const orders = records(documents);
  await orders.replace('orders/hers', { uid: 'anna', note: 'first' });
  const resumeToken = btoa(String(documents.version));
  await orders.replace('orders/new', { uid: 'anna', note: 'second' });
  await orders.replace('orders/other', { uid: 'ben', note: 'secret' });

  const { told, stream } = listen(documents);
  const ask = (targetId: number) => ({ addTarget: { targetId, query: mine, resumeToken } });
  await stream.receive([ask(2), ask(4)]);
  expect(told.join()).toMatch(/RESET.*first.*second.*CURRENT.*RESET.*first.*second.*CURRENT/);
  expect(told.join()).not.toMatch(/secret|orders\/other/);
});

test('begins anew where the moment to go on from is no text, however long it says it is', async () => {
  const { told, stream } = listen(openDocuments('shop'), { get() {}, list() {}, write() {} });
  await stream.receive([{ addTarget: { targetId: 2, query: mine, resumeToken: { length: 2 ** 33 } } }]);
  expect(told.join()).toMatch(/ADD.*RESET.*CURRENT/);
});

test('looks at a large record once for a thousand questions about it: who asks them would keep everybody waiting', async () => {
  const documents = openDocuments('shop');
  const { told, stream } = listen(documents, { get() {}, list() {}, write() {} });
  const conditions = [
    { op: 'GREATER_THAN', value: { mapValue: { fields: { a: { nullValue: null } } } } },
    { op: 'ARRAY_CONTAINS', value: { stringValue: 'name38999' } },
  ];
  const questions = Array.from({ length: 1000 }, (_, targetId) => {
    const where = { fieldFilter: { field: { fieldPath: 'names' }, ...conditions[targetId % 2] } };
    return { addTarget: { targetId, query: { parent: mine.parent, structuredQuery: { from: [{ collectionId: 'notes' }], where } } } };
  });
  await stream.receive(questions);
  const names = Array.from({ length: 39_000 }, (_, n) => `name${n}`);
  for (const large of [Object.fromEntries(names.map((name) => [name, null])), names]) {
    await records(documents).add('notes', { names: large });
    expect(JSON.parse(told.at(-2)!).documentChange.targetIds).toHaveLength(500);
  }
}, 5000);

test('tells nothing to someone whose right ends while it is still searching', async () => {
  const documents = openDocuments('shop');
  const orders = records(documents);
  await orders.replace('orders/hers', { uid: 'anna', note: 'first' });
  const begun = documents.version;
  const slow = Object.assign(Object.create(documents) as Documents, {
    *search(...asked: Parameters<Documents['search']>) {
      while (documents.version === begun) yield;
      return documents.query(...asked);
    },
  });
  const whileOpen = () => {
    if (documents.version !== begun) throw new DatabaseError('PERMISSION_DENIED', 'No.');
  };
  const { told, stream } = listen(slow, { ...ownOrders(documents), list: whileOpen });
  const heard = stream.receive([{ addTarget: { targetId: 2, query: mine } }]);
  await orders.replace('users/anna/groups/staff', {});
  await heard;
  expect(told.join()).toMatch(/REMOVE.*No\./);
  expect(told.join()).not.toContain('first');
});

describe('a list that takes long', () => {
  const open = { get() {}, list() {}, write() {} };
  const where = { fieldFilter: { field: { fieldPath: 'n' }, op: 'GREATER_THAN_OR_EQUAL', value: { integerValue: '0' } } };
  const numbers = { parent: mine.parent, structuredQuery: { from: [{ collectionId: 'log' }], where } };
  let documents: Documents;
  /** The same, but each look at a record is so much work that a pause follows. */
  let slow: Documents;

  const change = (changed: Record<number, unknown>, removed: number[] = []) =>
    records(documents).batch((batch) => {
      for (const [id, n] of Object.entries(changed)) batch.replace(`log/${id}`, { n });
      for (const id of removed) batch.remove(`log/${id}`);
    });

  beforeEach(async () => {
    documents = openDocuments('shop');
    let time = 0;
    vi.spyOn(performance, 'now').mockImplementation(() => time);
    slow = Object.assign(Object.create(documents) as Documents, {
      get(path: string) {
        time += 100;
        return documents.get(path);
      },
    });
    await change({ ...Array.from({ length: 10 }, (_, n) => n) });
  });
  afterEach(() => void vi.restoreAllMocks());

  interface Known {
    held: Record<string, string>;
    resumeToken?: string;
  }

  /** What a client knows that has heard so much. As the SDK it believes, and asks on from, the last moment that it was told of. */
  function hear(told: string[], known: Known): Known {
    const held = { ...known.held };
    let added = false;
    for (const { documentChange, documentDelete, targetChange } of told.map((message) => JSON.parse(message))) {
      if (targetChange?.targetChangeType === 'RESET') for (const name in held) delete held[name];
      const { name, updateTime } = documentChange?.document ?? { name: documentDelete?.document };
      if (documentChange?.targetIds.length) held[name] = updateTime;
      else delete held[name];
      added ||= targetChange?.targetChangeType === 'ADD';
      if (added && targetChange && !targetChange.targetIds) known = { held: { ...held }, resumeToken: targetChange.resumeToken };
    }
    return known;
  }

  it.each([
    ['a client comes', undefined],
    ['a client comes back', undefined],
    ['only the first are wanted', 4],
  ])('arrives as it is at its end where %s, and wherever the connection breaks', async (how, limit) => {
    const query = { ...numbers, structuredQuery: { ...numbers.structuredQuery, limit } };
    const current = () =>
      Object.fromEntries(documents.query('', query.structuredQuery).map(({ path, updated }) => [toName('shop', path), toTime(updated)]));
    const begun: Known = how === 'a client comes back' ? { held: current(), resumeToken: btoa(String(documents.version)) } : { held: {} };
    await change({ 0: 10, 1: 11, 2: 12, 4: 'gone', 5: 15, 6: 'gone', 7: 17, 8: 18, 9: 19 }, [3]);
    const { told, stream } = listen(slow, open, (message) => {
      if (message.includes('log/2"')) void change({ 1: 21, 5: 25, 6: 'still gone', 8: 'gone', 11: 31 }, [0, 7]);
    });
    const ask = ({ resumeToken }: Known) => [{ addTarget: { targetId: 2, query, resumeToken } }];
    await stream.receive(ask(begun));
    await stream.receive([]); // what was asked for by a change is answered before
    expect(hear(told, begun).held).toEqual(current());
    expect(told.filter((message) => message.includes('log/5"'))).toHaveLength(1);

    for (let length = 0; length < told.length; length++) {
      const known = hear(told.slice(0, length), begun);
      const next = listen(documents, open);
      await next.stream.receive(ask(known));
      expect(hear(next.told, known).held).toEqual(current());
    }
  });

  it('shows no half of a change', async () => {
    const first = { ...numbers, structuredQuery: { ...numbers.structuredQuery, limit: 4 } };
    const names = ['log/0', 'log/1'].map((path) => toName('shop', path));
    const { told, stream } = listen(documents, open);
    await stream.receive([
      { addTarget: { targetId: 2, documents: { documents: [names[0]] } } },
      { addTarget: { targetId: 4, query: first } },
    ]);
    // The first is written alone; the other two share the next run of the disk.
    await Promise.all([change({ 20: 'other' }), change({ 0: 1, 1: 0 }), change({ 0: 0, 1: 1 })]);
    await stream.receive([]);
    for (let length = 0; length <= told.length; length++) {
      const { held } = hear(told.slice(0, length), { held: {} });
      expect(held[names[0]]).toBe(held[names[1]]);
    }
    expect(hear(told, { held: {} }).held[names[0]]).toBe(toTime(documents.version));
  });

  it('ends with the right to read it, and with the connection', async () => {
    const whileOpen = () => {
      if (documents.get('users/anna/groups/staff')) throw new DatabaseError('PERMISSION_DENIED', 'No.');
    };
    const ask = [{ addTarget: { targetId: 2, query: numbers } }];
    const refused = listen(slow, { ...open, list: whileOpen }, (message) => {
      if (message.includes('log/2"')) void records(documents).replace('users/anna/groups/staff', {});
    });
    await refused.stream.receive(ask);
    expect(refused.told.findIndex((message) => message.includes('REMOVE'))).toBe(4);
    expect(refused.told.slice(5).join()).not.toMatch(/log|CURRENT/);

    const closed = listen(slow, open, (message) => message.includes('log/2"') && closed.stream.close());
    await closed.stream.receive(ask);
    expect(closed.told.join()).not.toMatch(/log\/3|CURRENT/);
  });
});
