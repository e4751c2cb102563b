import type { Message } from '../backend/context';
import { MINUTE } from '../src/rules/duration';
import { expect, screen, test } from './app';

test('what staff plan and what a customer wants to be reminded of comes at its time, once', async ({ visit, request }) => {
  const pass = (minutes: number) => request.post('/clock', { data: { advance: minutes * MINUTE } });
  const sent = async (subject: string) => {
    const messages = (await (await request.get('/outbox.json')).json()) as Message[];
    return messages.filter((message) => message.subject === subject && message.to === 'customer@quellon.example').map(({ kind }) => kind);
  };

  const customer = await visit('/myreminders', 'customer');
  await screen(customer)
    .getByRole('link', { name: 'Add' })
    .or(screen(customer).getByRole('button', { name: 'Add' }))
    .click();
  await screen(customer).getByText('Email', { exact: true }).click();
  await screen(customer).getByLabel('Notification Title').fill('Fetch the towel');
  await screen(customer).getByText('Time', { exact: true }).click();
  await customer.getByRole('button', { name: 'Done' }).click();
  await screen(customer).getByRole('button', { name: 'Add', exact: true }).click();
  await expect(screen(customer).getByText('Reminder: Fetch the towel')).toBeVisible();

  const staff = await visit('/notifications/send/add?mode=push', 'staff');
  await screen(staff).getByLabel('Title').fill('The sauna is hot');
  await screen(staff).getByLabel('Body').fill('Until nine. Bring two towels.');
  await screen(staff).getByText('Scheduling').click();
  await screen(staff).getByText('Time', { exact: true }).click();
  await staff.getByRole('button', { name: 'Done' }).click();
  await screen(staff).getByRole('button', { name: 'Schedule', exact: true }).click();
  await staff.locator('ion-alert').getByRole('button', { name: 'Add' }).click();
  await expect(screen(staff).getByText('The sauna is hot')).toBeVisible();

  await pass(6);
  await expect(customer.getByText(/The sauna is hot : Until nine/)).toBeVisible();
  await expect(screen(staff).getByRole('group', { name: 'Sent' }).getByText('The sauna is hot')).toBeVisible();
  await pass(6);
  expect([await sent('Fetch the towel'), await sent('The sauna is hot')]).toEqual([['mail', 'push'], ['push']]);

  const inbox = await visit('/notifications', 'customer');
  await screen(inbox).getByText('The sauna is hot').click();
  await expect(screen(inbox).getByText('Until nine. Bring two towels.')).toBeVisible();
});
