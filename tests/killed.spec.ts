import { expect, test } from '@playwright/test';
import { cpSync, rmSync } from 'node:fs';

import { SEEDED, startBackend } from './backend';
import { connectDirector } from './director';

const DATA = `${SEEDED}-killed`;

test('a backend killed amid writes loses nothing, doubles nothing, and its clients go on by themselves', async ({ browser }) => {
  test.slow(); // the SDK tries again after five to fifteen seconds
  cpSync(SEEDED, DATA, { recursive: true });
  let backend = await startBackend(DATA);
  const { address } = backend;
  const [writer, reader] = [await browser.newPage(), await browser.newPage()];
  for (const page of [writer, reader]) await connectDirector(page, address);

  await reader.evaluate(() => {
    appSdk.onSnapshot(appSdk.query(appSdk.collection(appSdk.ownProject().firestore, 'media'), appSdk.where('count', '>', 0)), (found) => {
      document.body.textContent = String(found.docs.reduce((sum, one) => sum + one.get('count'), 0));
    });
  });
  // Each number becomes a record of its own once the one before it is confirmed, its id taken first as the app does it.
  const written = writer.evaluate(async () => {
    const media = appSdk.collection(appSdk.ownProject().firestore, 'media');
    for (let count = 1; count <= 200; count++) {
      document.body.textContent = String(count);
      await appSdk.setDoc(appSdk.doc(media), { count });
    }
  });
  await expect.poll(async () => Number(await writer.textContent('body')), { timeout: 20_000 }).toBeGreaterThan(50);
  await backend.stop('SIGKILL');
  backend = await startBackend(DATA, Number(new URL(address).port));
  await written;
  await expect(reader.locator('body')).toHaveText(String((200 * 201) / 2), { timeout: 20_000 });
  expect(await reader.evaluate(() => appSdk.ownProject().auth.currentUser?.email)).toBe('director@quellon.example');

  await backend.stop();
  rmSync(DATA, { recursive: true, force: true });
});
