import { mkdtempSync, rmSync } from 'node:fs';
import { createServer, type Server } from 'node:http';
import type { AddressInfo } from 'node:net';
import { tmpdir } from 'node:os';
import { join } from 'node:path';
import { initializeApp } from 'firebase/app';
import * as sdk from 'firebase/auth';
import type { Message } from '../context';
import { openAccounts, type AccountService } from './accounts';
import { isPassword } from './passwords';

const folder = mkdtempSync(join(tmpdir(), 'accounts-'));
const mails: Omit<Message, 'at'>[] = [];
let server: Server;
let service: AccountService;
let address = '';

const open = () => (service = openAccounts(folder, 'demo', { address, outbox: { send: (mail) => mails.push(mail) } }));

beforeAll(async () => {
  server = createServer((request, response) => {
    const url = new URL(request.url!, address);
    const [, handle] = service.areas().find(([prefix]) => url.pathname.startsWith(prefix))!;
    void handle(request, response, url);
  }).listen(0, '127.0.0.1');
  await new Promise((resolve) => server.once('listening', resolve));
  address = `http://127.0.0.1:${(server.address() as AddressInfo).port}`;
  open();
});

afterAll(async () => {
  server.close();
  await service.close();
  rmSync(folder, { recursive: true });
});

let browsers = 0;
function browser(): sdk.Auth {
  const app = initializeApp({ apiKey: 'local', projectId: 'demo' }, `browser ${++browsers}`);
  const auth = sdk.initializeAuth(app, { errorMap: sdk.debugErrorMap });
  sdk.connectAuthEmulator(auth, address, { disableWarnings: true });
  return auth;
}

const linkOf = (mail: { body: string }) => /http:\S+/.exec(mail.body)![0];
const codeOf = (mail: { body: string }) => sdk.parseActionCodeURL(linkOf(mail))!.code;

it('signs up, in and on after a restart', async () => {
  const done: string[] = [];
  service.accounts.onCreated(async ({ email }) => void done.push(email));
  const auth = browser();
  const { user } = await sdk.createUserWithEmailAndPassword(auth, 'Ann@Example.com', 'secret1');
  expect(done).toEqual(['ann@example.com']);
  await sdk.updateProfile(user, { displayName: 'Zoë' });
  await service.close();
  open();
  const token = await user.getIdToken(true);
  await user.reload();
  expect(user).toMatchObject({ email: 'ann@example.com', displayName: 'Zoë', emailVerified: false });
  expect(await service.verify(token)).toMatchObject({ uid: user.uid, token: { email: 'ann@example.com', email_verified: false } });
  expect((await sdk.signInWithEmailAndPassword(browser(), 'ANN@example.com', 'secret1')).user.uid).toBe(user.uid);
});

it.each([
  ['auth/email-already-in-use', (auth: sdk.Auth) => sdk.createUserWithEmailAndPassword(auth, 'ann@example.com', 'secret1')],
  ['auth/weak-password', (auth: sdk.Auth) => sdk.createUserWithEmailAndPassword(auth, 'bob@example.com', 'short')],
  ['auth/invalid-email', (auth: sdk.Auth) => sdk.createUserWithEmailAndPassword(auth, 'bob', 'secret1')],
  ['auth/invalid-credential', (auth: sdk.Auth) => sdk.signInWithEmailAndPassword(auth, 'ann@example.com', 'secret2')],
  ['auth/invalid-credential', (auth: sdk.Auth) => sdk.signInWithEmailAndPassword(auth, 'nobody@example.com', 'secret1')],
  ['auth/invalid-action-code', (auth: sdk.Auth) => sdk.applyActionCode(auth, 'made-up')],
  ['auth/operation-not-allowed', (auth: sdk.Auth) => sdk.fetchSignInMethodsForEmail(auth, 'ann@example.com')],
])('refuses with %s', async (code, call) => {
  await expect(call(browser())).rejects.toMatchObject({ code });
});

it('ends every other sign-in with a new password, by change or by mail', async () => {
  const [here, there] = [browser(), browser()];
  const { user } = await sdk.createUserWithEmailAndPassword(here, 'cat@example.com', 'secret1');
  const other = (await sdk.signInWithEmailAndPassword(there, 'cat@example.com', 'secret1')).user;
  const oldToken = await other.getIdToken();
  await sdk.sendPasswordResetEmail(here, 'cat@example.com');
  const early = codeOf(mails.at(-1)!);

  await sdk.updatePassword(user, 'secret2');
  await user.getIdToken(true);
  await expect(other.getIdToken(true)).rejects.toMatchObject({ code: 'auth/user-token-expired' });
  await expect(service.verify(oldToken)).rejects.toMatchObject({ status: 401 });
  await expect(sdk.confirmPasswordReset(there, early, 'secret3')).rejects.toMatchObject({ code: 'auth/invalid-action-code' });

  await sdk.sendPasswordResetEmail(there, 'Cat@example.com');
  const code = codeOf(mails.at(-1)!);
  expect(await sdk.verifyPasswordResetCode(there, code)).toBe('cat@example.com');
  await expect(sdk.confirmPasswordReset(there, code, 'short')).rejects.toMatchObject({ code: 'auth/weak-password' });
  const both = [sdk.confirmPasswordReset(there, code, 'secret3'), sdk.confirmPasswordReset(there, code, 'secret4')];
  expect((await Promise.allSettled(both)).map(({ status }) => status).sort()).toEqual(['fulfilled', 'rejected']);
  await expect(user.getIdToken(true)).rejects.toMatchObject({ code: 'auth/user-token-expired' });
});

