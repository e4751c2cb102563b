import { expect, type Page, test } from '@playwright/test';
import type { ServerResponse } from 'node:http';

import { openDocuments } from '../../backend/firestore/documents';
import { records } from '../../backend/firestore/records';
import { type Access, DatabaseError } from '../../backend/firestore/types';
import { type Area } from '../../backend/http';
import { type Server } from '../../backend/server';
import { connect, startDatabase, type Setting } from './client';

let server: Server;
const start = async (page: Page, setting?: Setting, user?: string) => {
  server = await startDatabase(setting);
  await connect(page, server, user);
};
test.afterEach(() => server.stop());

/** Collects what a listener of "things" is told in `window.events`. */
const listen = (page: Page) =>
  page.evaluate(
    () =>
      new Promise<void>((ready) => {
        window.events = [];
        sdk.onSnapshot(sdk.collection(window.db, 'things'), (found) => {
          window.events.push(found.docChanges().map(({ type, doc }) => `${type} ${doc.id} ${doc.get('n')}`));
          ready();
        });
      }),
  );
const events = (page: Page) => page.evaluate(() => window.events);

test('counts every increment once while answers are lost', async ({ page }) => {
  const documents = openDocuments('shop');
  let answers = 0;
  let pieces = 0;
  /** Every fourth answer never arrives, and every seventh piece of the down channel breaks off in the middle. */
  const lose = (response: ServerResponse, down: boolean) => {
    if (!down && ++answers % 4 === 0) response.end = () => response.destroy();
    const write = response.write.bind(response) as (text: string) => boolean;
    if (down)
      response.write = (text: string) => (++pieces % 7 ? write(text) : write(text.slice(0, text.length / 2)) && !!response.destroy());
  };
  const disturb = ([prefix, handle, stop]: Area): Area => [
    prefix,
    (request, response, url) => {
      if (url.searchParams.has('SID')) lose(response, request.method === 'GET');
      return handle(request, response, url);
    },
    stop,
  ];
  await start(page, { documents, disturb });
  await listen(page);
  await page.evaluate(async () => {
    const counter = sdk.doc(window.db, 'things/counter');
    const writes: Promise<void>[] = [];
    for (let i = 0; i < 200; i++) {
      writes.push(sdk.setDoc(counter, { n: sdk.increment(1) }, { merge: true }));
      if (i % 10 === 0) await new Promise((done) => setTimeout(done, 5));
    }
    await Promise.all(writes);
  });
  expect(Math.min(answers, pieces)).toBeGreaterThan(7);
  expect(documents.get('things/counter')?.fields).toEqual({ n: { integerValue: '200' } });
});

test('refuses the bad ones among many writes and applies each good one once', async ({ page }) => {
  const documents = openDocuments('shop');
  await start(page, { documents });
  const outcomes = await page.evaluate(() => {
    const writes = Array.from({ length: 12 }, (_, i) => {
      if (i === 2 || i === 7) return sdk.updateDoc(sdk.doc(window.db, `things/missing${i}`), { n: 1 });
      if (i === 8) return sdk.setDoc(sdk.doc(window.db, 'closed/one'), { n: 1 });
      return sdk.setDoc(sdk.doc(window.db, 'things/counter'), { n: sdk.increment(1) }, { merge: true });
    });
    return Promise.all(
      writes.map((write) =>
        write.then(
          () => 'done',
          (error: { code: string }) => error.code,
        ),
      ),
    );
  });
  const expected = Array<string>(12).fill('done');
  [expected[2], expected[7], expected[8]] = ['not-found', 'not-found', 'permission-denied'];
  expect(outcomes).toEqual(expected);
  expect(documents.get('things/counter')?.fields).toEqual({ n: { integerValue: '9' } });
});

