import { expect, test } from '@playwright/test';

import { connect, startDatabase } from './client';

test('tells one browser what another wrote', async ({ page, context }) => {
  const server = await startDatabase();
  const other = await context.newPage();
  await connect(page, server.port);
  await connect(other, server.port);
  const seen = page.evaluate(
    () =>
      new Promise((done) => {
        sdk.onSnapshot(sdk.collection(window.db, 'things'), (found) => {
          if (found.size) done(found.docs.map((document) => document.data()));
        });
      }),
  );
  await other.evaluate(() => sdk.addDoc(sdk.collection(window.db, 'things'), { name: 'Käse 🧀' }));
  expect(await seen).toEqual([{ name: 'Käse 🧀' }]);
  await server.stop();
});
