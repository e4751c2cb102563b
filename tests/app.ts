import type {} from '@ionic/core'; // the kit's elements, as tests find them in the page
import { test as base, expect, type Browser, type Locator, type Page } from '@playwright/test';
import { cpSync, rmSync } from 'node:fs';

import { DEMO_ACCOUNTS } from '../backend/demo/accounts';
import { environment } from '../src/environments/environment';
import { SEEDED, startBackend, type RunningBackend } from './backend';

export { expect } from '@playwright/test';

export type Role = (typeof DEMO_ACCOUNTS)[number]['role'];

/** The page on top, the newest one: pages underneath stay in the document, and in sight until the newest has slid over them. */
export const screen = (page: Page): Locator => page.locator('ion-router-outlet > :last-child');

/** Goes to a route within the loaded app, or loads the app there. */
export async function open(page: Page, route: string): Promise<void> {
  await page.goto(`/#${route}`);
}

/** Into the wallet that is open, until it closes. A payment that was left for it goes on. */
export async function typeCard(wallet: Locator, number: string): Promise<void> {
  await wallet.getByLabel('Card number').fill(number);
  await wallet.getByLabel('Expiry date').fill('12/39');
  await wallet.getByLabel('Security code').fill('123');
  await wallet.getByRole('button', { name: 'Add', exact: true }).click();
  await wallet.getByLabel('Security code').waitFor({ state: 'detached' });
}

/** What the browser stores for somebody who signed in before, so that a test begins there. */
async function signedIn(address: string, role: Role) {
  const { email, password } = DEMO_ACCOUNTS.find((account) => account.role === role)!;
  const { apiKey } = environment.firebaseConfig;
  const answer = await fetch(`${address}/identitytoolkit.googleapis.com/v1/accounts:signInWithPassword?key=${apiKey}`, {
    method: 'POST',
    headers: { 'content-type': 'application/json' },
    body: JSON.stringify({ email, password, returnSecureToken: true }),
  });
  if (!answer.ok) throw new Error(`The demo account "${role}" can't sign in: ${await answer.text()}`);
  const { localId, idToken, refreshToken, expiresIn } = (await answer.json()) as Record<string, string>;
  const user = {
    uid: localId,
    email,
    emailVerified: false,
    isAnonymous: false,
    providerData: [],
    stsTokenManager: { refreshToken, accessToken: idToken, expirationTime: Date.now() + Number(expiresIn) * 1000 },
    apiKey,
    appName: '[DEFAULT]',
  };
  return { name: `firebase:authUser:${apiKey}:[DEFAULT]`, value: JSON.stringify(user) };
}

/** Takes from the browser what iPhones that stay with Safari 16 do not know. */
function forgetNews(): void {
  const news: [object, ...string[]][] = [
    [URL, 'canParse', 'parse'],
    [Object, 'groupBy'],
    [Map, 'groupBy'],
    [Array, 'fromAsync'],
    [Promise, 'withResolvers', 'try'],
    [AbortSignal, 'any'],
    [Set.prototype, 'union', 'intersection', 'difference', 'isSubsetOf'],
  ];
  for (const [owner, ...names] of news) for (const name of names) Reflect.deleteProperty(owner, name);
}

interface Fixtures {
  /** Fails the test that asks a query whose index a hosted project would lack. */
  indexes: void;
  /** A further browser window with its own storage, signed in as a demo role or a visitor. */
  visit: (route: string, role?: Role) => Promise<Page>;
}

export const test = base.extend<Fixtures, { backend: RunningBackend }>({
  backend: [
    // The first argument must be a pattern: the test tool reads the names in it.
    // eslint-disable-next-line no-empty-pattern
    async ({}, use, worker) => {
      const data = `${SEEDED}-${worker.workerIndex}`;
      cpSync(SEEDED, data, { recursive: true });
      const backend = await startBackend(data, 0, { EXPLAIN: 'yes' });
      await use(backend);
      await backend.stop();
      rmSync(data, { recursive: true, force: true });
    },
    { scope: 'worker' },
  ],
  indexes: [
    async ({ backend }, use) => {
      await use();
      expect(backend.missingIndexes.splice(0)).toEqual([]);
    },
    { auto: true },
  ],
  baseURL: ({ backend }, use) => use(backend.address),
  visit: async ({ browser, backend, contextOptions, viewport, serviceWorkers }, use) => {
    const contexts: Awaited<ReturnType<Browser['newContext']>>[] = [];
    await use(async (route, role) => {
      const origins = role ? [{ origin: backend.address, localStorage: [await signedIn(backend.address, role)] }] : [];
      const context = await browser.newContext({
        ...contextOptions,
        viewport,
        serviceWorkers,
        baseURL: backend.address,
        storageState: { cookies: [], origins },
      });
      contexts.push(context);
      await context.addInitScript(forgetNews);
      const page = await context.newPage();
      await open(page, route);
      return page;
    });
    for (const context of contexts) await context.close();
  },
});
