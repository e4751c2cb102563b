import { expect, screen, test } from './app';

test('three taps lead from the list to a free time, which then waits for its customer', async ({ visit }) => {
  const page = await visit('/bookables', 'customer');
  const other = await visit('/bookables/training', 'staff');
  await screen(page).getByText('Personal training with Liam').click();
  for (const each of [page, other]) await screen(each).getByText('Personal training', { exact: true }).click();
  const [time, same] = [page, other].map((each) => screen(each).locator('.times ion-button').first());

  const chosen = await time.innerText();
  await time.click();
  const row = screen(page).locator('ion-item', { hasText: 'Start Time' });
  await expect(row).toContainText(chosen.replace(/^0/, '').toUpperCase());
  await same.click();
  await expect(other.getByRole('alertdialog')).toContainText('This time has been taken.');
});
