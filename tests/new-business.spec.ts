import { expect, test } from '@playwright/test';
import { rmSync } from 'node:fs';

import { screen } from './app';
import { SEEDED, startBackend } from './backend';

test('the first customer of a business without any content signs up, sees his profile and signs out', async ({ page }) => {
  const data = `${SEEDED}-new`;
  rmSync(data, { recursive: true, force: true });
  const { address, stop } = await startBackend(data, 0, { DEMO: 'no' });
  await page.goto(`${address}/#/signup`);
  const type = (label: string, text: string) => page.getByRole('textbox', { name: label, exact: true }).fill(text);
  await type('Email', 'first@example.com');
  await type('First Name', 'Ada');
  await type('Last Name', 'Novak');
  await type('Password', 'secret1');
  await type('Confirm Password', 'secret1');
  await page.getByRole('button', { name: 'Signup' }).click();
  await expect(screen(page).getByText('Your cart is empty.')).toBeVisible();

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
