import { DAY } from '../../src/rules/duration';
import { HttpError, readBody, readJson, sendJson, type Handler } from '../http';
import { checkedPassword, SignInError, type Directory } from './directory';
import { isMailKind, type MailLinks } from './mail-links';
import { hashPassword, isPassword, Tries } from './passwords';
import { names, type Sessions } from './sessions';

const LONGEST_BODY = 20_000;
const LATELY = 90 * DAY;

type Body = Record<string, unknown>;

/** What the sign-in half of the official SDK asks for. */
export function signInCalls(accounts: Directory, sessions: Sessions, links: MailLinks): { accounts: Handler; renewal: Handler } {
  const [signIns, mails] = [new Tries(), new Tries()];
  /** The same for addresses without an account: thousands of them must not push the others out of memory. */
  const [strangers, lostMails] = [new Tries(), new Tries()];

  const calls: Record<string, (body: Body, apiKey: string) => Promise<object>> = {
    async signUp({ email, password }) {
      const uid = await accounts.create({ email: accounts.freeEmail(email), password: checkedPassword(password) });
      return { kind: 'identitytoolkit#SignupNewUserResponse', ...(await sessions.start(accounts.get(uid)!)) };
    },

    async signInWithPassword({ email, password }) {
      if (!email || typeof email !== 'string') throw new SignInError('MISSING_EMAIL');
      if (!password || typeof password !== 'string') throw new SignInError('MISSING_PASSWORD');
      const key = email.toLowerCase();
      const account = accounts.findStored(email);
      pause(account ? signIns : strangers, key);
      const guest = account && account.lastSignIn > Date.now() - LATELY ? 'regular' : 'stranger';
      if (!(await isPassword(password, account?.password, guest)) || !account) throw new SignInError('INVALID_LOGIN_CREDENTIALS');
      signIns.forget(key);
      const now = Date.now();
      const signedIn = await accounts.change(account.uid, { lastSignIn: now, lastActive: now });
      return { kind: 'identitytoolkit#VerifyPasswordResponse', registered: true, ...(await sessions.start(signedIn)) };
    },

    async lookup({ idToken }) {
      const { account } = await sessions.holder(idToken);
      const { uid, email, emailVerified, created, lastSignIn } = account;
      return {
        kind: 'identitytoolkit#GetAccountInfoResponse',
        users: [
          {
            localId: uid,
            email,
            emailVerified,
            ...names(account),
            disabled: false,
            // times must be texts: numbers sign the user out at the next page load
            createdAt: String(created),
            lastLoginAt: String(lastSignIn),
            providerUserInfo: [{ providerId: 'password', rawId: email, federatedId: email, email, ...names(account) }],
          },
        ],
      };
    },

    async update(body) {
      if (body['oobCode']) return confirm(body['oobCode']);
      const { idToken, email, password, displayName, photoUrl } = body;
      const sensitive = email !== undefined || password !== undefined;
      const { account, signedInAt } = await (sensitive ? sessions.recentHolder(idToken) : sessions.holder(idToken));
      const hash = password === undefined ? null : await hashPassword(checkedPassword(password));
      const changed = await accounts.change(account.uid, {
        ...(hash && { password: hash }),
        ...(email !== undefined && { email: accounts.freeEmail(email, account.uid), emailVerified: false }),
        ...(displayName !== undefined && { displayName: shortText(displayName, 200) }),
        ...(photoUrl !== undefined && { photoUrl: shortText(photoUrl, 2000) }),
      });
      return sessions.start(changed, signedInAt);
    },

    async delete({ idToken }) {
      await accounts.remove((await sessions.recentHolder(idToken)).account.uid);
      return {};
    },

    async sendOobCode({ requestType: kind, email, idToken, newEmail, continueUrl }, apiKey) {
      if (!isMailKind(kind)) throw new SignInError('OPERATION_NOT_ALLOWED');
      if (kind === 'PASSWORD_RESET') {
        const address = accounts.email(email);
        const account = accounts.findStored(address);
        pause(account ? mails : lostMails, address);
        if (account) await links.send({ kind, account }, apiKey, continueUrl);
        else if (lostMails.begin('anybody')) links.sendNoAccount(address);
        return { email: address };
      }
      const change = kind === 'VERIFY_AND_CHANGE_EMAIL';
      const { account } = await (change ? sessions.recentHolder(idToken) : sessions.holder(idToken));
      pause(mails, account.email);
      await links.send({ kind, account, ...(change && { newEmail: accounts.freeEmail(newEmail, account.uid) }) }, apiKey, continueUrl);
      return { email: account.email };
    },

    /** Without a new password this is only a question about the code. */
    async resetPassword({ oobCode, newPassword }) {
      const { kind, account, newEmail } = await links.read(oobCode);
      const answer = { email: account.email, requestType: kind, ...(newEmail && { newEmail }) };
      if (newPassword === undefined) return answer;
      if (kind !== 'PASSWORD_RESET') throw new SignInError('INVALID_OOB_CODE');
      const password = await hashPassword(checkedPassword(newPassword));
      // the code may have been used while the password was hashed
      await links.read(oobCode);
      await accounts.choosePassword(account.uid, password);
      signIns.forget(account.email);
      return answer;
    },
  };

  async function confirm(code: unknown): Promise<object> {
    const { kind, account, newEmail } = await links.read(code);
    if (kind === 'PASSWORD_RESET') throw new SignInError('INVALID_OOB_CODE');
    const email = newEmail ? { email: accounts.freeEmail(newEmail, account.uid) } : {};
    const changed = await accounts.change(account.uid, { ...email, emailVerified: true });
    return { localId: changed.uid, email: changed.email, emailVerified: true };
  }

  return {
    accounts: async (request, response, url) =>
      answer(response, async () => {
        if (url.pathname.endsWith('/v2/passwordPolicy')) return PASSWORD_POLICY;
        const name = url.pathname.split('/v1/accounts:')[1] ?? '';
        if (request.method !== 'POST' || !Object.hasOwn(calls, name)) throw new SignInError('OPERATION_NOT_ALLOWED');
        return calls[name](await readJson(request, LONGEST_BODY), url.searchParams.get('key') ?? '');
      }),
    renewal: async (request, response) =>
      answer(response, async () => {
        const form = new URLSearchParams((await readBody(request, LONGEST_BODY)).toString());
        return sessions.renew(form.get('refresh_token'));
      }),
  };
}

const PASSWORD_POLICY = {
  customStrengthOptions: { minPasswordLength: 6, maxPasswordLength: 4096 },
  schemaVersion: 1,
  enforcementState: 'ENFORCE',
  allowedNonAlphanumericCharacters: [],
};

function pause(tries: Tries, key: string): void {
  if (!tries.begin(key)) throw new SignInError('TOO_MANY_ATTEMPTS_TRY_LATER', 'Too many attempts. Please try again in five minutes.');
}

function shortText(value: unknown, limit: number): string | null {
  if (String(value ?? '').length > limit) throw new SignInError('INVALID_ARGUMENT', 'The text is too long.');
  return typeof value === 'string' && value ? value : null;
}

/** The SDK reads errors from one place of the body and takes any other answer for a network failure. */
async function answer(response: Parameters<Handler>[1], work: () => Promise<object>): Promise<void> {
  try {
    sendJson(response, await work());
  } catch (error) {
    if (!(error instanceof HttpError)) throw error;
    const { status, message } = error;
    sendJson(response, { error: { code: status, message, errors: [{ message, domain: 'global', reason: 'invalid' }] } }, status);
  }
}
