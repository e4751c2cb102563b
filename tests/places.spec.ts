import { expect, open, screen, test } from './app';

test('changed hours and a new location show on other screens at once', async ({ visit }) => {
  const reader = await visit('/hours', 'customer');
  const sunday = screen(reader).locator('ion-card', { hasText: 'Sunday' });
  await expect(sunday).toContainText('06:00 pm');

  const staff = await visit('/openinghours/manager', 'staff');
  await screen(staff).getByRole('group', { name: 'Sunday' }).getByRole('button', { name: 'Closing' }).click();
  await staff.getByRole('button', { name: '4', exact: true }).click();
  await staff.getByRole('button', { name: 'Done' }).click();
  await screen(staff).getByRole('button', { name: 'Save' }).click();
  await expect(staff.getByText('Saved opening hours.')).toBeVisible();
  await expect(sunday).toContainText('04:00 pm');
  await staff.getByRole('button', { name: 'OK', exact: true }).click();

  await open(reader, '/location');
  await open(staff, '/location/manager');
  await screen(staff).getByRole('button', { name: 'Add' }).click();
  await screen(staff).getByRole('textbox', { name: 'Display Name' }).fill('Quellon Airport');
  await screen(staff).locator('ion-select').first().click();
  await staff.getByRole('searchbox').fill('new york');
  await staff.getByRole('button', { name: 'America/New_York' }).click();
  await expect(screen(staff).getByRole('button', { name: 'Add', exact: true })).toBeDisabled();
  await screen(staff)
    .getByRole('application', { name: 'Map' })
    .click({ position: { x: 200, y: 100 } });
  await screen(staff).getByRole('button', { name: 'Add', exact: true }).click();
  await staff.getByRole('alertdialog').getByRole('button', { name: 'Add' }).click();
  await expect(screen(staff).getByText('aud -- america/new_york')).toBeVisible();
  await expect(screen(reader).getByText('Quellon Airport')).toBeVisible();
});
