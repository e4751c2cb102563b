import { DEMO_ACCOUNTS } from '../backend/demo/accounts';
import { expect, open, screen, test } from './app';

test('an invited visitor signs up once, proves the address, and is told when his account is gone', async ({ backend, visit }) => {
  const email = 'nora@quellon.example';
  const page = await visit(`/?autoSigninEmail=${email}`);
  const signUps: string[] = [];
  page.on('request', (request) => request.method() === 'POST' && /accounts:signUp/.test(request.url()) && signUps.push(request.url()));

  await screen(page).getByText('Signup').click();
  for (const [label, value] of Object.entries({ Email: email, 'First Name': ' Nora ', 'Last Name': 'Lind', Password: 'secret1' }))
    await screen(page).getByLabel(label).fill(value);
  await screen(page).getByLabel('Confirm Password').fill('secret1');
  await screen(page).getByRole('button', { name: 'Signup' }).dblclick(); // in a hurry
  await page.getByRole('alertdialog').getByRole('button', { name: 'Correct Location' }).click();
  expect(signUps).toHaveLength(1);

  await page.goto('/#/profile');
  await expect(screen(page).getByLabel('First')).toHaveValue('nora');
  await screen(page).getByText(email).click();
  await screen(page).getByRole('button', { name: 'Verify' }).last().click();
  await page.getByRole('alertdialog').getByRole('button', { name: 'OK' }).click();
  const [mail] = (await (await fetch(`${backend.address}/outbox.json`)).json()) as { body: string }[];
  const link = await page.context().newPage();
  await link.goto(/http:\S+/.exec(mail.body)![0]);
  await expect(link.getByText('is confirmed')).toBeVisible();
  await screen(page).getByRole('button', { name: 'Done' }).click();
  await expect(page).toHaveURL(/#\/profile$/);

  const developer = await visit('/controls/users', 'developer');
  await screen(developer).getByRole('button', { name: 'Filter' }).click();
  await screen(developer).locator('ion-searchbar input').first().fill('Nora');
  await screen(developer).getByText(email).click();
  await screen(developer).getByRole('button', { name: 'User', exact: true }).click();
  await screen(developer).getByRole('button', { name: 'Delete user' }).click();
  await developer.getByRole('alertdialog').getByRole('button', { name: 'Delete' }).click();
  await expect(page.getByRole('alertdialog')).toContainText('Your account has been deleted.');
  await expect(page).toHaveURL(/#\/signin$/);
});

test('whoever signs out leaves no answers about himself in the browser, and no wallet open in another window', async ({ visit }) => {
  const page = await visit('/profile', 'staff');
  const [answer] = await Promise.all([page.waitForResponse(/\/customer\/$/), page.reload()]); // the saved cards
  const other = await page.context().newPage();
  await open(other, '/subscriptions/subscribe/early');
  await screen(other).getByText('Press here to add or manage the payment cards').click();
  await expect(other.locator('ion-modal').getByLabel('Card number')).toBeVisible();
  await screen(page).getByText('Logout').click();
  await page.getByRole('alertdialog').getByRole('button', { name: 'Logout' }).click();
  await expect(screen(page).getByLabel('Password')).toBeVisible();
  await expect(other.locator('ion-modal')).toHaveCount(0);
  const fromCache = (address: string) => fetch(address, { cache: 'only-if-cached', mode: 'same-origin' }).then(({ status }) => status);
  await expect(page.evaluate(fromCache, answer.url())).rejects.toThrow('Failed to fetch');
});

test('whoever chooses a new password in the wizard is asked for it as he comes back, before he types anything', async ({
  backend,
  visit,
}) => {
  const page = await visit('/wizard', 'developer');
  const titles = ['Setup Theme', 'Select Navbar Logo', 'Location', 'Opening Hours', 'Payment', 'Install Package', 'Staff Notifications'];
  for (const name of [...titles, 'Reset Password']) {
    await screen(page).getByRole('button', { name: 'Next step' }).click();
    await expect(screen(page).getByRole('heading', { name })).toBeInViewport();
  }
  await screen(page).getByRole('button', { name: 'Send Reset Email' }).click();
  await expect(screen(page).getByRole('heading', { name: 'AppLink' })).toBeInViewport();
  const [sent] = (await (await fetch(`${backend.address}/outbox.json`)).json()) as { body: string }[];
  const link = await page.context().newPage();
  await link.goto(/http:\S+/.exec(sent.body)![0]);
  await link.getByLabel('New password').fill(DEMO_ACCOUNTS.find(({ role }) => role === 'developer')!.password);
  await link.getByRole('button', { name: 'Save' }).click();
  await expect(link.getByText('Password changed')).toBeVisible();
  await page.evaluate(() => document.dispatchEvent(new Event('visibilitychange'))); // tabs of tests are all in sight
  await expect(page).toHaveURL(/#\/signin$/);
});
