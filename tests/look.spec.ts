import { expect, open, screen, test } from './app';

test('the owner moves a menu entry, gives signed-in customers another front page and changes the colours; customers see it at once', async ({
  visit,
}) => {
  const customer = await visit('/hours', 'customer');
  const owner = await visit('/controls/navigation', 'director');
  await screen(owner).getByText('LH MENU').click();
  const menu = screen(owner).locator('app-feature-links');
  const entries = menu.locator('ion-label');
  await expect(entries.first()).toHaveText('Home');
  await menu.locator('ion-reorder').first().dragTo(menu.locator('ion-reorder').nth(1), { steps: 10 });
  await expect(entries.first()).toHaveText('Shop');
  await screen(owner).getByRole('button', { name: 'Save' }).click();
  await expect(owner.getByText('The features menu has been updated')).toBeVisible();
  await owner.getByRole('button', { name: 'OK', exact: true }).click();
  await expect(customer.locator('app-feature-menu ion-label').nth(1)).toHaveText('Home');

  await menu.getByRole('button', { name: 'Edit Home' }).click();
  await owner.locator('ion-modal').getByRole('button', { name: 'Make home page' }).click();
  await owner.getByRole('button', { name: 'Custom' }).click();
  const rule = owner.locator('ion-modal');
  await rule.getByRole('textbox', { name: 'Link' }).fill('/favourites');
  await rule.locator('ion-select').click();
  await owner.getByRole('radio', { name: 'Logged In', exact: true }).click();
  await owner.getByRole('button', { name: 'Select' }).click();
  await rule.getByRole('button', { name: 'Add' }).click();
  await screen(owner).getByRole('button', { name: 'Save' }).click();
  await owner.getByRole('button', { name: 'OK', exact: true }).click();
  await customer.goto('/');
  await expect(customer).toHaveURL(/favourites/);

  await open(owner, '/theme/manager?mode=quick');
  await screen(owner).getByRole('button', { name: 'Choose Nav Color Theme' }).click();
  await rule.getByRole('button', { name: 'Press Here To Choose Color' }).click();
  await rule.getByRole('textbox', { name: 'Code' }).fill('#8e24aa');
  await rule.getByRole('button', { name: 'Save' }).click();
  const purple = /--navbarbackground: #8e24aa/i;
  await expect(owner.locator('html')).toHaveAttribute('style', purple);
  await expect(customer.locator('html')).not.toHaveAttribute('style', purple);
  await screen(owner).getByRole('button', { name: 'Save' }).click();
  await expect(owner.getByText('Theme properties saved.')).toBeVisible();
  await expect(customer.locator('html')).toHaveAttribute('style', purple);
});

test('a list of choices shows the last of seven on an iPhone too', async ({ visit }) => {
  const staff = await visit('/', 'staff');
  await staff.goto('/?ionic:mode=ios#/products/manager/mat');
  await screen(staff).locator('ion-select', { hasText: 'Yoga and stillness' }).click();
  await expect(staff.getByRole('radio', { name: 'None', exact: true })).toBeInViewport();
});
