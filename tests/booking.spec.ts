import type { Page, Route } from '@playwright/test';

import { BOOKINGS } from '../src/records/booking';
import { expect, open, screen, test, typeCard } from './app';
import { connectDirector } from './director';

/** Three with places left, for $74: which ones come first depends on the day. */
async function chooseClasses(page: Page) {
  await open(page, '/bookables/reformer');
  await screen(page).getByText('Show More').click();
  const free = (name: string) => screen(page).getByRole('checkbox', { name: new RegExp(`${name}\\. [1-9]`) });
  for (const choice of [free('beginners').first(), free('levels').first(), free('levels').nth(1)]) await choice.click();
  await screen(page).getByRole('button', { name: 'Proceed' }).click();
}

test('whoever has booked a class books the next ones while the message about the first is still open', async ({ visit }) => {
  const page = await visit('/bookables/run', 'customer');
  const send = () => screen(page).getByRole('button', { name: 'Send', exact: true }).click();
  await screen(page).getByRole('checkbox').first().click();
  await screen(page).getByRole('button', { name: 'Proceed' }).click();
  await send();
  await expect(page.locator('ion-toast')).toContainText('booking confirmed');

  await chooseClasses(page);
  await expect(screen(page).getByText('Total $74')).toBeVisible();
  await send();
  await expect(screen(page).getByRole('heading', { name: 'Thankyou' })).toBeVisible();
  await expect(async () => {
    await page.goBack(); // past the form, which is empty by now, to the first thanks
    await expect(page).toHaveURL(/thanks/, { timeout: 1000 });
  }).toPass({ timeout: 15_000 });
});

test('a chosen time is paid by card, once, and gives the money back when it is cancelled', async ({ visit }) => {
  const page = await visit('/bookables/training', 'customer');
  const sheet = page.locator('ion-modal');
  await screen(page).getByText('Half an hour on technique').click();
  await screen(page).locator('.times ion-button', { hasText: /m$/ }).last().click(); // the last one leaves days to cancel it

  await page.setViewportSize({ width: 414, height: 640 }); // here the buttons rise when the typing ends
  await screen(page).getByLabel('Notes').fill('My left knee.');
  await screen(page).getByRole('button', { name: 'Pay', exact: true }).click({ delay: 80 });
  await sheet.getByText(/Add Card|Manage Cards/).click(); // other tests may have saved some
  await typeCard(sheet, '4000000000000341');
  await sheet.getByRole('button', { name: 'Pay with Visa 0341' }).first().click();
  await expect(page.getByText('Your card was declined.')).toBeVisible();
  await page.getByRole('button', { name: 'OK', exact: true }).click();
  await sheet.getByText('Manage Cards').click();
  await typeCard(sheet, '4242424242424242');
  const backMeanwhile = async (charge: Route) => {
    await expect(page.locator('ion-loading')).toBeVisible();
    await page.goBack();
    await charge.continue();
  };
  await page.route('**/charges/', backMeanwhile, { times: 1 });
  await sheet.getByRole('button', { name: 'Pay with Visa 4242' }).first().dblclick();
  await expect(screen(page).getByRole('heading', { name: 'Thankyou' })).toBeVisible();

  await open(page, '/bookings');
  const sessions = screen(page).locator('app-record-card', { hasText: 'Personal Training With Liam - Confirmed' });
  await expect(sessions).toHaveCount(3); // with one before and one that is over
  await sessions.nth(1).click();
  await screen(page).getByText('Cancel?').click();
  await page.getByRole('button', { name: 'Yes' }).click();
  await expect(page.getByText('You have cancelled the selected booking.')).toBeVisible();
  await expect(screen(page).getByText('Refunded: $48')).toBeVisible();
});

test('classes are paid once, and to the cent, though the app is closed before it hears of it', async ({
  page: records,
  backend,
  visit,
}) => {
  const page = await visit('/bookables', 'customer');
  const sheet = page.locator('ion-modal');
  const choose = async () => {
    await chooseClasses(page);
    await screen(page).getByRole('button', { name: 'Pay', exact: true }).click();
  };
  await choose();
  await sheet.getByText(/Add Card|Manage Cards/).click();
  await typeCard(sheet, '4242424242424242');
  const reloaded = new Promise<void>((done) => {
    void page.route(
      '**/charges/',
      (route) =>
        route
          .fetch()
          .then(() => page.reload())
          .then(() => done()),
      { times: 1 },
    );
  });
  await sheet.getByRole('button', { name: 'Pay with Visa 4242' }).first().click();
  await reloaded;
  const shares = () =>
    records.evaluate(async (path) => {
      const bookings = appSdk.collection(appSdk.ownProject().firestore, path);
      const { docs } = await appSdk.getDocs(appSdk.query(bookings, appSdk.where('bookableId', '==', 'reformer')));
      const paid = docs.filter((booking) => booking.get('paymentMethod') === 'stripe');
      return paid.map((booking) => booking.get('paymentAmount') as number).sort();
    }, BOOKINGS);
  await connectDirector(records, backend.address);
  expect(await shares()).toEqual([22, 26, 26]);

  await choose();
  await sheet.getByRole('button', { name: 'Pay with Visa 4242' }).first().click();
  await expect(page.getByText('Your earlier payment has arrived.')).toBeVisible();
  expect(await shares()).toHaveLength(3);
});
