import { expect, open, screen, test } from './app';

test('a code that staff make for one customer lowers his order, and nobody else can claim it', async ({ visit }) => {
  const desk = await visit('/checkout/manager/discount', 'staff');
  await screen(desk).getByRole('button', { name: 'Add', exact: true }).click();
  await screen(desk).getByRole('textbox', { name: 'Name' }).fill('Sorry for the wait');
  await screen(desk)
    .getByRole('textbox', { name: 'Percentage Discount (%)' })
    .click({ position: { x: 1, y: 8 }, delay: 50 }); // before its 0, as slowly as people press
  await desk.keyboard.type('50');
  await screen(desk).getByRole('textbox', { name: 'Code' }).fill('SORRY50');
  await screen(desk).getByText('Limit Users').click();
  await screen(desk).locator('ion-searchbar input').first().fill('Mia');
  await screen(desk).getByText('Mia Torres').click();
  await screen(desk).getByRole('button', { name: 'Add', exact: true }).click();
  await desk.getByRole('alertdialog').getByRole('button', { name: 'Add' }).click();
  await expect(screen(desk).getByText('Sorry for the wait')).toBeVisible();

  for (const role of ['manager', 'customer'] as const) {
    const shop = await visit('/products/bottle', role);
    await screen(shop).getByRole('button', { name: /^Add/ }).click();
    await expect(shop.getByText('Utilities')).toBeVisible();
    await shop.keyboard.press('Escape');
    await open(shop, '/checkout');
    await screen(shop).getByText('Press to add order discount code.').click();
    await shop.getByPlaceholder('code').fill('SORRY50');
    await shop.getByRole('button', { name: 'Claim' }).click();
    if (role === 'manager') await expect(shop.getByText('This code is designated for use only by another user.')).toBeVisible();
    else await expect(screen(shop).locator('ion-item', { hasText: 'Total' })).toContainText('$14');
  }
});
