import type { Page } from '@playwright/test';

import { expect, open, screen, test, typeCard } from './app';

async function addCard(page: Page, number: string) {
  await screen(page).getByText('Press here to add or manage the payment cards').click();
  await typeCard(page.locator('ion-modal'), number);
}

test('a customer joins in a minute though the answer is lost, sees what he pays and when, and leaves again', async ({ visit }) => {
  const page = await visit('/subscribables', 'developer');
  await screen(page).getByText('Everything').click();
  await screen(page).getByText('Month By Month').click();
  await addCard(page, '4000000000000341');
  await screen(page).getByRole('button', { name: 'Join (Visa *0341)' }).click();
  await expect(page.getByText('Your card was declined.')).toBeVisible();

  await addCard(page, '4242424242424242');
  await expect(screen(page).getByText('You pay $89 today and then every month.')).toBeVisible();
  await page.route('**/subscribe/plan', async (route) => {
    await route.fetch();
    await route.abort();
  });
  await screen(page).getByRole('button', { name: 'Join (Visa *4242)' }).dblclick();
  await expect(screen(page).getByRole('heading', { name: 'Thankyou' })).toBeVisible();

  await open(page, '/subscriptions');
  await screen(page).getByText('Everything').click();
  await expect(screen(page).getByText('Next payment: ')).toBeVisible();
  await expect(screen(page).getByText('Invoice: $89')).toHaveCount(1); // nothing is owed for what was refused
  await screen(page).getByRole('button', { name: 'Unsubscribe' }).click();
  await expect(page.getByRole('alertdialog')).toContainText('It ends today');
  await page.keyboard.type('Moving house');
  await page.getByRole('alertdialog').getByRole('button', { name: 'Unsubscribe' }).click();
  await expect(page.getByText('Sorry to see you go.')).toBeVisible();
  await page.getByRole('button', { name: 'OK', exact: true }).click();
  await expect(screen(page).getByText('None')).toBeVisible();
  await open(page, '/subscribables');
  await expect(screen(page).getByText('Everything')).toBeVisible();
});

test('staff move a member to another plan, work off a payment and let somebody go', async ({ visit }) => {
  const page = await visit('/subscriptions/manager', 'developer');
  await screen(page).getByText('Everything - Ava Nguyen').click();
  const yearly = screen(page).locator('ion-item', { hasText: 'A Whole Year' });
  await yearly.getByRole('button', { name: 'Change' }).click();
  await page.getByRole('alertdialog').getByRole('button', { name: 'Change' }).click();
  await page.getByRole('button', { name: 'OK', exact: true }).click();
  await expect(yearly.getByLabel('Present plan')).toBeVisible();

  await screen(page).getByRole('button', { name: 'Back' }).click();
  await screen(page).getByRole('button', { name: 'Search' }).click();
  await screen(page).locator('ion-chip', { hasText: 'Everything' }).first().click();
  await expect(screen(page).locator('ion-item', { hasText: 'Ava Nguyen' }).getByText('A Whole Year')).toBeVisible();
  await screen(page).getByRole('link', { name: 'Subscription payments' }).click();
  const payment = screen(page).locator('ion-item-sliding', { hasText: 'Ruby Okafor - Early Bird' }).first();
  await expect(payment).toContainText('paid - ');
  await payment.getByTitle('Advance').click();
  await expect(payment).toContainText('in the books - ');

  await open(page, '/subscriptions/manager'); // as it was left, with only these subscribers
  const left = screen(page).getByText('Everything - Jack Murray');
  await left.click();
  await screen(page).getByRole('button', { name: 'Unsubscribe' }).click();
  await page.getByRole('alertdialog').getByRole('button', { name: 'Unsubscribe' }).click();
  await page.getByRole('button', { name: 'OK', exact: true }).click();
  await expect(screen(page).getByText('Everything - Oscar Bianchi')).toBeVisible();
  await expect(left).toHaveCount(0);
});

test('staff draw a chart, and it shows each customer what he has done', async ({ visit }) => {
  const staff = await visit('/chart-creator', 'staff');
  await screen(staff).getByRole('button', { name: 'Add data' }).click();
  await staff.getByRole('button', { name: 'Form', exact: true }).click();
  await staff.getByRole('radio', { name: 'Training log' }).click();
  await staff.getByRole('button', { name: 'Add', exact: true }).click();
  await screen(staff).getByRole('button', { name: 'Write the texts' }).click();
  const link = await screen(staff).getByText('/chart?heading=').innerText();
  await screen(staff).getByRole('button', { name: 'Preview' }).click();
  await expect(screen(staff).getByRole('heading', { name: 'Training log Form' })).toBeVisible();

  const customer = await visit(link, 'customer');
  await expect(screen(customer).getByRole('img', { name: /^Training log: .* [1-9]/ })).toBeVisible();
});
