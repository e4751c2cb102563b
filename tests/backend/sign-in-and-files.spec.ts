import { expect, test as base, type Page } from '@playwright/test';
import { build } from 'esbuild';
import type * as App from 'firebase/app';
import type * as Auth from 'firebase/auth';
import type * as Storage from 'firebase/storage';
import { mkdtempSync, rmSync } from 'node:fs';
import { tmpdir } from 'node:os';
import { join } from 'node:path';

import { openAccounts } from '../../backend/accounts/accounts';
import { openFiles } from '../../backend/files/files';
import type { Area, Handler } from '../../backend/http';
import { serve } from '../../backend/server';

declare global {
  const firebase: typeof App & typeof Auth & typeof Storage;
  interface Window {
    auth: Auth.Auth;
  }
}

interface Backend {
  address: string;
  mails: { to: string; body: string }[];
  /** Stands between the browser and the files, to break connections. */
  disturb: (handle: Handler) => Handler;
}

const test = base.extend<{ backend: Backend }>({
  // eslint-disable-next-line no-empty-pattern
  backend: async ({}, use) => {
    const folder = mkdtempSync(join(tmpdir(), 'sign-in-and-files-'));
    const backend: Backend = { address: '', mails: [], disturb: (handle) => handle };
    const surroundings = {
      get address() {
        return backend.address;
      },
      outbox: { send: (mail: { to: string; body: string }) => void backend.mails.push(mail) },
    };
    const accounts = openAccounts(join(folder, 'accounts'), 'shop', surroundings);
    const anything = { read: () => {}, write: () => {}, delete: () => {}, list: () => {} };
    const files = openFiles(join(folder, 'files'), 'shop', { address: '', access: anything, verify: accounts.verify });
    const { outputFiles } = await build({
      stdin: {
        contents: `export * from 'firebase/app'; export * from 'firebase/auth'; export * from 'firebase/storage';`,
        resolveDir: process.cwd(),
      },
      bundle: true,
      write: false,
      format: 'iife',
      globalName: 'firebase',
    });
    const page = `<!doctype html><script>${outputFiles[0].text.replaceAll('</script', '<\\/script')}</script><script>
      const app = firebase.initializeApp({ apiKey: 'key', projectId: 'shop', storageBucket: 'shop' });
      window.auth = firebase.initializeAuth(app, { persistence: firebase.browserLocalPersistence });
      firebase.connectAuthEmulator(auth, location.origin, { disableWarnings: true });
      firebase.connectStorageEmulator(firebase.getStorage(), location.hostname, +location.port);
    </script>`;
    const areas: Area[] = [
      ...accounts.areas(),
      ...files.areas().map(([prefix, handle]): Area => [prefix, (...call) => backend.disturb(handle)(...call)]),
      ['/', (_request, response) => void response.setHeader('Content-Type', 'text/html; charset=utf-8').end(page)],
    ];
    const server = await serve(areas, { port: 0, app: null });
    backend.address = `http://127.0.0.1:${server.port}`;
    await use(backend);
    await server.stop();
    await Promise.all([accounts.close(), files.close()]);
    rmSync(folder, { recursive: true, force: true });
  },
  baseURL: ({ backend }, use) => use(backend.address),
});

/** Who is signed in once the page has found out. */
const whoIsIn = (page: Page) => page.evaluate(() => window.auth.authStateReady().then(() => window.auth.currentUser?.email ?? null));
const signIn = (page: Page, password: string) =>
  page.evaluate((password) => firebase.signInWithEmailAndPassword(window.auth, 'ann@example.com', password).then(() => {}), password);

test('a sign-in outlives the page and ends when the password is reset through the mail', async ({ page, browser, backend }) => {
  await page.goto('/');
  await page.evaluate(async () => {
    await firebase.createUserWithEmailAndPassword(window.auth, 'ann@example.com', 'secret1');
    await firebase.sendPasswordResetEmail(window.auth, 'ann@example.com');
  });
  await page.reload();
  expect(await whoIsIn(page)).toBe('ann@example.com');

  const elsewhere = await browser.newPage({ baseURL: backend.address });
  const [link] = /http:\S+/.exec(backend.mails[0].body)!;
  await elsewhere.goto(link);
  await elsewhere.getByLabel('New password').fill('secret2');
  await elsewhere.getByRole('button', { name: 'Save' }).click();
  await expect(elsewhere.getByRole('heading', { name: 'Password changed' })).toBeVisible();
  await elsewhere.goto(link);
  await expect(elsewhere.getByRole('heading', { name: 'This link no longer works' })).toBeVisible();
  await elsewhere.getByRole('link', { name: 'Back to the app' }).click();
  await expect(signIn(elsewhere, 'secret1')).rejects.toThrow('auth/invalid-credential');
  await signIn(elsewhere, 'secret2');
  await elsewhere.close();

  await page.reload();
  expect(await whoIsIn(page)).toBeNull();
});

test('a large upload survives cut connections byte by byte', async ({ page, backend }) => {
  let parts = 0;
  let isAnswerLost = false;
  backend.disturb = (handle) => async (request, response, url) => {
    const part = request.headers['x-goog-upload-offset'] ? ++parts : 0;
    if (part === 4) {
      const read = request.iterator.bind(request);
      request.iterator = async function* (options) {
        let size = 0;
        for await (const chunk of read(options)) {
          yield chunk;
          if ((size += chunk.length) > 500_000) request.socket.destroy();
        }
      };
    }
    if (!isAnswerLost && request.headers['x-goog-upload-command'] === 'upload, finalize') {
      isAnswerLost = true;
      response.end = () => response.destroy();
    }
    return handle(request, response, url);
  };
  await page.goto('/');
  const result = await page.evaluate(async () => {
    const content = new Uint8Array(8_000_000).map((_, index) => (index * 7919) >> 5);
    const file = firebase.ref(firebase.getStorage(), 'media/film');
    const { metadata } = await firebase.uploadBytesResumable(file, content, { contentType: 'video/mp4' });
    const stored = new Uint8Array(await (await fetch(await firebase.getDownloadURL(file))).arrayBuffer());
    const isSame = stored.length === content.length && stored.every((byte, index) => byte === content[index]);
    return { isSame, isStoredOnce: metadata.generation === (await firebase.getMetadata(file)).generation };
  });
  expect(result).toEqual({ isSame: true, isStoredOnce: true });
});
