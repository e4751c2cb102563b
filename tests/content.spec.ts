import { expect, open, screen, test } from './app';

test('a lesson is read to its end and ticked off, and the coach knows', async ({ visit }) => {
  const page = await visit('/content/start', 'customer');
  const lesson = screen(page).locator('app-record-card', { hasText: 'Lesson 4' });
  await expect(lesson).toBeVisible();
  await expect(lesson.getByLabel('Completed')).toHaveCount(0);
  await lesson.click();
  await expect(screen(page).getByText('A push-up is a plank that moves.')).toBeVisible();
  for (const [slide, begins] of Object.entries({ 'Find your height': 'How many can you do', Today: 'Three rounds' })) {
    await screen(page)
      .locator('ion-content')
      .evaluate((content: HTMLIonContentElement) => content.scrollToBottom(0));
    await screen(page).locator('ion-segment-button', { hasText: slide }).click(); // in sight at the end of the one before
    await expect(screen(page).getByText(begins)).toBeInViewport();
  }
  await screen(page).getByRole('button', { name: 'I have done it' }).dblclick();
  await page.getByRole('button', { name: 'OK', exact: true }).click();
  await screen(page).getByRole('button', { name: 'Back' }).click();
  await expect(lesson.getByLabel('Completed')).toBeVisible();

  const coach = await visit('/controls/users/demo-customer', 'staff');
  const engagement = screen(coach).getByRole('group', { name: 'Engagement' });
  await engagement.getByText('Engagement').click();
  await expect(engagement.locator('ion-item', { hasText: 'lesson 4' })).toContainText('complete.');
});

test.describe('on a phone', () => {
  test.use({ hasTouch: true, isMobile: true });

  test('the words of a lesson can be selected', async ({ page }) => {
    await open(page, '/contentdetail/hinge');
    await expect(screen(page).locator('app-rich-text p').first()).toHaveCSS('user-select', 'text');
  });
});
