import { expect, screen, test } from './app';

test('a customer finds a product, chooses options and fills the cart; another is bought at once', async ({ visit }) => {
  const page = await visit('/collections', 'customer');
  await screen(page).getByText('Equipment').last().click();
  await screen(page).getByText('Studio Yoga Mat').click();
  await screen(page).getByText('Length').click();
  await screen(page).getByText('Extra long, 210 cm').click();
  await screen(page).getByRole('button', { name: 'One more' }).click();
  await expect(screen(page).getByText('$142')).toBeVisible();
  await screen(page).getByRole('button', { name: 'Add (2) To Order' }).click();
  const cart = page.locator('app-menu-cart');
  await expect(cart.getByText('Studio Yoga Mat (2)')).toBeVisible();
  await expect(cart.getByText('$142').last()).toBeVisible();

  await page.keyboard.press('Escape');
  await page.goto('/#/products/coach');
  await screen(page).getByRole('button', { name: 'Get My Coach' }).click();
  await page.getByRole('alertdialog').getByRole('button', { name: 'Send' }).click();
  await expect(screen(page).getByRole('heading', { name: 'Thankyou' })).toBeVisible();
});
