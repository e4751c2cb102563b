import type { Locator, Page } from '@playwright/test';
import { readFileSync } from 'node:fs';

import { ORDERS } from '../src/records/order';
import { expect, open, screen, test } from './app';
import { connectDirector } from './director';

/** A row that is still closing takes neither swipe nor tap. */
const closed = (row: Locator) => expect(row).not.toHaveClass(/item-sliding-/);

/** Uncovers a row's options as a finger or a mouse does, and presses one. */
async function swipe(row: Locator, to: 'left' | 'right', option: string): Promise<void> {
  await closed(row);
  const box = (await row.boundingBox())!;
  const [from, y] = [box.x + box.width / 2, box.y + box.height / 2];
  const { mouse } = row.page();
  await mouse.move(from, y);
  await mouse.down();
  await mouse.move(from + (to === 'left' ? -160 : 160), y, { steps: 10 });
  await mouse.up();
  await row.getByRole('img', { name: option }).click();
}

/**
 * Presses until it is done: right after a step, here or at another desk, the desk leaves a press out. What is only slow to show is not pressed
 * again, as its option is gone.
 */
const until = (row: Locator, option: string, done: () => Promise<void>) =>
  expect(async () => {
    if (await row.getByTitle(option).count()) await swipe(row, 'left', option);
    await done();
  }).toPass();

/** Of six weeks around this month. */
async function chooseMonth(report: Page): Promise<void> {
  await screen(report).getByRole('button', { name: 'Clear' }).click(); // it opens with the last week
  await screen(report).getByText('Select Start').click();
  await report.getByRole('button', { name: 'Show the month' }).click();
  const days = report.locator('.month ion-button');
  await days.first().click();
  await days.last().click();
  await report.getByRole('button', { name: 'Create Report' }).click();
}

test('two people work the same desk: paid, packed, archived, and reported', async ({ visit }) => {
  const [desk, second] = [await visit('/purchases/manager', 'staff'), await visit('/purchases/manager', 'staff')];
  const row = (page: typeof desk) => screen(page).locator('ion-item-sliding', { hasText: /Protein Shake.*unpaid/ }); // other tests order too
  await expect(row(second)).toBeVisible();
  const due = Number(/unpaid : \$([\d.]+) due/.exec((await row(desk).textContent()) ?? '')?.[1]);

  await swipe(row(desk), 'right', 'Take payment');
  await desk.getByRole('radio', { name: 'cash' }).click();
  await desk.getByRole('alertdialog').getByRole('button', { name: 'Ok' }).click();
  const [here, paid] = [desk, second].map((page) => screen(page).locator('ion-item-sliding', { hasText: `paid : $${due} - cash` }));
  for (const shown of [here, paid]) await expect(shown).toBeVisible();

  const status = paid.locator('ion-chip').first();
  await paid.hover();
  await paid.getByTitle('Advance').dblclick(); // one step
  await expect(status).toHaveText('packed');
  await until(paid, 'Advance', () => expect(status).toHaveText('ready', { timeout: 5000 }));
  await until(paid, 'Archive', () => expect(here).toHaveCount(0, { timeout: 5000 }));

  const report = await visit('/purchases/report', 'manager');
  await report.setViewportSize({ width: 1280, height: 800 });
  await chooseMonth(report);
  await expect(screen(report).getByText('Cash (')).toBeVisible();
  await screen(report).getByRole('button', { name: 'Csv' }).click();
  const download = report.waitForEvent('download');
  await report.locator('ion-modal').getByRole('button', { name: 'Download' }).click();
  const [header, ...lines] = readFileSync(await (await download).path(), 'utf8').split('\r\n');
  expect(header).toMatch(/^id,price,paid,payment_method/);
  expect(lines.filter((line) => line.startsWith(`demo-0,${due},true,cash,`))).toHaveLength(1); // by the id it had as an order
});

