import { expect, screen, test } from './app';

test('the tenth stamp lands on the card while its customer stands at the counter', async ({ visit }) => {
  const card = await visit('/rewards/bar', 'customer');
  const stamps = screen(card).getByRole('img', { name: /stamps/ });
  await expect(stamps).toHaveAccessibleName('9 of 10 stamps');

  const counter = await visit('/rewardprogram/manager', 'staff');
  await screen(counter).getByRole('button', { name: 'Show QR code' }).click();
  const code = await counter.locator('ion-modal .code p').innerText();
  const phone = await visit('/rewards/bar/scan', 'customer');
  await screen(phone).getByLabel('Type the code').fill(code);
  await phone.keyboard.press('Enter');
  await expect(phone.getByText('A reward stamp was added to Shake card.')).toBeVisible();
  await expect(stamps).toHaveAccessibleName('10 of 10 stamps');
  await expect(stamps.locator('.fresh')).toHaveCount(1); // the others do not land again
});
