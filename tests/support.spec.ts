import { expect, screen, test } from './app';

test('a customer asks in the chat and has his answer, until staff close the matter', async ({ visit }) => {
  const customer = await visit('/support', 'customer');
  await customer.goto('/?ionic:mode=ios#/support'); // the look of iPhones
  const staff = await visit('/supportStaffIndex', 'staff');
  const write = async (page: typeof staff, text: string) => {
    await screen(page).getByRole('textbox', { name: 'Message' }).fill(text);
    await screen(page).getByRole('button', { name: 'Send' }).click();
  };
  const ownWords = screen(customer).getByRole('textbox', { name: 'Message' });
  await expect(ownWords).toHaveAttribute('autocapitalize', 'sentences'); // as phones understand it
  await write(customer, 'Is the sauna <b>free</b>?');
  const request = screen(staff).locator('ion-item-sliding', { hasText: 'Mia Torres' });
  await expect(request).toContainText('"Is the sauna <b>free</b>?"');
  await request.getByText('Mia Torres').click();
  await expect(screen(staff).getByText('Is the sauna <b>free</b>?')).toBeInViewport();

  await write(staff, 'Until seven.');
  await expect(screen(customer).getByText('Until seven.')).toBeInViewport();
  await screen(customer).getByRole('button', { name: 'Appointment' }).click();
  await screen(customer).getByText('Time', { exact: true }).click();
  const days = customer.getByRole('button', { name: / (8|15)$/ });
  const [day, weekLater] = [await days.nth(0).boundingBox(), await days.nth(1).boundingBox()];
  expect(weekLater!.y - day!.y, 'the days lie over each other').toBeGreaterThan(0.9 * day!.height);
  await customer.getByRole('button', { name: 'Done' }).click();
  await screen(customer).getByRole('button', { name: 'Send' }).click();
  await expect(
    screen(staff)
      .getByText(/^time: .* length: 60mins\. location: 418 Sydney Road/)
      .last(),
  ).toBeInViewport();

  await screen(staff).getByRole('button', { name: 'Back' }).click();
  await request.hover();
  await request.getByTitle('Done').click();
  await staff.getByRole('button', { name: 'Yes' }).click();
  await expect(request).toHaveCount(0);
  await expect(screen(customer).getByText('Until seven.')).toBeVisible();
});
