import { expect, screen, test } from './app';

test('a customer and her coach write the same note, and each sees at once what the other has changed', async ({ visit }) => {
  const mia = await visit('/mynotes/goals', 'customer');
  await screen(mia).getByRole('button', { name: 'Add', exact: true }).click();
  await mia.locator('ion-action-sheet').getByRole('button', { name: 'Add' }).click(); // not one that comes again and again
  await screen(mia).getByRole('textbox', { name: 'Title' }).fill('Row two kilometres');
  await screen(mia).getByRole('textbox', { name: 'Text' }).fill('In ten minutes.');
  await screen(mia).getByRole('button', { name: 'Add', exact: true }).dblclick();
  await screen(mia).getByRole('heading', { name: 'Row Two Kilometres' }).click();
  await expect(screen(mia).getByText('In ten minutes.')).toBeVisible();

  const coach = await visit('/controls/users/demo-customer', 'staff');
  await screen(coach).getByText('Notes (User)').click();
  await screen(coach).getByText('row two kilometres').click();
  await screen(coach).getByRole('button', { name: 'Actions' }).click();
  await coach.getByRole('button', { name: 'Edit' }).click();
  await screen(coach).getByRole('textbox', { name: 'Text' }).fill('In **nine** minutes.');
  await screen(coach).getByRole('button', { name: 'Save' }).click();
  await expect(screen(mia).getByText('In nine minutes.')).toBeVisible();

  await screen(mia).getByRole('button', { name: 'Complete', exact: true }).dblclick({ delay: 100 });
  await expect(screen(coach).getByRole('button', { name: 'Not complete' })).toBeVisible();
});
