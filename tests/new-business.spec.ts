import { expect, type Page, test } from '@playwright/test';
import { rmSync } from 'node:fs';

import { screen, typeCard } from './app';
import { SEEDED, startBackend } from './backend';

/** A business without any content, and its owner's first sign-in. */
async function openBusiness(page: Page, data: string) {
  rmSync(data, { recursive: true, force: true });
  const { address, lines, stop } = await startBackend(data, 0, { DEMO: 'no', DIRECTOR: 'you@example.com' });
  const told = () => /you@example\.com +password (\S+)/.exec(lines.join('\n'))?.[1];
  await expect.poll(told).toBeTruthy();
  await page.goto(address);
  await page.getByRole('textbox', { name: 'Email' }).fill('you@example.com');
  await page.getByRole('textbox', { name: 'Password' }).fill(told()!);
  await page.getByRole('button', { name: 'Login' }).click();
  await expect(page).toHaveURL(/#\/wizard$/);
  const close = async () => {
    await stop();
    rmSync(data, { recursive: true, force: true });
  };
  return { address, close };
}

async function signUp(page: Page): Promise<void> {
  const typed = {
    Email: 'first@example.com',
    'First Name': 'Ada',
    'Last Name': 'Novak',
    Password: 'secret1',
    'Confirm Password': 'secret1',
  };
  for (const [name, text] of Object.entries(typed)) await page.getByRole('textbox', { name, exact: true }).fill(text);
  await page.getByRole('button', { name: 'Signup' }).last().click();
  await expect(page).not.toHaveURL(/#\/sign/);
}

test('the first customer of a business without any content signs up, sees his profile and signs out', async ({ page }) => {
  const data = `${SEEDED}-new`;
  rmSync(data, { recursive: true, force: true });
  const { address, stop } = await startBackend(data, 0, { DEMO: 'no' });
  await page.goto(`${address}/#/signup`);
  await signUp(page);
  await expect(page).toHaveURL(/#\/products$/);

  await page.locator('.navbar').getByRole('button', { name: 'Features' }).click();
  await page.locator('ion-menu').getByText('Our place').click();
  await expect(page).toHaveURL(/#\/location$/);
  await expect(page.locator('ion-menu.show-menu')).toHaveCount(0);
  await page.goto(`${address}/#/profile`);
  await screen(page).getByText('Logout').click();
  await page.getByRole('alertdialog').getByRole('button', { name: 'Logout' }).click();
  await expect(page).toHaveURL(/#\/signin$/);
  await stop();
  rmSync(data, { recursive: true, force: true });
});

test('the owner of a new business follows the wizard; then his first customer buys something and books a class', async ({
  page,
  browser,
}) => {
  const { address, close } = await openBusiness(page, `${SEEDED}-owner`);
  const slide = page.locator('app-wizard-step').and(page.locator('swiper-slide:not([inert]) > * > *'));
  const step = async (title: string, ...buttons: string[]) => {
    await expect(slide.getByRole('heading', { name: title })).toBeVisible();
    for (const name of buttons) await slide.getByRole('button', { name, exact: true }).click();
  };
  await step('Welcome', 'Get Started');
  await step('Setup Theme', 'Solid');
  await slide.getByRole('button', { name: 'Select', exact: true }).nth(1).click();
  await step('Setup Theme', 'Save');
  await step('Select Navbar Logo', 'Use', 'Save');
  await step('Location', 'Save');
  await step('Opening Hours', 'Always Open');
  await step('Payment', 'Skip');
  await step('Install Package', 'Fitness', 'Yoga Studio');

  const modal = page.locator('ion-modal swiper-slide:not([inert])');
  const configure = async (asset: string, answer: () => Promise<unknown>) => {
    await slide.getByText(asset, { exact: true }).click();
    await modal.getByRole('button', { name: 'Setup' }).click();
    await answer();
    await modal.getByRole('button', { name: 'Next' }).click();
    await modal.getByRole('button', { name: 'Complete' }).click();
    await expect(modal).toHaveCount(0);
  };
  await configure('Yoga flow', async () => {
    await modal.getByRole('button', { name: 'Add Class Recurrance' }).click();
    const helper = page.locator('ion-popover');
    await helper.getByRole('textbox', { name: 'Name' }).fill('Morning flow');
    await helper.getByRole('button', { name: 'Next' }).click();
    for (const name of ['9am', '30', 'Next']) await helper.getByRole('button', { name, exact: true }).click();
    for (const name of ['Monday', 'Thursday']) await helper.getByRole('checkbox', { name }).click();
    for (const name of ['Next', 'Add']) await helper.getByRole('button', { name, exact: true }).click();
  });
  await configure('Studio pass', async () => {
    await modal.getByRole('textbox', { name: 'Price' }).fill('25');
    await modal.getByRole('button', { name: 'Apply' }).click();
  });
  await configure('yoga mat', () => modal.getByRole('textbox', { name: 'Price' }).fill('59.5'));
  await step('Install Package', 'Install Package');
  await step('Staff Notifications', 'Enable Notifications');
  await step('Reset Password', 'Send Reset Email');
  await step('AppLink', 'Create Link');
  await page.getByRole('button', { name: /^(Ok|Continue Wizard)$/ }).click();
  await step('Build Android & iOS', 'Build Now');
  await step('Finish', 'Finish');
  await page.getByRole('alertdialog', { name: 'Welcome to App Controls' }).getByRole('button', { name: 'OK' }).click();
  await page.goto(address);
  await expect(page).toHaveURL(/#\/products$/); // the wizard has had its day

  const customer = await browser.newPage();
  await customer.goto(`${address}/#/signup`);
  await signUp(customer);
  await expect(screen(customer).locator('.navbar').first()).toHaveCSS('--navbarbackground', '#2e7d32');
  await customer.goto(`${address}/#/products/yoga-mat`);
  await screen(customer).getByRole('button', { name: /^Add/ }).click();
  await expect(customer.getByText('Utilities')).toBeVisible();
  await customer.keyboard.press('Escape');
  await customer.goto(`${address}/#/checkout`);
  await screen(customer).getByRole('button', { name: 'Pay Now' }).click();
  const sheet = customer.locator('ion-modal');
  await sheet.getByText('Add Cards').click();
  await typeCard(sheet, '4242424242424242');
  await customer.getByRole('button', { name: 'Pay with Visa 4242' }).first().click();
  await expect(screen(customer).getByRole('heading', { name: 'Thankyou' })).toBeVisible();

  await customer.goto(`${address}/#/groups/yoga-classes`);
  await screen(customer).getByText('Yoga flow').click();
  await screen(customer).getByText('Morning flow').first().click();
  await screen(customer).getByRole('button', { name: 'Proceed' }).click();
  await screen(customer).getByRole('button', { name: 'Send' }).click();
  await expect(screen(customer).getByRole('heading', { name: 'Thankyou' })).toBeVisible();
  await screen(customer).getByRole('button', { name: 'Utilities' }).click();
  await expect(customer.getByText('My subscriptions')).toBeVisible();
  await customer.getByText('My bookings').click();
  await expect(screen(customer).getByText('Yoga flow')).toBeVisible();
  await page.goto(`${address}/#/purchases/manager`);
  await expect(screen(page).getByText('Ada Novak')).toBeVisible();
  await page.goto(`${address}/#/bookings/manager`);
  await expect(screen(page).getByText('Ada Novak')).toBeVisible();
  await close();
});

test('the first half hour, as its lesson says: a place, a product and a class; then a passer-by finds and buys both', async ({
  page,
  browser,
}) => {
  const { address, close } = await openBusiness(page, `${SEEDED}-lesson`);
  const now = () => screen(page).first();
  const controls = async (...tiles: string[]) => {
    await page.goto(`${address}/#/controls`);
    for (const tile of tiles) await now().getByText(tile, { exact: true }).click();
  };
  const press = (name: string) => now().getByRole('button', { name, exact: true }).first().click();
  const confirm = (name: string) => page.getByRole('alertdialog').getByRole('button', { name }).click();

  await controls('LOCATIONS', 'STORE LOCATIONS');
  await press('Edit');
  await confirm('Edit');
  await now().getByRole('textbox', { name: 'Name' }).fill('Corner studio');
  await press('Save');
  await confirm('Edit');
  await expect(now().getByText('Corner studio')).toBeVisible();

  await controls('STORE', 'PRODUCTS');
  await press('Add');
  await now().getByRole('textbox', { name: 'Title' }).fill('Yoga mat');
  await now().getByRole('textbox', { name: 'Price' }).fill('30');
  await press('Add');
  await confirm('Add');
  await expect(now().getByText('Yoga Mat')).toBeVisible();

  await controls('BOOKINGS', 'BOOKABLES');
  await press('Add');
  await now().getByRole('textbox', { name: 'Name' }).fill('Yoga');
  await now().locator('ion-select', { hasText: 'Type' }).click();
  await page.getByRole('alertdialog').getByText('class').click();
  await confirm('Select');
  await press('Add rule');
  const modal = page.locator('ion-modal');
  await modal.getByRole('textbox', { name: 'Name' }).fill('Morning flow');
  await modal.getByRole('checkbox', { name: 'Monday' }).click();
  await modal.getByRole('button', { name: 'Add' }).click();
  await press('Add');
  await confirm('Add');
  for (const answer of ['All "Bookables"', 'Features Menu', 'No']) await modal.getByText(answer, { exact: true }).click();
  await modal.getByRole('button', { name: 'Add', exact: true }).click();
  await expect(modal).toHaveCount(0);

  const customer = await browser.newPage();
  const shown = () => screen(customer).first();
  await customer.goto(address);
  await shown().getByText('Look around').click();
  await customer.locator('ion-menu').getByText('Shop').click();
  await shown().getByText('Yoga Mat').click();
  await shown().getByRole('button', { name: /^Add/ }).click();
  await customer.locator('ion-menu').getByText('Checkout').click();
  await shown().getByText('Signup').click();
  await signUp(customer);
  await shown().getByRole('button', { name: 'Pay Now' }).click();
  await customer.locator('ion-modal').getByText('Add Cards').click();
  await typeCard(customer.locator('ion-modal'), '4242424242424242');
  await customer.getByRole('button', { name: 'Pay with Visa 4242' }).click();
  await expect(shown().getByRole('heading', { name: 'Thankyou' })).toBeVisible();

  await shown().locator('.navbar').getByRole('button', { name: 'Features' }).click();
  await customer.locator('ion-menu').getByText('Book', { exact: true }).click();
  await shown().getByText('Yoga').click();
  await shown().getByText('Morning flow').first().click();
  await shown().getByRole('button', { name: 'Proceed' }).click();
  await shown().getByRole('button', { name: 'Pay' }).click();
  await customer.getByRole('button', { name: 'Pay with Visa 4242' }).click();
  await expect(shown().getByText('Thankyou for your booking.')).toBeVisible();
  await close();
});
