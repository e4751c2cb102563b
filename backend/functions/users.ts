import { userPath, type UserRecord } from '../../src/records/user';
import { HttpError } from '../http';
import { text, type Route } from './route';

const ADDRESS = /^[^\s@<>()[\]\\,;:"]+@([a-z\d-]+\.)+[a-z]{2,}$/i;
const words = (value: unknown) => (typeof value === 'string' && value.trim() ? value.trim() : null);

export const USER_ROUTES: Route[] = [
  {
    method: 'POST',
    path: '/users/checkPasswordUnknown',
    caller: 'anybody',
    // An address without an account gets the same answer as an ordinary one.
    answer({ body }, { accounts, own }) {
      const account = accounts.find(text(body, 'email').toLowerCase());
      return !!account && own.read<UserRecord>(userPath(account.uid))?.passwordUnknown === true;
    },
  },
  {
    method: 'POST',
    path: '/webhooks/endpoints/create_user',
    caller: 'staff',
    async answer({ body }, { accounts, own }) {
      const user = (body['user'] ?? {}) as Record<string, unknown>;
      const email = text(user, 'email').toLowerCase();
      if (!ADDRESS.test(email)) throw new HttpError(400, 'The email address is badly formatted.');
      if (accounts.find(email)) throw new HttpError(409, 'The email address is already in use by another account.');
      const password = words(user['password']);
      const uid = await accounts.create({
        email,
        // Nobody knows this one: the customer chooses another through the reset mail.
        password: password ?? crypto.randomUUID() + crypto.randomUUID(),
        displayName: words(user['displayName']) ?? undefined,
      });
      await own.merge(userPath(uid), {
        phone: words(user['phoneNumber']),
        import: true,
        source: words(body['source']) ?? 'manual',
        passwordUnknown: !password,
      });
      return { uid };
    },
  },
];
