import { expect, open, screen, test } from './app';

test('what staff decide about a group changes what its members see at once, as does leaving it', async ({ visit }) => {
  const customer = await visit('/collections/equipment', 'customer'); // a member of the runners' club
  const mat = screen(customer).getByText('Studio Yoga Mat');
  await expect(mat).toBeVisible();

  const staff = await visit('/usergroups/manager/runners', 'staff');
  await screen(staff).getByRole('button', { name: 'What members see' }).click();
  const modal = staff.locator('ion-modal');
  await modal.getByRole('button', { name: 'Customize', exact: true }).click();
  await modal.getByText('Dont Shows', { exact: true }).click();
  const row = modal.locator('ion-item', { hasText: 'Studio Yoga Mat' });
  await row.getByRole('button', { name: 'Add the group' }).click();
  await staff.locator('ion-popover').getByRole('button', { name: 'Add' }).click();
  await expect(row).toContainText('Not accessible');
  await expect(mat).toBeHidden();

  await open(customer, '/group/runners');
  await screen(customer).getByRole('button', { name: 'Leave' }).click();
  await expect(customer.getByText("Removed from group: runners' club")).toBeVisible();
  await open(customer, '/collections/equipment');
  await expect(mat).toBeVisible();
});
