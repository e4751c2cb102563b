import { expect, screen, test } from './app';

test('visitors begin on a page that leads on', async ({ visit }) => {
  const visitor = await visit('/');
  await screen(visitor).getByRole('button', { name: 'Show the way' }).first().click();
  await expect(visitor).toHaveURL(/#\/location$/);
});

test('a page looks and acts as its author meant it, also after a change while somebody reads it', async ({ visit }) => {
  const reader = screen(await visit('/pages/strength', 'customer'));
  await expect(reader.locator('output')).toHaveText('75 kg');
  await reader.getByLabel('Weight').pressSequentially('100');
  await expect(reader.locator('output')).toHaveText('127.5 kg');
  await expect(reader.locator('output')).toHaveCSS('font-size', '22px');

  const author = await visit('/pages-manager', 'developer');
  await screen(author).locator('ion-item', { hasText: 'Strength Calculator' }).getByRole('button', { name: 'Edit' }).click();
  await author.locator('ion-segment-button', { hasText: 'Body' }).click();
  const body = author.locator('.cm-content');
  await author.getByRole('button', { name: 'Tools' }).click();
  await author.locator('ion-chip', { hasText: 'Youtube' }).click();
  await author.locator('ion-alert input').fill('https://video.example/embed/1');
  await author.keyboard.press('Enter');
  await expect(body).toContainText('videoWrapper');
  await body.click();
  await author.keyboard.press('ControlOrMeta+Home');
  await author.keyboard.insertText('<p>Your coach knows more.</p>\n');
  await author.keyboard.press('Escape');
  await author.getByRole('button', { name: 'Save' }).click();

  await expect(reader.getByText('Your coach knows more.')).toBeVisible();
  await expect(reader.locator('iframe')).toHaveAttribute('src', 'https://video.example/embed/1');
  await expect(reader.locator('output')).toHaveText('75 kg');
});
