import { expect, open, screen, test } from './app';

test('a questionnaire survives a restart and a lost connection, and still reaches the business', async ({ visit }) => {
  const page = await visit('/forms/health', 'customer');
  const slide = screen(page).locator('.swiper-slide-active');
  const next = () => slide.getByRole('button', { name: 'Next' }).click();
  const choose = async (question: string, answer: string) => {
    await slide.filter({ hasText: question }).locator('ion-select').click();
    await page.getByRole('radio', { name: answer, exact: true }).click();
    await next();
  };
  await slide.getByRole('button', { name: 'Start', exact: true }).click();
  await choose('How much do you move', 'Walks and stairs');
  await choose('Have you been injured', 'Yes');
  await slide.getByRole('textbox', { name: 'What happened' }).fill('Left knee, on the stairs of the tram.');

  await page.reload();
  await slide.getByRole('button', { name: 'Start', exact: true }).click();
  await next();
  await next();
  await expect(slide.getByRole('textbox', { name: 'What happened' })).toHaveValue('Left knee, on the stairs of the tram.');
  await next();
  await choose('Has a doctor told you', 'No');
  await page.context().setOffline(true);
  await choose('Are you pregnant', 'No');
  await slide.filter({ hasText: 'get better at' }).locator('ion-select').click();
  const goals = page.getByRole('alertdialog', { name: 'What would you like to get better at?' });
  await goals.getByRole('checkbox', { name: 'Stamina' }).click();
  await goals.getByRole('button', { name: 'Select' }).click();
  await next();
  await next();
  await expect(screen(page).locator('swiper-slide:not(.swiper-slide-active):focus-within')).toHaveCount(0); // Safari would turn back to it
  await slide.getByRole('button', { name: 'Read before you answer' }).click();
  await page.getByRole('button', { name: 'Reviewed' }).click();
  await next();
  await slide.getByRole('button', { name: 'Send to my coach' }).click();
  await expect(screen(page).getByText('Thankyou for your submission.')).toBeVisible();

  await page.goto('about:blank');
  await page.context().setOffline(false);
  await open(page, '/myforms/form/health');
  await expect(screen(page).locator('app-record-card')).toHaveCount(2);
  await screen(page).locator('app-record-card').first().click();
  await expect(screen(page).getByText('Left knee, on the stairs of the tram.')).toBeVisible();
});

for (const look of ['md', 'ios'])
  test(`a date takes its time from the wheel that lies over its calendar in the middle of a phone, look ${look}`, async ({ visit }) => {
    const customer = await visit('/forms/log', 'customer');
    await customer.goto(`/?ionic:mode=${look}#/forms/log`);
    const day = screen(customer).getByRole('button', { name: /^When\?/ });
    await day.click();
    await customer.locator('ion-datetime .time-body').click();
    await customer
      .locator('ion-picker')
      .first()
      .click({ position: { x: 5, y: 5 }, trial: true }); // all of it
    await customer.locator('ion-picker-column-option', { hasText: /^7$/ }).click();
    await customer.keyboard.press('Escape');
    const { x, width } = (await customer.locator('ion-datetime').boundingBox())!;
    expect(Math.abs(x + width / 2 - customer.viewportSize()!.width / 2)).toBeLessThan(2);
    await customer.getByRole('button', { name: 'Done' }).click();
    await expect(day).toHaveAccessibleName(/ 7:\d\d [AP]M$/);
  });
