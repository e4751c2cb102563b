import type { Page } from '@playwright/test';

import { expect, open, screen, test, typeCard } from './app';

/** From the payment sheet to the wallet and back, with a new card. */
async function addCard(page: Page, number: string) {
  const sheet = page.locator('ion-modal');
  await screen(page).getByRole('button', { name: 'Pay Now' }).click();
  await sheet.getByText(/(Add|Manage) Cards/).click();
  await expect(page.getByRole('dialog')).toHaveAccessibleName('Add Card'); // the sheet below is hidden from screen readers
  await typeCard(sheet, number);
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
  const desk = await visit('/purchases/manager', 'staff');
  const total = screen(laptop).locator('ion-item', { hasText: 'Total' });
  await expect(screen(laptop).getByText('Your cart is empty.')).toBeVisible();
  await screen(phone).getByRole('button', { name: 'One more' }).click();
  await addToCart(phone);
  await expect(total).toContainText('$118');

  await screen(laptop).getByText('Press to add order discount code.').click();
  await expect(laptop.getByPlaceholder('code')).toBeFocused();
  await laptop.keyboard.type('SUMMER15');
  await laptop.keyboard.press('Enter');
  await expect(total).toContainText('$100.3');
  await deliver(laptop);
  await expect(total).toContainText('Including $10.98 GST$100.3');

  await addCard(laptop, '4000000000000341');
  await laptop.getByRole('button', { name: 'Pay with Visa 0341' }).first().click();
  await expect(laptop.getByText('Your card was declined.')).toBeVisible();
  await laptop.getByRole('button', { name: 'OK', exact: true }).click();
  await expect(screen(desk).getByText('unpaid : $100.3 due')).toBeVisible();
  await open(phone, '/purchases');
  const sent = screen(phone).getByText('Order: Received');
  await expect(sent).toHaveCount(2);
  await sent.first().click();
  await expect(screen(phone).getByText('Price : $100.3')).toBeVisible();
  await expect(screen(phone).getByText('Paid')).toHaveCount(0);

  await open(phone, '/products/bottle');
  await addToCart(phone);
  await open(laptop, '/checkout');
  await deliver(laptop);
  await expect(total).toContainText('$37.5');
  await addCard(laptop, '4242424242424242');
  await laptop.getByRole('button', { name: '10%' }).click();
  await laptop.getByRole('button', { name: 'Pay with Visa 4242' }).first().click();
  await expect(screen(desk).getByText('paid : $41.25 - stripe')).toBeVisible();
  await open(phone, '/purchases');
  await expect(sent).toHaveCount(3);
  await sent.first().click();
  for (const fact of ['Price : $41.25', 'Tip: $3.75', 'Shipping: $9.50', 'Payment Type: Stripe'])
    await expect(screen(phone).getByText(fact)).toBeVisible();
  await screen(phone).getByText('Invoice').click();
  const invoice = phone.locator('ion-modal ion-item');
  await expect(invoice.filter({ hasText: 'GST inc.' })).toContainText('$3.75');
  await expect(invoice.filter({ hasText: 'Total (Paid: stripe)' })).toContainText('$41.25');
});

test('a cart that is open in two windows is ordered once', async ({ visit }) => {
  const slow = await visit('/products/bottle', 'customer');
  await addToCart(slow);
  await open(slow, '/checkout');
  await deliver(slow);
  const quick = await visit('/checkout', 'customer');
  await deliver(quick);
  let release = () => {};
  const held = new Promise<void>((resolve) => (release = resolve));
  await slow.route('**/product/inventory', async (route) => {
    await held;
    await route.continue();
  });
  await screen(slow).getByRole('button', { name: 'Send' }).click();
  await screen(quick).getByRole('button', { name: 'Send' }).click();
  await expect(screen(quick).getByRole('heading', { name: 'Thankyou' })).toBeVisible();
  release();
  await expect(slow.getByText('Your cart has changed.')).toBeVisible();
  await expect(screen(slow).getByText('Your cart is empty.')).toBeVisible();
});
