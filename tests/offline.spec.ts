import { cpSync, readdirSync, readFileSync, rmSync } from 'node:fs';

import { environment } from '../src/environments/environment';
import { expect, open, screen, test } from './app';
import { SEEDED, startBackend } from './backend';

test.use({ serviceWorkers: 'allow' });

/** Whether the browser has all that the app starts with. */
async function isKept(): Promise<boolean> {
  const files = [...document.querySelectorAll<HTMLScriptElement | HTMLLinkElement>('script[src], link[rel=stylesheet]')];
  const addresses = ['/index.html', ...files.map((file) => ('src' in file ? file.src : file.href))];
  return (await Promise.all(addresses.map((address) => caches.match(address)))).every(Boolean);
}

const HOME = { name: 'Train where people know your name' };

test('a first visit shows the home page before the database answers', async ({ page }) => {
  await page.route('**/google.firestore.v1.Firestore/**', () => {}); // waits for ever
  await page.goto('/');
  await expect(screen(page).getByRole('heading', HOME)).toBeVisible();
});

test('a page for customers shows that it is coming until the sign-in service answers', async ({ visit }) => {
  const page = await visit('/profile', 'customer');
  const ring = page.getByRole('status', { name: 'Loading' });
  await expect(screen(page).getByText('My Cards')).toBeVisible();
  await expect(ring).toHaveCount(0);
  await page.route('**/identitytoolkit*/**', () => {}); // waits for ever
  await page.reload();
  await expect(page.locator('ion-router-outlet')).toBeAttached();
  await expect(ring).toHaveCount(1);
});

test('the app does not start again for a script that one of its pages lacks', async ({ page }) => {
  await page.clock.install();
  await page.goto('/');
  await expect(screen(page).getByRole('heading', HOME)).toBeVisible();

  let restarts = 0;
  page.on('request', (request) => (restarts += Number(request.isNavigationRequest())));
  await page.evaluate(() => {
    const script = Object.assign(document.createElement('script'), { type: 'module', src: '/missing.js' });
    document.head.append(script);
    return new Promise((missed) => script.addEventListener('error', missed));
  });
  await page.clock.fastForward(5000);
  await expect(screen(page).getByRole('heading', HOME)).toBeVisible();
  expect(restarts).toBe(0);
});

test('the app starts again once for code that is held back, then says that it is missing', async ({ page }) => {
  await page.route(/chunk-/, (route) => (route.request().method() === 'GET' ? route.abort() : route.continue()));
  await page.goto('/#/hours');
  await expect(page.getByRole('alertdialog')).toContainText('load the app again');
  await expect(page.waitForRequest((request) => request.isNavigationRequest(), { timeout: 5000 })).rejects.toThrow();
});

test('a browser that keeps no version starts the app again for a page that an update took from the server', async ({
  browser,
  backend,
}) => {
  const context = await browser.newContext({ baseURL: backend.address, serviceWorkers: 'block' });
  const page = await context.newPage();
  await page.goto('/');
  const shop = screen(page).getByText('Visit the shop');
  await expect(shop).toBeVisible();
  let old = true;
  page.on('request', (request) => (old &&= !request.isNavigationRequest()));
  await page.route(/chunk-/, (route) => (old ? route.fulfill({ status: 404 }) : route.continue()));
  await shop.click();
  await expect(screen(page).getByText('Clothing')).toBeVisible();
  await context.close();
});

/** The file that draws texts. */
const RENDERER = new RegExp(
  readdirSync('dist/app').find((file) => /^chunk.*js$/.test(file) && /as toMarkup/.test(readFileSync(`dist/app/${file}`, 'utf8')))!,
);

test('the app does not start again for what draws texts where none stands, under the hands of whoever signs in', async ({ page }) => {
  await page.route(RENDERER, (route) => (route.request().method() === 'GET' ? route.abort() : route.continue()));
  await page.goto('/#/signin');
  await page.getByLabel('Email').fill('anna@');
  await expect(page.waitForRequest((request) => request.isNavigationRequest(), { timeout: 5000 })).rejects.toThrow();
});

for (const [lost, requests] of Object.entries({
  'the app': /main-/,
  'the look of the business': /google\.firestore|:batchGet/,
  'the parts of the first screen': /chunk-/,
  'what draws its texts': RENDERER,
}))
  test(`a first visit that lacks ${lost} says that there is no connection, and begins when it is back`, async ({ page, context }) => {
    await context.route(requests, (route) => route.abort());
    await page.goto('/');
    await expect(page.getByText('There is no connection.')).toBeVisible();
    await expect(page.getByLabel('Password')).toHaveCount(0);
    await context.unroute(requests);
    await expect(screen(page).getByRole('heading', HOME)).toBeVisible();
  });

