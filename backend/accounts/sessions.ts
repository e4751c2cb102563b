import type { Claims, Tokens } from './tokens';
import { SignInError, type Directory, type StoredAccount } from './directory';

const LIFE = 3600;
/** Password, address and deletion ask for a password that was entered within this many seconds. */
const RECENT = 300;

export interface Holder {
  account: StoredAccount;
  /** When the password was entered, in seconds; renewals keep it. */
  signedInAt: number;
}

/** The tokens that a signed-in browser keeps. */
export class Sessions {
  constructor(
    private readonly accounts: Directory,
    private readonly tokens: Tokens,
  ) {}

  async start(account: StoredAccount, signedInAt = Math.floor(Date.now() / 1000)): Promise<object> {
    return {
      localId: account.uid,
      email: account.email,
      ...names(account),
      idToken: await this.idToken(account, signedInAt),
      refreshToken: await this.tokens.sign('renewal', { sub: account.uid, sv: account.sv, auth_time: signedInAt }),
      expiresIn: String(LIFE),
    };
  }

  /** The refresh token stays the same: two tabs that renew at once would sign each other out. */
  async renew(refreshToken: unknown): Promise<object> {
    const { account, signedInAt } = await this.read('renewal', refreshToken);
    await this.accounts.change(account.uid, { lastActive: Date.now() });
    const token = await this.idToken(account, signedInAt);
    return {
      access_token: token,
      refresh_token: refreshToken,
      expires_in: String(LIFE),
      token_type: 'Bearer',
      id_token: token,
      user_id: account.uid,
    };
  }

  holder(idToken: unknown): Promise<Holder> {
    return this.read('sign-in', idToken);
  }

  async recentHolder(idToken: unknown): Promise<Holder> {
    const holder = await this.holder(idToken);
    if (holder.signedInAt < Date.now() / 1000 - RECENT) throw new SignInError('CREDENTIAL_TOO_OLD_LOGIN_AGAIN');
    return holder;
  }

  /** A sign-in that was ended counts as expired: then the SDK signs the user out. */
  private async read(purpose: 'sign-in' | 'renewal', token: unknown): Promise<Holder> {
    const claims = await this.tokens.read(purpose, token);
    if (claims === 'invalid') throw new SignInError(purpose === 'renewal' ? 'TOKEN_EXPIRED' : 'INVALID_ID_TOKEN');
    const account = claims === 'expired' ? null : this.accounts.holder(claims);
    if (claims === 'expired' || !account) throw new SignInError('TOKEN_EXPIRED');
    return { account, signedInAt: Number(claims['auth_time']) };
  }

  private idToken(account: StoredAccount, signedInAt: number): Promise<string> {
    const { uid, email, emailVerified, displayName, sv } = account;
    const claims: Claims = {
      auth_time: signedInAt,
      user_id: uid,
      sub: uid,
      sv,
      ...(displayName && { name: displayName }),
      email,
      email_verified: emailVerified,
      firebase: { identities: { email: [email] }, sign_in_provider: 'password' },
    };
    return this.tokens.sign('sign-in', claims, LIFE);
  }
}

/** Names that are not set are left out of every answer. */
export const names = ({ displayName, photoUrl }: StoredAccount) => ({ ...(displayName && { displayName }), ...(photoUrl && { photoUrl }) });
