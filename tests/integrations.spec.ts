import { createServer } from 'node:http';
import type { AddressInfo } from 'node:net';

import { expect, open, screen, test } from './app';

test('staff connect another system: they try it, and it is told what customers say', async ({ visit }) => {
  const told: { headers: string; body: Record<string, unknown> }[] = [];
  const receiver = createServer((request, response) => {
    let text = '';
    request.on('data', (part: Buffer) => (text += part.toString()));
    request.on('end', () => {
      if (request.method === 'POST')
        told.push({ headers: Object.keys(request.headers).join(' '), body: JSON.parse(text) as Record<string, unknown> });
      response
        .writeHead(200, { 'access-control-allow-origin': '*', 'access-control-allow-headers': 'content-type' })
        .end('{"thanks":true}');
    });
  });
  await new Promise<void>((ready) => receiver.listen(0, '127.0.0.1', ready));

  const staff = await visit('/controls/integrations', 'staff');
  const dialog = staff.getByRole('alertdialog');
  await screen(staff).getByText('WEBHOOKS').click();
  await screen(staff).getByRole('button', { name: 'Add' }).click();
  await screen(staff)
    .getByLabel('Url')
    .fill(`http://127.0.0.1:${(receiver.address() as AddressInfo).port}/told`);
  await screen(staff).getByLabel('Name').fill('our mailing list');
  await screen(staff).getByLabel('Password').fill('sesame');
  await screen(staff).locator('ion-select').click();
  await dialog.getByRole('radio', { name: 'feedback' }).click();
  await dialog.getByRole('button', { name: 'Select' }).click();
  await screen(staff).getByRole('button', { name: 'Test' }).click();
  await expect(dialog).toContainText('Test Complete{"thanks":true}');
  await dialog.getByRole('button', { name: 'OK' }).click();
  expect(told[0].body).toMatchObject({ uid: 'test', feedback: 'test', password: 'sesame' });
  expect(told[0].headers).not.toContain('authorization');
  await screen(staff).getByRole('button', { name: 'Add' }).click();
  await dialog.getByRole('button', { name: 'Add' }).click();
  await expect(screen(staff).getByText('our mailing list')).toBeVisible();

  const customer = await visit('/feedback/add', 'customer');
  await screen(customer).getByRole('textbox', { name: 'Feedback' }).fill('The new mats are lovely.');
  await screen(customer).getByRole('button', { name: 'Send', exact: true }).click();
  await expect.poll(() => told[1]?.body).toMatchObject({ feedback: 'The new mats are lovely.', password: 'sesame' });

  // What staff type in as a key is not seen again.
  await open(staff, '/setupTwilio');
  await screen(staff).getByLabel('Account Auth Token').fill('secret-token');
  await screen(staff).getByRole('button', { name: 'Set Twilio Configs' }).click();
  await expect(dialog).toContainText('Saved twilio configuration');
  await staff.reload();
  await expect(screen(staff).getByPlaceholder('stored; type to replace it')).toHaveValue('');
  receiver.close();
});
