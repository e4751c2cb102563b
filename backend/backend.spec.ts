import { mkdtempSync, rmSync } from 'node:fs';
import { tmpdir } from 'node:os';
import { join } from 'node:path';
import type { FriendEntry } from '../src/records/friend';
import type { Notice } from '../src/records/notice';
import type { UserRecord } from '../src/records/user';
import { startBackend, type Backend } from './backend';
import { DEMO_ACCOUNTS } from './demo/accounts';
import { nameDirector } from './director';
import { Charges } from './payments/charges';

const data = mkdtempSync(join(tmpdir(), 'backend-'));
const start = () => startBackend({ port: 0, data, app: null, demo: true, movableClock: true });
let backend: Backend;

beforeAll(async () => {
  backend = await start();
});
afterAll(async () => {
  await backend.stop();
  rmSync(data, { recursive: true });
});

async function post(path: string, body: object, token?: string): Promise<{ status: number; answer: Record<string, unknown> }> {
  const headers = { 'content-type': 'application/json', ...(token && { authorization: `Bearer ${token}` }) };
  const response = await fetch(backend.address + path, { method: 'POST', headers, body: JSON.stringify(body) });
  return { status: response.status, answer: (await response.json()) as Record<string, unknown> };
}
const call = (route: string, body: object, token?: string) => post(`/functions/stripeExpressApp${route}`, body, token);

async function signIn(email: string, password = 'quellon', how = 'signInWithPassword'): Promise<{ uid: string; token: string }> {
  const { answer } = await post(`/identitytoolkit.googleapis.com/v1/accounts:${how}?key=k`, { email, password, returnSecureToken: true });
  return { uid: String(answer['localId']), token: String(answer['idToken']) };
}
const role = (role: (typeof DEMO_ACCOUNTS)[number]['role']) => signIn(DEMO_ACCOUNTS.find((account) => account.role === role)!.email);

it('has the user record ready when a sign-up is answered', async () => {
  const { uid } = await signIn('New@Example.com', 'secret1', 'signUp');
  expect(backend.context.own.read(`users/${uid}`)).toMatchObject({
    uid,
    email: 'new@example.com',
    stripeCustomerId: null,
    lastPurchase: null,
  });
});

it('lets only staff import users, and knows who has no password yet', async () => {
  const [customer, developer, staff] = await Promise.all([role('customer'), role('developer'), role('staff')]);
  const user = { email: 'Import@example.com', password: null, displayName: 'Ida Port', phoneNumber: '61400000000' };
  const add = (token?: string) => call('/webhooks/endpoints/create_user', { user, source: 'gym list' }, token);
  expect(await add()).toEqual({ status: 401, answer: { message: 'Please sign in first.' } });
  expect(await add('forged')).toMatchObject({ status: 401 });
  expect(await add(customer.token)).toEqual({ status: 403, answer: { message: 'This is for staff only.' } });
  // "developer" alone is no member of the team; this one holds "staff" too.
  await backend.context.own.remove(`users/${developer.uid}/groups/staff`);
  expect(await add(developer.token)).toMatchObject({ status: 403 });

  const { answer } = await add(staff.token);
  expect(backend.context.own.read(`users/${answer['uid']}`)).toMatchObject({
    email: 'import@example.com',
    firstName: 'ida',
    phone: '61400000000',
    import: true,
    source: 'gym list',
  });
  expect(await add(staff.token)).toMatchObject({ status: 409 });
  const unknown = async (email: string) => (await call('/users/checkPasswordUnknown', { email })).answer;
  expect([await unknown('IMPORT@example.com'), await unknown(DEMO_ACCOUNTS[0].email), await unknown('nobody@example.com')]).toEqual([
    true,
    false,
    false,
  ]);

  const accounts = (call: string, body: object) => post(`/identitytoolkit.googleapis.com/v1/accounts:${call}?key=k`, body);
  await accounts('sendOobCode', { requestType: 'PASSWORD_RESET', email: 'import@example.com' });
  const [mail] = (await (await fetch(`${backend.address}/outbox.json`)).json()) as { body: string }[];
  await accounts('resetPassword', { oobCode: /oobCode=([^&]+)/.exec(mail.body)![1], newPassword: 'secret1' });
  expect(await unknown('import@example.com')).toBe(false);
});

it('names directors, with a password for new ones only', async () => {
  const password = await nameDirector(backend.context, 'Owner@example.com');
  expect(await nameDirector(backend.context, 'owner@example.com')).toBeNull();
  const owner = await signIn('owner@example.com', password!);
  const user = { email: 'first@example.com', password: null, displayName: 'First', phoneNumber: null };
  expect(await call('/webhooks/endpoints/create_user', { user, source: 'owner' }, owner.token)).toMatchObject({ status: 200 });
  expect(backend.context.own.readList(`users/${owner.uid}/groups`)).toHaveLength(3);
});

