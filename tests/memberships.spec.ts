import type { Page } from '@playwright/test';

import { expect, open, screen, test, typeCard } from './app';

async function addCard(page: Page, number: string) {
  await screen(page).getByText('Press here to add or manage the payment cards').click();
  await typeCard(page.locator('ion-modal'), number);
}

test('a customer joins in a minute, sees what he pays and when, and leaves again', async ({ visit }) => {
  const page = await visit('/subscribables', 'developer');
  await screen(page).getByText('Everything').click();
  await screen(page).getByText('Month By Month').click();
  await addCard(page, '4000000000000341');
  await screen(page).getByRole('button', { name: 'Join (Visa *0341)' }).click();
  await expect(page.getByText('Your card was declined.')).toBeVisible();

  await addCard(page, '4242424242424242');
  await expect(screen(page).getByText('You pay $89 today and then every month.')).toBeVisible();
  await screen(page).getByRole('button', { name: 'Join (Visa *4242)' }).dblclick();
  await expect(screen(page).getByRole('heading', { name: 'Thankyou' })).toBeVisible();

  await open(page, '/subscriptions');
  await screen(page).getByText('Everything').click();
  await expect(screen(page).getByText('Next payment: ')).toBeVisible();
  await expect(screen(page).getByText('Invoice: $89')).toHaveCount(2); // one of them was refused
  await screen(page).getByRole('button', { name: 'Unsubscribe' }).click();
  await page.keyboard.type('Moving house');
  await page.getByRole('alertdialog').getByRole('button', { name: 'Unsubscribe' }).click();
  await expect(page.getByText('Sorry to see you go.')).toBeVisible();
  await page.getByRole('button', { name: 'OK', exact: true }).click();
  await expect(screen(page).getByText('None')).toBeVisible();
  await open(page, '/subscribables');
  await expect(screen(page).getByText('Everything')).toBeVisible();
});
