import { expect, type Page, test } from '@playwright/test';
import { rmSync } from 'node:fs';

import { screen, typeCard } from './app';
import { SEEDED, startBackend } from './backend';

async function signUp(page: Page, address: string): Promise<void> {
  await page.goto(`${address}/#/signup`);
  const typed = {
    Email: 'first@example.com',
    'First Name': 'Ada',
    'Last Name': 'Novak',
    Password: 'secret1',
    'Confirm Password': 'secret1',
  };
  for (const [name, text] of Object.entries(typed)) await page.getByRole('textbox', { name, exact: true }).fill(text);
  await page.getByRole('button', { name: 'Signup' }).click();
  await expect(screen(page).getByText('Your cart is empty.')).toBeVisible();
}

test('the first customer of a business without any content signs up, sees his profile and signs out', async ({ page }) => {
  const data = `${SEEDED}-new`;
  rmSync(data, { recursive: true, force: true });
  const { address, stop } = await startBackend(data, 0, { DEMO: 'no' });
  await signUp(page, address);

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
  const data = `${SEEDED}-owner`;
  rmSync(data, { recursive: true, force: true });
  const { address, lines, stop } = await startBackend(data, 0, { DEMO: 'no', DIRECTOR: 'you@example.com' });
  const told = () => /you@example\.com +password (\S+)/.exec(lines.join('\n'))?.[1];
  await expect.poll(told).toBeTruthy();
  await page.goto(address);
  await page.getByRole('textbox', { name: 'Email' }).fill('you@example.com');
  await page.getByRole('textbox', { name: 'Password' }).fill(told()!);
  await page.getByRole('button', { name: 'Login' }).click();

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
  await expect(page).toHaveURL(/#\/checkout$/); // the wizard has had its day

  const customer = await browser.newPage();
  await signUp(customer, address);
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
  await page.goto(`${address}/#/purchases/manager`);
  await expect(screen(page).getByText('Ada Novak')).toBeVisible();
  await page.goto(`${address}/#/bookings/manager`);
  await expect(screen(page).getByText('Ada Novak')).toBeVisible();
  await stop();
  rmSync(data, { recursive: true, force: true });
});