it('confirms and changes an address through the mail that goes to it', async () => {
  const auth = browser();
  const { user } = await sdk.createUserWithEmailAndPassword(auth, 'dan@example.com', 'secret1');
  await sdk.sendEmailVerification(user);
  const code = codeOf(mails.at(-1)!);
  await sdk.applyActionCode(auth, code);
  await user.reload();
  expect(user.emailVerified).toBe(true);
  await expect(sdk.applyActionCode(auth, code)).rejects.toMatchObject({ code: 'auth/invalid-action-code' });

  await sdk.verifyBeforeUpdateEmail(user, 'dan2@example.com');
  expect(mails.at(-1)!.to).toBe('dan2@example.com');
  await sdk.applyActionCode(auth, codeOf(mails.at(-1)!));
  expect(service.accounts.find('dan@example.com')).toBeNull();
  await sdk.signInWithEmailAndPassword(auth, 'dan2@example.com', 'secret1');
  await sdk.deleteUser(auth.currentUser!);
  expect(service.accounts.find('dan2@example.com')).toBeNull();
});

it('asks for the password again before sensitive changes, and ends old tokens and codes', async () => {
  const auth = browser();
  const { user } = await sdk.createUserWithEmailAndPassword(auth, 'eve@example.com', 'secret1');
  await sdk.sendPasswordResetEmail(auth, 'eve@example.com');
  vi.useFakeTimers({ toFake: ['Date'], now: Date.now() + 3_601_000 });
  try {
    await expect(sdk.confirmPasswordReset(auth, codeOf(mails.at(-1)!), 'secret2')).rejects.toMatchObject({
      code: 'auth/expired-action-code',
    });
    await user.getIdToken(true);
    expect(service.accounts.lastActive(user.uid)).toEqual(new Date());
    await expect(sdk.updatePassword(user, 'secret2')).rejects.toMatchObject({ code: 'auth/requires-recent-login' });
    await sdk.reauthenticateWithCredential(user, sdk.EmailAuthProvider.credential('eve@example.com', 'secret1'));
    await sdk.updatePassword(user, 'secret2');
  } finally {
    vi.useRealTimers();
  }
});

it('slows down guessing, and a reset ends the pause', async () => {
  const auth = browser();
  await service.accounts.create({ email: 'fay@example.com', password: 'secret1' });
  const guess = () => sdk.signInWithEmailAndPassword(auth, 'fay@example.com', 'guess').catch((error: sdk.AuthError) => error.code);
  expect((await Promise.all(Array.from({ length: 12 }, guess))).filter((code) => code === 'auth/too-many-requests')).toHaveLength(2);
  await sdk.sendPasswordResetEmail(auth, 'fay@example.com');
  await sdk.confirmPasswordReset(auth, codeOf(mails.at(-1)!), 'secret2');
  await sdk.signInWithEmailAndPassword(auth, 'fay@example.com', 'secret2');
});

it('refuses a crowd at the door, and lets people in again once it is gone', async () => {
  const quick = ['2', '1', '1', 'salt', Buffer.alloc(32).toString('base64url')].join(':');
  const answers = await Promise.allSettled(Array.from({ length: 1000 }, () => isPassword('guess', quick)));
  const refused = answers.filter(({ status }) => status === 'rejected');
  expect(refused.length).toBeGreaterThan(800);
  expect(refused[0]).toMatchObject({ reason: { status: 503 } });
  expect(await isPassword('guess', quick)).toBe(false);
});

it('accepts no token of another kind, hand or project', async () => {
  const { user } = await sdk.createUserWithEmailAndPassword(browser(), 'guy@example.com', 'secret1');
  const token = await user.getIdToken();
  const [, claims, signature] = token.split('.');
  const unsigned = `${Buffer.from('{"alg":"none"}').toString('base64url')}.${claims}.`;
  const foreign = openAccounts(join(folder, 'other'), 'demo', { address, outbox: { send: () => {} } });
  expect(await service.verify('')).toBeNull();
  for (const bad of ['x', unsigned, unsigned + signature, user.refreshToken]) {
    await expect(service.verify(bad)).rejects.toMatchObject({ status: 401 });
  }
  await expect(foreign.verify(token)).rejects.toMatchObject({ status: 401 });
  await foreign.close();
});

it('lets somebody in who signed in lately, and newcomers, however many strangers try at once', async () => {
  await sdk.createUserWithEmailAndPassword(browser(), 'regular@example.com', 'secret1');
  const answers: string[] = [];
  const cheap = ['16384:8:1:salt', Buffer.alloc(32).toString('base64url')].join(':');
  const strangers = Array.from({ length: 200 }, (_, index) =>
    isPassword(`${index}`, cheap).then(
      () => answers.push('stranger'),
      () => answers.push('refused'),
    ),
  );
  await sdk.signInWithEmailAndPassword(browser(), 'regular@example.com', 'secret1');
  await sdk.createUserWithEmailAndPassword(browser(), 'newcomer@example.com', 'secret1');
  expect(answers.filter((answer) => answer === 'refused').length).toBe(48);
  expect(answers.length).toBeLessThan(200); // the others still wait
  await Promise.all(strangers);
}, 120_000);
