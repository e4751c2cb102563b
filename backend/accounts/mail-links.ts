import type { Context } from '../context';
import { SignInError, type Directory, type StoredAccount } from './directory';
import type { Tokens } from './tokens';

const LIFE = 3600;

/** The mails that carry a link, by the name of the SDK's request. */
const MAILS = {
  PASSWORD_RESET: { mode: 'resetPassword', subject: 'Reset your password', purpose: 'choose a new password' },
  VERIFY_EMAIL: { mode: 'verifyEmail', subject: 'Confirm your email address', purpose: 'confirm your email address' },
  VERIFY_AND_CHANGE_EMAIL: {
    mode: 'verifyAndChangeEmail',
    subject: 'Confirm your new email address',
    purpose: 'sign in with this address from now on',
  },
} as const;
export type MailKind = keyof typeof MAILS;
export const isMailKind = (kind: unknown): kind is MailKind => typeof kind === 'string' && Object.hasOwn(MAILS, kind);

export interface MailLink {
  kind: MailKind;
  account: StoredAccount;
  newEmail?: string;
}

/** Mails whose link proves that an address belongs to the reader. */
export class MailLinks {
  constructor(
    private readonly accounts: Directory,
    private readonly tokens: Tokens,
    private readonly context: Pick<Context, 'address' | 'outbox'>,
  ) {}

  async send({ kind, account, newEmail }: MailLink, apiKey: string, continueUrl: unknown): Promise<void> {
    const { mode, subject, purpose } = MAILS[kind];
    const oobCode = await this.tokens.sign('mail', { sub: account.uid, sv: account.sv, kind, ...(newEmail && { newEmail }) }, LIFE);
    const link = new URLSearchParams({ mode, oobCode, apiKey, lang: 'en' });
    if (typeof continueUrl === 'string') link.set('continueUrl', continueUrl);
    this.context.outbox.send({
      kind: 'mail',
      to: newEmail ?? account.email,
      subject,
      body:
        `Follow this link to ${purpose}:\n\n${this.context.address}/__/auth/action?${link}\n\n` +
        'It works once and for one hour. If you did not ask for this mail, you can ignore it.',
    });
  }

  /** The answer to the browser never tells whether an address has an account; its owner learns it here. */
  sendNoAccount(email: string): void {
    this.context.outbox.send({
      kind: 'mail',
      to: email,
      subject: 'Reset your password',
      body: 'Somebody asked for a new password for this address, but it has no account. You may have signed up with another address.',
    });
  }

  /** A code needs no list of used ones: what it allows raises the account's counter or confirms its address, and either ends it. */
  async read(code: unknown): Promise<MailLink> {
    const claims = await this.tokens.read('mail', code);
    if (claims === 'expired') throw new SignInError('EXPIRED_OOB_CODE');
    const account = claims === 'invalid' ? null : this.accounts.holder(claims);
    if (claims === 'invalid' || !account) throw new SignInError('INVALID_OOB_CODE');
    const link = { kind: claims['kind'] as MailKind, account, newEmail: claims['newEmail'] as string | undefined };
    if (link.kind === 'VERIFY_EMAIL' && account.emailVerified) throw new SignInError('INVALID_OOB_CODE');
    return link;
  }
}
