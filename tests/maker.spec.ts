import { expect, screen, test } from './app';

test('staff read the lesson of a screen, tick it off, and sell what a package has brought', async ({ visit }) => {
  const staff = await visit('/products/manager', 'staff');
  await expect(screen(staff).locator('app-record-row').first()).toHaveCSS('display', 'block'); // Safari could drag it to the end only
  await screen(staff).getByRole('link', { name: 'Help' }).click();
  await screen(staff).getByText('Sell a product').click();
  await expect(screen(staff).getByText('A product needs a title')).toBeVisible();
  await screen(staff).getByRole('button', { name: 'Complete' }).click();
  await screen(staff).getByRole('button', { name: 'Back' }).click();
  await expect(screen(staff).locator('ion-item', { hasText: 'Sell a product' }).getByLabel('Complete', { exact: true })).toBeVisible();

  await staff.goto('/#/controls/import-packages');
  await screen(staff).getByText('Corner café').click();
  await screen(staff).getByRole('button', { name: 'Install' }).click();
  await expect(staff.getByText('Completed implmentation of "Corner café" package.')).toBeVisible();

  const customer = await visit('/collections/cafe-drinks', 'customer');
  await expect(screen(customer).getByText('Flat White')).toBeVisible();
});
