import { expect, screen, test } from './app';

test('staff build a questionnaire with a condition, which its customers meet', async ({ visit }) => {
  const page = await visit('/form-manager?type=submittable', 'staff');
  await screen(page).getByRole('button', { name: 'Add' }).click();
  await screen(page).getByLabel('Name').fill('Before your first run');
  const modal = page.locator('ion-modal');

  await screen(page).getByText('Add a question').click();
  await modal.getByRole('button', { name: 'One choice' }).click();
  await page.keyboard.type('Have you run before?'); // the name has the focus
  await modal.getByLabel('Options').fill('Yes\nNo');
  await modal.getByRole('button', { name: 'Add to the form' }).dblclick({ delay: 60 }); // the second tap presses nothing below
  await expect(modal).toBeHidden();

  await screen(page).getByText('Add a question').click();
  await modal.getByRole('button', { name: 'Short text' }).click();
  await page.keyboard.type('How far?');
  await modal.locator('app-item-condition ion-select').click();
  await page.getByRole('radio', { name: 'Only after "Yes"' }).click();
  await page.getByRole('button', { name: 'Select' }).click();
  await modal.getByRole('button', { name: 'Add to the form' }).click();
  await expect(screen(page).getByText('Only after "Yes" to "Have you run before?"')).toBeVisible();

  await screen(page).locator('ion-back-button').click();
  await page.getByRole('alertdialog').getByRole('button', { name: 'Cancel' }).click(); // minutes of work are not lost by one tap
  await screen(page).getByRole('button', { name: 'Add this form' }).click();
  await page.getByRole('alertdialog').getByRole('button', { name: 'Add' }).click();
  await expect(screen(page).getByText('Before Your First Run')).toBeVisible();

  const customer = await visit('/forms', 'customer');
  await screen(customer).getByText('Before your first run').click();
  await expect(screen(customer).getByText('Have you run before?')).toBeVisible();
  await expect(screen(customer).getByText('How far?')).toBeHidden();
  await screen(customer).locator('ion-select').click();
  await customer.getByRole('radio', { name: 'Yes' }).click();
  await expect(screen(customer).getByText('How far?')).toBeVisible();
});