test('two receptionists see a request at once: confirmed, charged to the saved card, half given back', async ({ page, backend, visit }) => {
  const desks = [await visit('/bookings/manager', 'staff'), await visit('/bookings/manager', 'staff')];
  const [one, other] = desks.map((desk) => screen(desk).locator('ion-item-sliding', { hasText: 'Ava Asks' }));
  for (const desk of desks) await expect(screen(desk).locator('ion-item-sliding').first()).toBeVisible();
  await connectDirector(page, backend.address);
  await page.evaluate(async () => {
    const { firestore } = appSdk.ownProject();
    const bookings = appSdk.collection(firestore, 'bookings');
    const [massage] = (await appSdk.getDocs(appSdk.query(bookings, appSdk.where('bookableId', '==', 'massage')))).docs;
    const who = { id: 'asked', uid: 'demo-ava', firstName: 'ava', lastName: 'asks' };
    const open = { status: 'request', paid: false, paymentMethod: null, paymentAmount: 0, refundedAmount: 0, startTime: new Date(0) };
    for (const path of ['bookings/asked', 'users/demo-ava/bookings/asked'])
      await appSdk.setDoc(appSdk.doc(firestore, path), { ...massage.data(), ...who, ...open });
  });

  await swipe(one, 'left', 'Confirm');
  await expect(other).toContainText('confirmed');
  await swipe(other, 'right', 'Take payment');
  await desks[1].getByRole('radio', { name: 'stripe' }).click();
  await desks[1].getByRole('alertdialog').getByRole('button', { name: 'Ok' }).click();
  await desks[1].getByRole('button', { name: /Pay with Visa/i }).click();
  await expect(one).toContainText(/paid \$[\d.]+ : stripe/);
  const paid = Number(/paid \$([\d.]+)/.exec((await one.textContent()) ?? '')?.[1]);

  await swipe(one, 'right', 'Refund');
  await desks[0].getByPlaceholder('14.75').fill(String(paid / 2));
  await desks[0].getByRole('button', { name: 'Refund Inputted Value' }).click();
  await expect(other.getByRole('img', { name: 'Refund' })).toHaveCount(0);
  const stored = () =>
    page.evaluate(async () => {
      const { firestore } = appSdk.ownProject();
      const copies = ['bookings/asked', 'users/demo-ava/bookings/asked'].map((path) => appSdk.getDoc(appSdk.doc(firestore, path)));
      return (await Promise.all(copies)).map((copy) => [copy.get('refundedAmount'), copy.get('status')]);
    });
  await expect.poll(stored).toEqual([1, 2].map(() => [Math.ceil(paid * 50) / 100, 'confirmed'])); // each copy in its own time
  await swipe(one, 'left', 'Archive');
  await expect(other).toHaveCount(0);
});

test('what has left the desk while nobody looked does not come back for a moment', async ({ page, backend, visit }) => {
  await connectDirector(page, backend.address);
  const write = (leaving: boolean) =>
    page.evaluate(async (leaving) => {
      const { firestore } = appSdk.ownProject();
      const bookings = appSdk.collection(firestore, 'bookings');
      const [massage] = (await appSdk.getDocs(appSdk.query(bookings, appSdk.where('bookableId', '==', 'massage')))).docs;
      const batch = appSdk.writeBatch(firestore);
      for (let id = 0; id < 100; id++) {
        const left = { ...massage.data(), uid: null, firstName: 'left', lastName: 'over', startTime: new Date(id) };
        if (leaving) batch.delete(appSdk.doc(bookings, `left-${id}`));
        else batch.set(appSdk.doc(bookings, `left-${id}`), left);
      }
      await batch.commit();
    }, leaving);
  await write(false);
  const desk = await visit('/bookings/manager', 'staff');
  const rows = screen(desk).locator('ion-item-sliding');
  await expect(rows.first()).toContainText('Left Over');
  await open(desk, '/pos');
  await expect(rows).toHaveCount(0);
  await write(true);
  await desk.evaluate(() => {
    const seen = new Set<string>();
    const look = () => document.querySelectorAll('ion-item-sliding h2').forEach((name) => seen.add(name.textContent.trim()));
    new MutationObserver(look).observe(document, { subtree: true, childList: true });
    Object.assign(window, { seen });
  });
  await open(desk, '/bookings/manager');
  await expect(rows.first()).toBeVisible();
  await expect(rows.first()).not.toContainText('Left Over');
  expect(await desk.evaluate(() => [...(window as unknown as { seen: Set<string> }).seen])).not.toContain('Left Over');
});

