import type { Accounts, Context } from '../context';
import type { Caller } from '../firestore/types';
import { HttpError, type Area } from '../http';
import { answerAction } from './action-page';
import { signInCalls } from './calls';
import { Directory } from './directory';
import { MailLinks } from './mail-links';
import { Sessions } from './sessions';
import { Tokens } from './tokens';

export interface AccountService {
  /** For the work of the business: no rules, no tokens. */
  accounts: Accounts;
  areas(): Area[];
  /** Null without a token; a token that is no longer good is refused with 401. */
  verify(token: string | null | undefined): Promise<Caller>;
  close(): Promise<void>;
}

/** The sign-in service of one project. Its folder holds password hashes and the secret of all tokens. */
export function openAccounts(folder: string, project: string, context: Pick<Context, 'address' | 'outbox'>): AccountService {
  const accounts = new Directory(folder);
  const tokens = new Tokens(project, accounts.secret);
  const calls = signInCalls(accounts, new Sessions(accounts, tokens), new MailLinks(accounts, tokens, context));
  return {
    accounts,
    areas: () => [
      ['/identitytoolkit.googleapis.com/', calls.accounts],
      ['/securetoken.googleapis.com/', calls.renewal],
      ['/__/auth/action', answerAction],
    ],
    async verify(token) {
      if (!token) return null;
      const claims = await tokens.read('sign-in', token);
      if (typeof claims === 'string' || !accounts.holder(claims)) throw new HttpError(401, 'The sign-in is no longer valid.');
      return { uid: claims.sub, token: claims };
    },
    close: () => accounts.close(),
  };
}
