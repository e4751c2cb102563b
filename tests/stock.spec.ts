import { expect, screen, test } from './app';

test('staff add a product and its stock, once for a double tap; customers see both at once', async ({ visit }) => {
  const shop = await visit('/products', 'customer');
  const desk = await visit('/products/manager/add', 'staff');
  await screen(desk).getByRole('textbox', { name: 'Title' }).fill('Cork Yoga Block');
  await screen(desk).getByRole('textbox', { name: 'Price' }).fill('18.5');
  await screen(desk).getByRole('textbox', { name: 'Add to "Product Collection"?' }).fill('Props');
  await screen(desk).getByRole('button', { name: 'Add', exact: true }).dblclick();
  await desk.getByRole('alertdialog').getByRole('button', { name: 'Add' }).click();

  await screen(shop).getByText('Cork Yoga Block').click();
  const order = screen(shop).getByRole('button', { name: 'Add To Order' });
  await expect(order).toBeVisible();
  await expect(screen(shop).getByText('$18.5')).toBeVisible();

  const row = screen(desk).locator('ion-item', { hasText: 'Cork Yoga Block' });
  await row.getByRole('link', { name: 'Inventory' }).click();
  await expect(screen(desk).getByText('None')).toBeVisible();
  await screen(desk).getByRole('button', { name: 'Add', exact: true }).dblclick();
  await desk.locator('ion-modal').getByRole('button', { name: 'Add', exact: true }).click();
  await expect(screen(shop).getByText('Not Available')).toBeVisible();
  await expect(order).toBeHidden();

  await screen(desk).getByRole('button', { name: 'Add Inventory' }).click();
  await screen(desk).getByRole('textbox', { name: 'Number' }).fill('6');
  await screen(desk).getByRole('button', { name: 'Add', exact: true }).dblclick();
  await expect(order).toBeVisible();
  await expect(screen(desk).locator('ion-badge')).toHaveText('6');
  await screen(desk).getByRole('button', { name: 'Logs' }).click();
  await expect(screen(desk).getByText('Liam Walsh - stock : 6')).toBeVisible();
});
