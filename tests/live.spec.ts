import { expect, screen, test } from './app';

test('what staff save appears at once on the screens of customers and visitors', async ({ visit }) => {
  const readers = [await visit('/location', 'customer'), await visit('/location')];
  for (const reader of readers) await expect(screen(reader).getByText('Quellon Richmond')).toBeVisible();

  const desk = await visit('/location/manager/richmond', 'staff');
  await screen(desk).getByRole('textbox', { name: 'Display Name' }).fill('Quellon Cremorne');
  await screen(desk).getByRole('button', { name: 'Save' }).click();
  await desk.getByRole('button', { name: 'Edit' }).click();

  for (const reader of readers) await expect(screen(reader).getByText('Quellon Cremorne')).toBeVisible();
});
