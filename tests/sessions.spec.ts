import { expect, screen, test } from './app';

const SESSION = [
  ['Rowing machine', ''],
  ['Treadmill', 'https://quellon.test/run'],
  ['Mat', 'https://quellon.test/stretch'],
];

test('a trainer writes a session by keyboard, and its run ends in time though the phone sleeps meanwhile', async ({ visit }) => {
  const desk = await visit('/timer-manager/add', 'staff');
  await screen(desk).getByRole('textbox', { name: 'Name' }).fill('Row and run');
  const add = screen(desk).getByRole('button', { name: 'Add interval', exact: true });
  const interval = desk.locator('ion-modal');
  await add.focus();
  for (const [name, site] of SESSION) {
    await desk.keyboard.press('Enter');
    await expect(interval.getByRole('textbox', { name: 'Name' })).toBeFocused();
    await desk.keyboard.type(name);
    await interval.getByRole('textbox', { name: 'Link' }).fill(site);
    await interval.getByRole('textbox', { name: 'Time (s)' }).focus();
    await desk.keyboard.type('600');
    await desk.keyboard.press('Enter');
    await expect(interval).toHaveCount(0);
    await expect(add).toBeFocused();
  }
  await screen(desk).getByRole('button', { name: 'Add', exact: true }).click();
  await desk.locator('ion-alert').getByRole('button', { name: 'Add' }).click();
  await expect(screen(desk).getByText('Row And Run')).toBeVisible();

  const phone = await visit('/sequences', 'customer');
  await phone.clock.install();
  await phone.addInitScript(() => Object.assign(window, { GestureEvent: Event })); // as in Safari, which opens no website by itself
  await phone.reload();
  await screen(phone).getByText('Row and run').click();
  await screen(phone).getByRole('button', { name: 'Play', exact: true }).dblclick();
  await phone.clock.fastForward('05:00');
  await expect(screen(phone).getByRole('timer')).toHaveText(/^(4:\d\d|5:00)$/);
  await screen(phone).getByRole('button', { name: 'Pause' }).click();
  await phone.clock.fastForward('03:00');
  await screen(phone).getByRole('button', { name: 'Continue' }).click();
  await phone.clock.fastForward('05:02');
  const website = phone.locator('ion-action-sheet');
  await expect(website).toContainText('https://quellon.test/run');
  await expect(website).toBeVisible(); // the next one closes what is on screen, not what is still to come
  await phone.clock.fastForward('10:02');
  await expect(website).toContainText('https://quellon.test/stretch'); // in place of the one before
  await website.getByRole('button', { name: 'Cancel' }).click();
  await expect(screen(phone).getByRole('heading', { name: 'Mat' }).first()).toBeVisible();
  await phone.clock.fastForward('10:02');
  await expect(screen(phone).getByRole('timer')).toHaveCount(0);

  await phone.goto('/#/mysequencecompletions');
  await expect(screen(phone).getByText('33 minutes.')).toBeVisible();
});
