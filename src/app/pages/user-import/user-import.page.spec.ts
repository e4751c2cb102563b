import { showPage } from '../../testing';
import { UserImportPageModule } from './user-import.module';
import { UserImportPage } from './user-import.page';

const ROUTE = '/webhooks/endpoints/create_user';

test('asks for an address, and for a phone with its country if any', async () => {
  const { page } = await showPage(UserImportPageModule, UserImportPage);
  const accepts = (email: string, phoneNumber: string | null) => Object.assign(page.user, { email, phoneNumber }) && page.valid;
  const phones = [null, '', '+61412345678', '+123456789012345', '0412345678', '61 412', '1234567890123456'];
  expect(phones.map((phone) => accepts('eva@example.com', phone))).toEqual([true, true, true, true, false, false, false]);
  expect(['', 'eva@example'].map((email) => accepts(email, '61412345678'))).toEqual([false, false]);
});

test('the form is free for the next one; what was refused comes back unless somebody types there', async () => {
  const sent: unknown[] = [];
  const refuse = (body: unknown) => {
    sent.push(body);
    throw new Error('The email address is already in use by another account.');
  };
  const { page, said } = await showPage(UserImportPageModule, UserImportPage, {}, {}, { cloud: { [ROUTE]: refuse } });
  Object.assign(page.user, { email: 'eva@example.com', password: '' });
  const first = page.addUser();
  expect(page.user.email).toBe('');
  await first;
  expect(sent).toEqual([
    { user: expect.objectContaining({ email: 'eva@example.com', password: null, emailVerified: false }), source: 'manual' },
  ]);
  expect([page.user.email, said.at(-1)]).toEqual(['eva@example.com', expect.stringContaining('already in use')]);
  const second = page.addUser();
  page.user.email = 'tom@';
  await second;
  expect(page.user.email).toBe('tom@');
});
