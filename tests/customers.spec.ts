import type { Page } from '@playwright/test';

import { expect, open, screen, test } from './app';

/** Opens a section of the customer's page. */
async function unfold(page: Page, title: string) {
  const section = screen(page).getByRole('group', { name: title, exact: true });
  await section.getByText(title, { exact: true }).click();
  return section;
}

test('what staff note stays with the customer whose page they are on, and comes back when it is due', async ({ visit }) => {
  const page = await visit('/controls/users', 'staff');
  await screen(page).getByText('Mia Torres').click();
  await expect(screen(page).getByRole('heading', { name: 'User Detail' })).toBeVisible();
  await open(page, '/controls/users/demo-ava'); // over the page of Mia, to which the way back leads
  const ava = await unfold(page, 'Records');
  await expect(ava.getByText('course').first()).toBeVisible();
  await page.goBack();
  await expect(screen(page).getByText('Mia Torres')).toBeVisible();
  await (await unfold(page, 'Records')).getByRole('button', { name: 'Add', exact: true }).click();
  const editor = page.locator('ion-modal');
  await editor.getByRole('textbox').fill('Wants a lighter kettlebell.');
  await editor.getByText('Add Task?').click();
  await editor.getByRole('button', { name: 'Tomorrow' }).click();
  await expect(editor.getByText('Due: ')).toBeVisible();
  await editor.getByRole('button', { name: 'Add', exact: true }).click();
  await expect(screen(page).getByText('wants a lighter kettlebell.')).toBeVisible();

  await open(page, '/controls/crm');
  const task = screen(page).locator('ion-item', { hasText: 'kettlebell' });
  await expect(task.getByText('in a day')).toBeVisible();
  await task.getByTitle('Show the customer').click();
  await expect(screen(page).getByText('Mia Torres')).toBeVisible();
  await page.goBack();
  await task.getByRole('button', { name: 'Complete' }).click();
  await expect(task).toHaveCount(0);
});

test('staff make a colleague a manager, but not themselves; a director makes another one', async ({ visit }) => {
  const groups = async (page: Page) => {
    await (await unfold(page, 'User Groups')).getByRole('button', { name: 'Add', exact: true }).click();
    return (name: string) => page.locator('ion-modal').getByRole('switch', { name });
  };
  const own = await groups(await visit('/controls/users/demo-staff', 'staff'));
  await expect(own('Managers')).toBeDisabled();
  const colleague = await groups(await visit('/controls/users/demo-ruby', 'staff'));
  await colleague('Managers').click();
  await expect(colleague('Managers')).toBeChecked();
  await expect(colleague('Directors')).toBeDisabled();
  const director = await groups(await visit('/controls/users/demo-ruby', 'director'));
  await expect(director('Managers')).toBeChecked();
  await director('Directors').click();
  await expect(director('Staff')).toBeChecked();
  await expect(colleague('Directors')).toBeChecked();
});
