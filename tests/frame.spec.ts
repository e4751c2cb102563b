import { expect, open, screen, test } from './app';

test.use({ serviceWorkers: 'allow' });

test('a slow start leads home without a word of "Not Found"; an unknown page says it', async ({ page }) => {
  await page.route(/\/channel/, async (route) => {
    await new Promise((later) => setTimeout(later, 300));
    await route.continue();
  });
  await page.addInitScript(() => {
    const look = () => document.body?.textContent?.includes('Not Found') && document.documentElement.setAttribute('data-flickered', '');
    new MutationObserver(look).observe(document, { subtree: true, childList: true, characterData: true });
  });
  await open(page, '/no-such-page');
  await expect(page).toHaveURL(/#\/pages\/welcome$/);
  await expect(screen(page).getByRole('heading', { level: 1 })).toBeVisible();
  expect(await page.locator('html').getAttribute('data-flickered')).toBeNull();

  await open(page, '/no/such/page/at/all');
  await expect(screen(page).getByText('Not Found')).toBeVisible();
  await screen(page).getByRole('button', { name: 'Home' }).last().click();
  await expect(page).toHaveURL(/#\/pages\/welcome$/);
});

test('an address that is not for this user leads home at the start and later back to the page that stays', async ({ page }) => {
  await open(page, '/controls');
  await expect(page).toHaveURL(/#\/pages\/welcome$/);
  await open(page, '/hours');
  await expect(screen(page).getByText('Monday', { exact: true })).toBeVisible();
  await open(page, '/controls');
  await expect(page).toHaveURL(/#\/hours$/);
  await open(page, '/profile');
  const mustSignIn = page.getByText('You must create an account or login');
  await expect(mustSignIn).toBeVisible();
  await open(page, '/hours');
  await expect(mustSignIn).toBeHidden(); // it goes with the page that it speaks of
});

test('the way back closes a dialog before it leaves the page', async ({ visit }) => {
  const page = await visit('/location/manager', 'staff');
  await screen(page).getByRole('button', { name: 'Edit' }).first().click();
  await page.getByRole('alertdialog').getByRole('button', { name: 'Edit' }).click();
  const mouse = await page.context().newCDPSession(page);
  const { x, y } = (await screen(page).getByRole('button', { name: 'Delete' }).boundingBox())!;
  const begun = Date.now() / 1000;
  // A fifth of a second apart by the browser's clock, however busy the machine is; the second click falls beside the question.
  for (const [clickCount, timestamp] of [begun, begun + 0.2].entries()) {
    for (const type of ['mousePressed', 'mouseReleased'] as const)
      await mouse.send('Input.dispatchMouseEvent', { type, x: x + 9, y: y + 9, button: 'left', clickCount: clickCount + 1, timestamp });
    await expect(page.getByText('Delete location?')).toBeVisible();
  }

  await page.goBack();
  await expect(page.getByText('Delete location?')).toHaveCount(0);
  await expect(page).toHaveURL(/location\/manager\/\w+$/);
  await page.goBack();
  await expect(page).toHaveURL(/location\/manager$/);

  await screen(page).getByRole('button', { name: 'Edit' }).first().click();
  await open(page, '/location'); // a typed address leads on
  await expect(screen(page).getByText('Open now').or(screen(page).getByText('Closed now')).first()).toBeVisible();
  await expect(page.getByRole('alertdialog')).toHaveCount(0);

  const rules = page.locator('ion-menu').getByText('House rules');
  await screen(page).locator('ion-menu-button').first().click();
  await rules.click();
  await expect(page).toHaveURL(/rules$/);
  await screen(page).locator('ion-menu-button').first().click();
  await expect
    .poll(() =>
      page
        .locator('ion-menu')
        .first()
        .evaluate((menu: HTMLIonMenuElement) => menu.isOpen()),
    )
    .toBe(true);
  await page.goBack();
  await expect(rules).toBeHidden();
  await expect(page).toHaveURL(/rules$/);
});

test('nobody loses what he is writing without being asked', async ({ visit }) => {
  const page = await visit('/contentManager', 'staff');
  const back = () => screen(page).locator('ion-back-button').click();
  const answer = (button: 'Cancel' | 'Leave') =>
    page.getByRole('alertdialog').filter({ hasText: 'not saved' }).getByRole('button', { name: button }).click();
  const add = screen(page).getByRole('button', { name: 'Add' });
  await add.click();
  await expect(page).toHaveURL(/add$/);
  await back(); // nothing is written yet
  await expect(page).toHaveURL(/contentManager$/);
  await expect(add).toHaveCount(1); // the editor, which has gone by now, had several

  await add.click();
  const heading = screen(page).getByRole('textbox').first();
  await heading.fill('Sleep');
  for (const leave of [back, () => page.goBack()]) {
    await leave();
    await answer('Cancel');
    await expect(page.getByRole('alertdialog')).toHaveCount(0);
    await expect(page).toHaveURL(/add$/);
  }
  await screen(page).getByRole('link', { name: 'Help' }).click(); // the page stays underneath
  await expect(page).toHaveURL(/lessons/);
  await page.goBack();
  await expect(heading).toHaveValue('Sleep');
  await back();
  await answer('Leave');
  await expect(page).toHaveURL(/contentManager$/);

  await open(page, '/pages-manager');
  await expect(screen(page).locator('ion-title')).toHaveText('Custom Pages');
  await screen(page).getByRole('button', { name: 'Add' }).click();
  const editor = page.locator('ion-modal');
  await editor.getByLabel('Title').fill('House rules');
  await editor.getByRole('button', { name: 'Close' }).click();
  await answer('Cancel');
  await expect(page.getByRole('alertdialog')).toHaveCount(0);
  await expect(editor.getByLabel('Title')).toHaveValue('House rules');
  await page.goBack();
  await answer('Leave');
  await expect(editor).toHaveCount(0);
});

test('without a connection the app starts all the same, and says which requests are lost and which page is out of reach', async ({
  visit,
}) => {
  const page = await visit('/hours', 'customer');
  await page.evaluate(async () => {
    const { serviceWorker } = navigator;
    await serviceWorker.register('service-worker.js'); // the app itself waits until nothing else is to be done
    if (!serviceWorker.controller) await new Promise((done) => serviceWorker.addEventListener('controllerchange', done));
  });
  await page.reload(); // the worker keeps what passes it
  await expect(screen(page).getByText('Monday', { exact: true })).toBeVisible();

  await open(page, '/products/mat');
  await expect(screen(page).getByText('Add to order')).toBeVisible();
  await open(page, '/bookings');
  await expect(screen(page).getByText('Upcoming')).toBeVisible();

  await page.context().setOffline(true);
  await page.reload();
  await expect(page.getByText('There is no connection.')).toBeVisible();
  await expect(page.getByRole('heading', { name: 'None' })).toHaveCount(0);
  await open(page, '/products/mat');
  await expect(page.locator('app-loading').last()).toBeVisible();
  await expect(page.getByRole('heading', { name: 'Not Found' })).toHaveCount(0);
  await open(page, '/hours');
  await expect(screen(page).getByRole('heading', { name: 'Hours' })).toBeVisible();
  // An answer of the worker's own would keep the database client waiting for ever.
  expect(await page.evaluate(() => fetch('/v1/projects').then(String, () => 'lost'))).toBe('lost');
  await open(page, '/location');
  await expect(page.getByText("can't be opened without a connection")).toBeVisible();
});

test('the keyboard opens a picture tile, begins at the new page and finds its place again on the way back', async ({ page }) => {
  await open(page, '/collections/equipment');
  await expect(screen(page).getByRole('group', { name: 'Equipment' })).toHaveAttribute('tabindex', '0'); // can be scrolled in every browser
  const tile = screen(page).getByRole('link').nth(1);
  await tile.press('Enter');
  await expect(page).toHaveURL(/equipment\/\w+$/);
  await expect(screen(page).locator('ion-content')).toBeFocused();
  await page.goBack();
  await expect(tile).toBeFocused();
});

test('an icon that changes shows the new one, whichever drawing arrives last', async ({ page }) => {
  await open(page, '/hours');
  const icon = screen(page).locator('ion-icon').first();
  const change = (name: string) => icon.evaluate((it, name) => void Object.assign(it, { name }), name);
  const asked = new Promise<() => Promise<void>>((ask) => page.route('**/skull.svg', (route) => ask(() => route.continue())));
  const [, rocket] = /\bd="([^"]+)"/.exec(await (await page.request.get('/svg/rocket.svg')).text())!;
  await change('skull');
  const arrive = await asked;
  await change('rocket');
  const drawn = icon.locator('path').first();
  await expect(drawn).toHaveAttribute('d', rocket);
  await Promise.all([page.waitForResponse('**/skull.svg').then((skull) => skull.finished()), arrive()]);
  await page.waitForTimeout(100); // nothing tells that it was refused
  expect(await drawn.getAttribute('d')).toBe(rocket);
});

test('neither the camera of a phone nor the bar at its lower edge lies over words', async ({ visit }) => {
  const page = await visit('/collections');
  const phone = await page.context().newCDPSession(page);
  await page.setViewportSize({ width: 844, height: 390 });
  await phone.send('Emulation.setSafeAreaInsetsOverride', { insets: { left: 47, right: 47 } });
  const [first, last] = [screen(page).locator('ion-card').first(), screen(page).locator('ion-card').nth(1)];
  await expect.poll(async () => (await first.boundingBox())!.x).toBeGreaterThanOrEqual(47);
  const { x, width } = (await last.boundingBox())!;
  expect(x + width).toBeLessThanOrEqual(844 - 47);

  await page.setViewportSize({ width: 390, height: 844 });
  await phone.send('Emulation.setSafeAreaInsetsOverride', { insets: { bottom: 34 } });
  await screen(page).locator('ion-menu-button').first().click();
  const entry = page.locator('ion-menu ion-footer ion-item').first();
  await expect.poll(async () => (await entry.boundingBox())!.y + (await entry.boundingBox())!.height).toBeLessThanOrEqual(844 - 34);
});

test('a message that waits to be closed leaves the buttons of a question free on a phone that lies on its side', async ({ visit }) => {
  const page = await visit('/bookables/run', 'customer');
  await screen(page).getByRole('checkbox').first().click();
  await screen(page).getByRole('button', { name: 'Proceed' }).click();
  await screen(page).getByRole('button', { name: 'Send', exact: true }).click();
  await expect(page.locator('ion-toast')).toContainText('booking confirmed');
  await page.setViewportSize({ width: 667, height: 375 });
  const phone = await page.context().newCDPSession(page);
  await phone.send('Emulation.setSafeAreaInsetsOverride', { insets: { bottom: 21 } });
  await open(page, '/group/students');
  await screen(page).getByRole('button', { name: 'Ask to join' }).click();
  await expect(page.locator('ion-toast').getByText('booking confirmed')).toBeInViewport({ ratio: 1 });
  await page.getByRole('alertdialog').getByRole('button', { name: 'Cancel' }).click();
  await expect(page.getByRole('alertdialog')).toHaveCount(0);
});

test('a message that stood over a running session leaves the buttons of the next pages free', async ({ visit }) => {
  const page = await visit('/sequences/kettlebell', 'customer');
  await page.setViewportSize({ width: 390, height: 844 });
  await screen(page).getByRole('button', { name: 'Play', exact: true }).first().click();
  await expect(page.locator('ion-toast')).toContainText('Take your time');
  await open(page, '/bookables/reformer');
  await screen(page).getByRole('checkbox').nth(3).click();
  await screen(page).getByRole('button', { name: 'Proceed' }).click();
  await expect(page).toHaveURL(/newbooking$/);

  await open(page, '/profile');
  const logout = screen(page).getByText('Logout');
  await logout.hover();
  await screen(page)
    .locator('ion-content')
    .evaluate((content: HTMLIonContentElement) => content.scrollToBottom());
  const { y } = (await logout.boundingBox())!;
  await logout.click();
  await page.getByRole('alertdialog').getByRole('button', { name: 'Cancel' }).click();
  await expect(page.getByRole('alertdialog')).toHaveCount(0);
  expect((await logout.boundingBox())!.y).toBe(y); // the page stays where it was
});