test('tells a client that was offline the differences in one event', async ({ page }) => {
  const documents = openDocuments('shop');
  const things = records(documents);
  for (const id of ['a', 'b', 'c', 'd']) await things.replace(`things/${id}`, { n: 1 });
  await start(page, { documents });
  await listen(page);
  await page.evaluate(() => sdk.disableNetwork(window.db));
  await things.remove('things/a');
  await things.replace('things/b', { n: 2 });
  await things.replace('things/e', { n: 1 });
  await page.evaluate(() => sdk.enableNetwork(window.db));
  await expect.poll(() => events(page)).toHaveLength(2);
  await page.waitForTimeout(200);
  expect((await events(page)).slice(1)).toEqual([['removed a 1', 'added e 1', 'modified b 2']]);
});

test('goes on after a restart: listeners are current again and waiting writes arrive', async ({ page }) => {
  const documents = openDocuments('shop');
  await start(page, { documents });
  await listen(page);
  const { port } = server;
  await server.stop();
  const written = page.evaluate(() => sdk.setDoc(sdk.doc(window.db, 'things/mine'), { n: 1 }));
  await records(documents).replace('things/other', { n: 1 });
  server = await startDatabase({ documents, port });
  await written;
  await expect.poll(async () => (await events(page)).flat()).toEqual(['added mine 1', 'added other 1']);
  expect(documents.get('things/mine')).toBeDefined();
});

test('ends only the listener whose reader lost the right, at once', async ({ page }) => {
  const documents = openDocuments('shop');
  const shop = records(documents);
  await shop.replace('users/anna/groups/staff', { id: 'staff' });
  const judge = (uid: string | undefined, path: string) => {
    if (path.startsWith('desk') && !shop.read(`users/${uid}/groups/staff`)) throw new DatabaseError('PERMISSION_DENIED', 'No.');
  };
  const access: Access = {
    get: (caller, path) => judge(caller?.uid, path),
    list: (caller, _parent, query) => judge(caller?.uid, query.from![0].collectionId),
    write: () => {},
  };
  const verify = (token: string) => {
    const claims = JSON.parse(atob(token.split('.')[1])) as { sub: string };
    return { uid: claims.sub, token: claims };
  };
  await start(page, { documents, access, verify }, 'anna');
  await listen(page);
  const refused = page.evaluate(
    () =>
      new Promise<string>((done) =>
        sdk.onSnapshot(
          sdk.collection(window.db, 'desk'),
          () => {},
          (error) => done(error.code),
        ),
      ),
  );
  await page.evaluate(() => sdk.getDocsFromServer(sdk.collection(window.db, 'desk')));
  await shop.remove('users/anna/groups/staff');
  expect(await refused).toBe('permission-denied');
  await shop.replace('things/a', { n: 1 });
  await expect.poll(async () => (await events(page)).flat()).toEqual(['added a 1']);
});

test('keeps a limited list full, and serves transactions and sums', async ({ page }) => {
  const documents = openDocuments('shop');
  for (const n of [1, 2, 3, 4]) await records(documents).replace(`things/${n}`, { n });
  await start(page, { documents });
  const result = await page.evaluate(async () => {
    const { collection, doc, getAggregateFromServer, limit, onSnapshot, orderBy, query, runTransaction } = sdk;
    const things = collection(window.db, 'things');
    const lists: number[][] = [];
    const full = new Promise<void>((done) =>
      onSnapshot(query(things, orderBy('n'), limit(2)), (found) => {
        lists.push(found.docs.map((document) => document.get('n') as number));
        if (lists.length === 2) done();
      }),
    );
    while (!lists.length) await new Promise((done) => setTimeout(done, 5));
    await runTransaction(window.db, async (transaction) => {
      const first = await transaction.get(doc(things, '1'));
      transaction.update(first.ref, { n: (first.get('n') as number) + 9 });
    });
    await full;
    const sums = await getAggregateFromServer(things, { count: sdk.count(), sum: sdk.sum('n'), average: sdk.average('n') });
    return { lists, sums: sums.data() };
  });
  expect(result).toEqual({
    lists: [
      [1, 2],
      [2, 3],
    ],
    sums: { count: 4, sum: 19, average: 4.75 },
  });
});

declare global {
  interface Window {
    events: string[][];
  }
}