test('a form is on the desk as soon as it is sent; two people work it off, and it is reported', async ({ visit }) => {
  const [one, other] = [await visit('/form-review', 'staff'), await visit('/form-review', 'staff')];
  const rows = (desk: Page) => screen(desk).locator('ion-item-sliding');
  await expect(rows(one).first()).toBeVisible();
  const count = await rows(one).count();
  const customer = await visit('/forms/broken', 'customer');
  await screen(customer).locator('ion-select').click();
  await customer.getByRole('radio', { name: 'Richmond' }).click();
  await screen(customer).getByRole('textbox', { name: 'What is it?' }).fill('The kettle');
  await screen(customer).getByRole('button', { name: 'Submit' }).click();
  for (const desk of [one, other]) await expect(rows(desk)).toHaveCount(count + 1);

  const sent = rows(other).first();
  await swipe(rows(one).first(), 'left', 'Advance');
  await expect(sent).toContainText('In Review - Mia Torres');
  await until(sent, 'Advance', () => expect(rows(one).first()).toContainText('Answered - Mia Torres', { timeout: 1000 }));
  await closed(rows(one).first());
  await rows(one).first().click();
  await expect(screen(one).getByText('The kettle')).toBeVisible();
  await swipe(sent, 'left', 'Archive');
  await expect(rows(other)).toHaveCount(count);

  const report = await visit('/reports/forms', 'manager');
  await chooseMonth(report);
  await expect(screen(report).getByText('Submissions: 1')).toBeVisible();
  await expect(screen(report).getByText('Something is broken - answered')).toBeVisible();
});

test('nonsense in one order leaves the others on the desk', async ({ page, backend, visit }) => {
  await connectDirector(page, backend.address);
  const forge = async (path: string) => {
    const orders = appSdk.collection(appSdk.ownProject().firestore, path);
    const [order] = (await appSdk.getDocs(orders)).docs;
    const nonsense = { word: 'nonsense' };
    const forged = { firstName: nonsense, lastName: 7, photo: nonsense, price: nonsense, status: nonsense, time: new Date() };
    await appSdk.setDoc(appSdk.doc(orders, 'forged'), { ...order.data(), ...forged });
  };
  await page.evaluate(forge, ORDERS);
  const desk = await visit('/purchases/manager', 'staff');
  await expect(screen(desk).locator('ion-item-sliding').first()).toContainText('[object Object]');
  await expect(
    screen(desk)
      .locator('ion-item-sliding', { hasText: /paid : \$\d/ })
      .first(),
  ).toBeVisible();
  await page.evaluate((path) => appSdk.deleteDoc(appSdk.doc(appSdk.ownProject().firestore, path)), `${ORDERS}/forged`);
});

test('a press just as an order comes in does not reach the order that has moved there', async ({ page, backend, visit }) => {
  await connectDirector(page, backend.address);
  const desk = await visit('/purchases/manager', 'staff');
  await expect(screen(desk).getByTitle('Advance').first()).toBeVisible();
  const press = await screen(desk)
    .locator('.desk')
    .evaluateHandle((list) => {
      const rows = list.getElementsByTagName('ion-item-sliding');
      const { x, y } = list.querySelector('[title=Advance]')!.getBoundingClientRect();
      const [first] = rows;
      const reaches = () => !!document.elementFromPoint(x + 9, y + 9)?.closest('ion-item-sliding');
      const reached = new Promise<boolean>((done) => {
        new MutationObserver(() => rows[0] !== first && done(reaches())).observe(list, { childList: true, subtree: true });
      });
      return { reached }; // to be waited for later
    });
  await page.evaluate(async (path) => {
    const orders = appSdk.collection(appSdk.ownProject().firestore, path);
    const [order] = (await appSdk.getDocs(orders)).docs;
    await appSdk.setDoc(appSdk.doc(orders, 'late'), { ...order.data(), time: new Date() });
  }, ORDERS);
  expect(await press.evaluate(({ reached }) => reached)).toBe(false);
  await screen(desk).getByTitle('Advance').first().click();
  await page.evaluate((path) => appSdk.deleteDoc(appSdk.doc(appSdk.ownProject().firestore, path)), `${ORDERS}/late`);
});