it('makes friends by request and confirmation, and tells who was asked only after that', async () => {
  const [mia, liam] = await Promise.all([role('customer'), role('staff')]);
  const list = async ({ token }: { token: string }) => (await call('/friends/get', {}, token)).answer as unknown as FriendEntry[];
  const friends = async (of: { token: string }) => (await list(of)).map(({ firstName, status }) => [firstName, status]);
  const ask = (email: string) => call('/friend/request', { email, requestMessage: null }, mia.token);
  const { own } = backend.context;

  expect(await ask('nobody@example.com')).toEqual({ status: 404, answer: { message: 'not found' } });
  expect(await ask('CUSTOMER@quellon.example')).toMatchObject({ status: 400 });
  expect(await ask('Staff@quellon.example')).toMatchObject({ status: 200 });
  expect(await ask('staff@quellon.example')).toMatchObject({ status: 409 });
  expect(await friends(liam)).toEqual([['mia', 'request']]);
  const email = 'staff@quellon.example';
  const asked = { uid: email, firstName: null, lastName: null, email, photo: null, status: 'requested' };
  expect(await list(mia)).toEqual([asked]);
  expect(await call('/friend/get', { friendUid: liam.uid }, mia.token)).toMatchObject({ status: 404 });
  await own.replace('users/0', { uid: '0', firstName: 'heir', email }); // of the address
  await own.replace(`friends/${mia.uid}/friends/0`, { id: '0', status: 'confirmed', since: new Date() });
  await call('/friend/delete', { friendUid: email }, mia.token);
  expect([await friends(mia), await friends(liam)]).toEqual([[['heir', 'confirmed']], []]);
  await call('/friend/delete', { friendUid: '0' }, mia.token);

  await ask(email);
  const notices = own.readList<Notice>(`users/${liam.uid}/notices`);
  expect(notices.map(({ body }) => body)).toEqual([expect.stringMatching(/^Mia .*would like to be your friend\.$/)]); // once
  await own.replace(`friends/${mia.uid}/friends/${liam.uid}`, { id: liam.uid, status: 'requested', since: new Date() }); // an older one
  expect(await list(mia)).toEqual([asked]);
  expect(await call('/friend/confirm', { friendUid: liam.uid }, mia.token)).toMatchObject({ status: 404 });
  expect(await call('/friend/confirm', { friendUid: '../x' }, liam.token)).toMatchObject({ status: 404 });
  await call('/friend/confirm', { friendUid: mia.uid }, liam.token);
  expect([await friends(mia), await friends(liam)]).toEqual([[['liam', 'confirmed']], [['mia', 'confirmed']]]);
  expect(own.readList(`users/${mia.uid}/notices`)).toMatchObject([{ body: 'You and Liam Walsh are friends now.', seen: false }]);

  await call('/friend/delete', { friendUid: liam.uid }, mia.token);
  expect([await friends(mia), await friends(liam)]).toEqual([[], []]);
});

it('keeps what it would have sent, newest first, as text and never as markup', async () => {
  backend.context.outbox.send({ kind: 'mail', to: 'a@example.com', subject: 'First', body: 'See http://127.0.0.1/a?b=1&c="x.' });
  backend.context.outbox.send({ kind: 'text', to: '<b>', subject: '<script>alert(1)</script>', body: 'Open (https://example.com/x).' });
  const messages = (await (await fetch(`${backend.address}/outbox.json`)).json()) as { subject: string }[];
  expect(messages.slice(0, 2).map(({ subject }) => subject)).toEqual(['<script>alert(1)</script>', 'First']);
  const page = await (await fetch(`${backend.address}/outbox`)).text();
  expect(page).not.toContain('<script');
  expect(page).toContain('(<a href="https://example.com/x">https://example.com/x</a>).');
  expect(page).toContain('<a href="http://127.0.0.1/a?b=1&amp;c=">http://127.0.0.1/a?b=1&amp;c=</a>&quot;x.');
});

it('moves the clock for tests', async () => {
  const before = backend.context.clock.now().getTime();
  expect((await post('/clock', { advance: 'a day' })).status).toBe(400);
  expect((await post('/clock', { advance: 3_600_000 })).status).toBe(200);
  expect(backend.context.clock.now().getTime() - before).toBeGreaterThanOrEqual(3_600_000);
});

it('keeps everything over a restart, pictures included when the port changes', async () => {
  const { address } = backend;
  await backend.context.own.update('users/demo-customer', { lastName: 'changed' });
  await backend.stop();
  backend = await start();
  expect(backend.address).not.toBe(address);
  const user = backend.context.own.read<UserRecord>('users/demo-customer');
  expect(user?.lastName).toBe('changed');
  const picture = await fetch(user!.photo!);
  expect([picture.status, picture.headers.get('content-type')]).toEqual([200, 'image/svg+xml']);
  expect((await role('customer')).uid).toBe('demo-customer');
});

it('starts and ends while the card provider is silent about a refund', async () => {
  const open = { kind: 'booking', uid: 'ben', paidFor: 'spin', amount: 100, before: 0 };
  await backend.context.own.replace('openRefunds/charge', open);
  await backend.stop();
  const asked = vi.spyOn(Charges.prototype, 'refund').mockReturnValue(new Promise(() => {}));
  backend = await start();
  expect(asked).toHaveBeenCalledOnce();
  await backend.context.own.remove('openRefunds/charge');
  await backend.stop();
  asked.mockRestore();
  backend = await start();
});
