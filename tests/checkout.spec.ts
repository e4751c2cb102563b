import type { Page } from '@playwright/test';

import { expect, open, screen, test } from './app';

/** From the payment sheet to the wallet and back, with a new card. */
async function addCard(page: Page, number: string) {
  const sheet = page.locator('ion-modal');
  await screen(page).getByRole('button', { name: 'Pay Now' }).click();
  await sheet.getByText(/(Add|Manage) Cards/).click();
  const add = sheet.getByRole('button', { name: 'Add a card' });
  const typed = sheet.getByLabel('Card number');
  await expect(typed.or(add).first()).toBeVisible();
  if (!(await typed.isVisible())) await add.click();
  await typed.fill(number);
  await sheet.getByLabel('Expiry date').fill('12/39');
  await sheet.getByLabel('Security code').fill('123');
  await sheet.getByRole('button', { name: 'Add', exact: true }).click();
  await expect(sheet).toHaveCount(0);
}

/** The menu that shows the cart covers a phone's page. */
async function addToCart(page: Page) {
  await screen(page).getByRole('button', { name: /^Add/ }).click();
  await expect(page.getByText('Utilities')).toBeVisible();
  await page.keyboard.press('Escape');
}

async function deliver(page: Page) {
  await screen(page).getByText('Make delivery selections to proceed.').click();
  const choice = page.locator('ion-modal');
  await choice.getByText('Standard post').click();
  await choice.getByText('14 Albion Street').click();
  await choice.getByRole('button', { name: 'Proceed' }).click();
}

test('a cart filled on the phone is paid on the laptop, to the cent', async ({ visit }) => {
  const phone = await visit('/products/mat', 'customer');
  const laptop = await visit('/checkout', 'customer');
  const total = screen(laptop).locator('ion-item', { hasText: 'Total' });
  await expect(screen(laptop).getByText('Your cart is empty.')).toBeVisible();
  await screen(phone).getByRole('button', { name: 'One more' }).click();
  await addToCart(phone);
  await expect(total).toContainText('$118');

  await screen(laptop).getByText('Press to add order discount code.').click();
  await laptop.getByPlaceholder('code').fill('SUMMER15');
  await laptop.getByRole('button', { name: 'Claim' }).click();
  await expect(total).toContainText('$100.3');
  await deliver(laptop);
  await expect(total).toContainText('Including $10.98 GST$100.3');

  await addCard(laptop, '4000000000000341');
  await screen(laptop).getByRole('button', { name: 'Pay Now' }).click();
  await laptop.getByRole('button', { name: 'Pay with Visa 0341' }).click();
  await expect(laptop.getByText('Your card was declined.')).toBeVisible();
  await laptop.getByRole('button', { name: 'OK' }).click();
  await open(phone, '/purchases');
  const latest = screen(phone).getByText('Order: Received').first();
  await latest.click();
  await expect(screen(phone).getByText('Price : $100.3')).toBeVisible();
  await expect(screen(phone).getByText('Paid')).toHaveCount(0);

  await open(phone, '/products/bottle');
  await addToCart(phone);
  await open(laptop, '/checkout');
  await deliver(laptop);
  await expect(total).toContainText('$37.5');
  await addCard(laptop, '4242424242424242');
  await screen(laptop).getByRole('button', { name: 'Pay Now' }).click();
  await laptop.getByRole('button', { name: '10%' }).click();
  await laptop.getByRole('button', { name: 'Pay with Visa 4242' }).click();
  // The card is charged after the order has been written, and the detail shows it as it was when it was opened.
  await expect(async () => {
    await open(phone, '/purchases');
    await latest.click();
    await expect(screen(phone).getByText('Price : $41.25')).toBeVisible({ timeout: 500 });
  }).toPass();
  await expect(screen(phone).getByText('Tip: $3.75')).toBeVisible();
  await expect(screen(phone).getByText('Paid', { exact: true })).toBeVisible();
});