test('pictures that met no connection come when it is back', async ({ page, context }) => {
  await page.route(/product-/, (route) => route.abort());
  await page.goto('/#/collections/recovery');
  const picture = screen(page).locator('ion-content img').first();
  await expect(picture).toHaveAttribute('src', /icon/);
  await page.unroute(/product-/);
  await context.setOffline(true);
  await context.setOffline(false);
  await expect(picture).toHaveAttribute('src', /product-/);
  await expect.poll(() => picture.evaluate((shown: HTMLImageElement) => shown.naturalWidth)).toBeGreaterThan(0);
});

test('what is opened without a connection comes when it is back', async ({ visit }) => {
  const page = await visit('/bookables/run', 'customer'); // the code of these pages is there then, but not what they show next
  await expect(screen(page).getByText('Creek run').first()).toBeVisible();
  await open(page, '/sequences/firstrun');
  await expect(screen(page).getByText('Walk briskly')).toBeVisible();
  await open(page, '/bookables');
  await expect(screen(page).getByText('Reformer pilates')).toBeVisible();
  for (const [address, text, choice] of [
    ['/bookables/reformer', / spots left/],
    ['/bookables/training', /^\d\d:\d\d [ap]m$/, 'Movement assessment'],
    ['/sequences/kettlebell', /^Rest$/],
  ] as const) {
    await page.context().setOffline(true);
    await expect(page.getByText('There is no connection.')).toBeVisible();
    await open(page, address);
    if (choice) await screen(page).getByText(choice).click();
    await page.waitForTimeout(1000); // what the device makes up itself is there by then
    await expect(screen(page).locator('app-loading')).toBeVisible();
    await page.context().setOffline(false);
    await expect(screen(page).getByText(text).first()).toBeVisible();
  }
});

test.describe('back after hours without a connection', () => {
  // On a busy machine the database may still send something between the storing of a renewed sign-in and the word of it.
  test.describe.configure({ retries: 1 });

  test('what waited for a connection is not sent a second time because the sign-in is renewed', async ({ visit }) => {
    const page = await visit('/support', 'customer');
    await page.waitForFunction(() => navigator.serviceWorker.controller);
    await page.context().setOffline(true);
    await screen(page).getByRole('textbox', { name: 'Message' }).fill('I was in the mountains.');
    await screen(page).getByRole('button', { name: 'Send' }).click();
    await expect(screen(page).getByText('I was in the mountains.')).toBeVisible();
    await page.clock.setFixedTime(Date.now() + 2 * 3_600_000);

    let brokenOff = 0;
    page.on('request', (request) => (brokenOff += Number(/Write.*terminate/.test(request.url()))));
    const reading = page.waitForRequest(/Listen/);
    await page.context().setOffline(false);
    await reading;
    expect(brokenOff).toBe(0);
  });
});

test('the stores that have the app are named as soon as its maker can be reached', async ({ page }) => {
  const maker = new RegExp(environment.zuvoFirebaseConfig.projectId);
  await page.route(maker, (route) => route.abort());
  await page.goto('/#/applink');
  await expect(screen(page).getByText('Coming Soon to the Playstore')).toBeVisible();
  await page.unroute(maker);
  await expect(screen(page).getByText('Get on Playstore')).toBeVisible();
});

test('a first visit whose app is held back says so, and does not begin again and again', async ({ page }) => {
  let [starts, asked] = [0, 0];
  page.on('framenavigated', () => starts++);
  const refusals = [403, 404, 200];
  await page.route(/main-/, (route) => route.fulfill({ status: refusals[asked++ % 3], contentType: 'text/html', body: 'Not here.' }));
  await page.goto('/');
  await expect(page.getByText('a blocker holds this app back')).toBeVisible({ timeout: 30_000 });
  expect(starts).toBe(1);
});

test('the app opens without a connection as it was seen last, says so, and follows when the connection is back', async ({ browser }) => {
  const data = `${SEEDED}-offline`;
  cpSync(SEEDED, data, { recursive: true });
  const backend = await startBackend(data);
  const context = await browser.newContext({ baseURL: backend.address });
  const visit = await context.newPage();
  await visit.goto('/');
  await expect(screen(visit).getByRole('heading', HOME)).toBeVisible();
  await expect.poll(() => visit.evaluate(isKept), { timeout: 60_000 }).toBe(true);
  await visit.close();
  await backend.stop();

  const page = await context.newPage();
  await page.goto('/');
  await expect(screen(page).getByRole('heading', HOME)).toBeVisible();
  const notice = page.getByText('There is no connection.');
  await expect(notice).toBeVisible();
  await expect(page.locator('ion-alert')).toHaveCount(0);
  const shop = screen(page).getByText('Visit the shop');
  await shop.click();
  await page.getByRole('button', { name: 'OK', exact: true }).click(); // its page has never been here

  const again = await startBackend(data, Number(new URL(backend.address).port));
  await expect(notice).toBeHidden({ timeout: 60_000 });
  await shop.click();
  await expect(screen(page).getByText('Clothing')).toBeVisible({ timeout: 30_000 });
  await context.close();
  await again.stop();
  rmSync(data, { recursive: true, force: true });
});
