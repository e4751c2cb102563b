import type { Sent } from '../../src/records/cloud-routes';
import { userPath, type UserRecord } from '../../src/records/user';
import { isEmail } from '../../src/rules/email';
import type { Context } from '../context';
import { HttpError } from '../http';
import { id, text, type Answers } from './route';

const words = (value: unknown) => (typeof value === 'string' && value.trim() ? value.trim() : null);

/** The address of a new account, in the form in which it is stored. */
function newAddress(body: Record<string, unknown>, { accounts }: Context): string {
  const email = text(body, 'email').toLowerCase();
  if (!isEmail(email)) throw new HttpError(400, 'The email address is badly formatted.');
  if (accounts.find(email)) throw new HttpError(409, 'The email address is already in use by another account.');
  return email;
}

export const userCalls: Answers<'addUser' | 'addUserPasswordUnset' | 'checkUserPasswordUnset' | 'deleteUser' | 'exchangeUidsForUsers'> = {
  async addUser({ body }, context) {
    const email = newAddress(body, context);
    const password = body['password'];
    if (typeof password !== 'string' || password.length < 6) throw new HttpError(400, 'The password must be 6 characters long or more.');
    return { uid: await context.accounts.create({ email, password, displayName: words(body['displayName']) ?? undefined }) };
  },

  async addUserPasswordUnset({ body }, context) {
    const user = (body['user'] ?? {}) as Record<string, unknown>;
    const email = newAddress(user, context);
    const password = typeof user['password'] === 'string' && user['password'] ? user['password'] : null;
    const uid = await context.accounts.create({ email, password, displayName: words(user['displayName']) ?? undefined });
    await context.own.merge(userPath(uid), {
      phone: words(user['phoneNumber']),
      import: true,
      source: words(body['source']) ?? 'manual',
      passwordUnknown: !password,
    });
    return { uid };
  },

  // An address without an account gets the same answer as an ordinary one.
  checkUserPasswordUnset({ body }, { accounts, own }) {
    const account = accounts.find(text(body, 'email').toLowerCase());
    return !!account && own.read<UserRecord>(userPath(account.uid))?.passwordUnknown === true;
  },

  /** What the business keeps about its sales stays; everything below the user's record goes, above all his roles, and his name on leaderboards. */
  async deleteUser({ body }, { accounts, own, payments }) {
    const path = userPath(id(body, 'uid'));
    const user = own.read<UserRecord>(path);
    if (!user) throw new HttpError(404, 'There is no such user.');
    if (user.stripeCustomerId) await payments.removeCustomer(user.stripeCustomerId);
    await accounts.remove(user.uid);
    const his = (other: string) => other.startsWith(`${path}/`) || other.endsWith(`/leaderboard/${user.uid}`);
    const records = Array.from(own.documents.all(), (document) => document.path).filter(his);
    await own.batch((batch) => {
      for (const other of records) batch.remove(other);
      batch.remove(path);
    });
  },

  exchangeUidsForUsers({ body }, { own }) {
    const uids = Array.isArray(body['uids']) ? body['uids'].filter((uid) => typeof uid === 'string') : [];
    return uids.flatMap((uid) => {
      const user = uid.includes('/') ? null : own.read<UserRecord>(userPath(uid));
      return user ? (JSON.parse(JSON.stringify(user)) as Sent<UserRecord>) : [];
    });
  },
};
