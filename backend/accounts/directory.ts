import { randomBytes } from 'node:crypto';
import { mkdirSync } from 'node:fs';
import { open } from 'lmdb';
import type { Account, Accounts } from '../context';
import { HttpError } from '../http';
import { needRoom } from '../room';
import { hashPassword, NOBODY } from './passwords';
import type { Claims } from './tokens';

/** Times are milliseconds. */
export interface StoredAccount {
  uid: string;
  /** In lower case. */
  email: string;
  emailVerified: boolean;
  displayName: string | null;
  photoUrl: string | null;
  password: string;
  /**
   * Every token carries this counter and dies when it is raised. It starts at the time of creation, so that an account
   * made again under an old id does not revive the sign-ins of the old one.
   */
  sv: number;
  created: number;
  lastSignIn: number;
  lastActive: number;
}

/** A refusal in the words of the sign-in protocol: a code, and a text for the user if the SDK's own does not fit. */
export class SignInError extends HttpError {
  constructor(code: string, text?: string) {
    super(400, text ? `${code} : ${text}` : code);
  }
}

const EMAIL = /^[^\s@]+@[^\s@]+\.[^\s@]+$/;

/** The accounts, in memory and on disk, and what must hold for each: one address each, a password that is hashed. */
export class Directory implements Accounts {
  /** Signs the tokens. It stays with the accounts, or a restart would sign everybody out. */
  readonly secret: Uint8Array;
  private readonly accounts = new Map<string, StoredAccount>();
  private readonly uids = new Map<string, string>();
  private readonly afterCreation: Work[] = [];
  private readonly afterPassword: Work[] = [];
  private readonly disk;
  private readonly saved;

  constructor(private readonly folder: string) {
    mkdirSync(folder, { recursive: true, mode: 0o700 });
    this.disk = open({ path: folder });
    const settings = this.disk.openDB<Uint8Array, string>({ name: 'settings' });
    this.secret = settings.get('secret') ?? randomBytes(32);
    settings.putSync('secret', this.secret);
    this.saved = this.disk.openDB<StoredAccount, string>({ name: 'accounts' });
    for (const { value } of this.saved.getRange()) this.remember(value);
  }

  /** The account of a token, unless its sign-ins were ended since. */
  holder(claims: Claims): StoredAccount | null {
    const account = this.accounts.get(claims.sub);
    return account?.sv === claims.sv ? account : null;
  }

  all(): Account[] {
    return [...this.accounts.values()].map(shown);
  }

  find(email: string): Account | null {
    const account = this.findStored(email);
    return account && shown(account);
  }

  /** With everything that must stay inside the sign-in service. */
  findStored(email: string): StoredAccount | null {
    return this.get(this.uids.get(email.toLowerCase()) ?? '');
  }

  get(uid: string): StoredAccount | null {
    return this.accounts.get(uid) ?? null;
  }

  lastActive(uid: string): Date | null {
    const account = this.accounts.get(uid);
    return account ? new Date(account.lastActive) : null;
  }

  onCreated(work: Work): void {
    this.afterCreation.push(work);
  }

  onPasswordChosen(work: Work): void {
    this.afterPassword.push(work);
  }

  async create(wanted: { uid?: string; email: string; password: string | null; displayName?: string }): Promise<string> {
    needRoom(this.folder);
    const password = wanted.password === null ? NOBODY : await hashPassword(checkedPassword(wanted.password));
    const uid = wanted.uid ?? randomBytes(21).toString('base64url');
    if (this.accounts.has(uid)) throw new SignInError('DUPLICATE_LOCAL_ID');
    const now = Date.now();
    const account: StoredAccount = {
      uid,
      email: this.freeEmail(wanted.email),
      emailVerified: false,
      displayName: wanted.displayName ?? null,
      photoUrl: null,
      password,
      sv: now,
      created: now,
      lastSignIn: now,
      lastActive: now,
    };
    await this.save(account);
    await follow(this.afterCreation, account);
    return uid;
  }

  /** Whoever has read the mail owns the address. */
  async choosePassword(uid: string, password: string): Promise<void> {
    await follow(this.afterPassword, await this.change(uid, { password, emailVerified: true }));
  }

  /** A new address or password ends every older sign-in and every mail link. */
  async change(uid: string, changes: Partial<Omit<StoredAccount, 'uid' | 'sv'>>): Promise<StoredAccount> {
    const account = this.accounts.get(uid);
    if (!account) throw new SignInError('USER_NOT_FOUND');
    const sv = changes.email || changes.password ? Math.max(account.sv + 1, Date.now()) : account.sv;
    const changed = { ...account, ...changes, sv };
    await this.save(changed);
    return changed;
  }

  async remove(uid: string): Promise<void> {
    const account = this.accounts.get(uid);
    if (!account) return;
    this.accounts.delete(uid);
    this.uids.delete(account.email);
    await this.saved.remove(uid);
  }

  /** The address in the form in which it is stored. */
  email(email: unknown): string {
    if (!email) throw new SignInError('MISSING_EMAIL');
    if (typeof email !== 'string' || email.length > 254 || !EMAIL.test(email)) throw new SignInError('INVALID_EMAIL');
    return email.toLowerCase();
  }

  /** The same, if no other account than `uid` has it. */
  freeEmail(email: unknown, uid?: string): string {
    const address = this.email(email);
    const owner = this.uids.get(address);
    if (owner && owner !== uid) throw new SignInError('EMAIL_EXISTS');
    return address;
  }

  close(): Promise<void> {
    return this.disk.close();
  }

  private remember(account: StoredAccount): void {
    const before = this.accounts.get(account.uid);
    if (before) this.uids.delete(before.email);
    this.accounts.set(account.uid, account);
    this.uids.set(account.email, account.uid);
  }

  /** In memory at once, so that no two callers get the same address; done when it is on disk. */
  private async save(account: StoredAccount): Promise<void> {
    this.remember(account);
    await this.saved.put(account.uid, account);
  }
}

export function checkedPassword(password: unknown): string {
  if (!password) throw new SignInError('MISSING_PASSWORD');
  if (typeof password !== 'string' || password.length > 4096) throw new SignInError('INVALID_PASSWORD');
  if (password.length < 6) throw new SignInError('WEAK_PASSWORD', 'Password should be at least 6 characters');
  return password;
}

const shown = ({ uid, email, displayName, created }: StoredAccount): Account => ({ uid, email, displayName, created: new Date(created) });

type Work = (account: Account) => Promise<void>;

async function follow(works: readonly Work[], account: StoredAccount): Promise<void> {
  for (const work of works) {
    await work(shown(account)).catch((error) => console.error(`Work for the account ${account.uid} failed:`, error));
  }
}
