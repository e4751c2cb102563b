import type { Channel } from './channel';
import { openDocuments } from './documents';
import { ListenStream } from './listen';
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
function listen(documents: Documents, access = ownOrders(documents)) {
  const told: string[] = [];
  const sendText = (message: string) => told.push(message);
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

test('lets a returning client that reads only its own records count them', async () => {
  const documents = openDocuments('shop');
  const orders = records(documents);
  await orders.replace('orders/hers', { uid: 'anna', note: 'first' });
  const resumeToken = btoa(String(documents.version));
  await orders.replace('orders/new', { uid: 'anna', note: 'second' });
  await orders.replace('orders/other', { uid: 'ben', note: 'secret' });

  const { told, stream } = listen(documents);
  await stream.receive([{ addTarget: { targetId: 2, query: mine, resumeToken } }]);
  expect(told.join()).toContain('second');
  expect(told.join()).not.toMatch(/first|secret|orders\/other/);
  expect(told).toContain(JSON.stringify({ filter: { targetId: 2, count: 2 } }));
});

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
