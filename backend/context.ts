import type { Query } from '../src/records/stored';
import type { Documents } from './firestore/types';
import type { CardProvider } from './payments/provider';

/** A record as it was read, with the id of its document. */
export type Kept<T> = T & { id: string };

/**
 * The server's own hand on a database: plain records in, plain records out, dates as `Date`, no access rules.
 * Jobs, HTTP functions, demo data and tests use nothing else.
 */
export interface Records {
  readonly documents: Documents;
  newId(): string;
  read<T extends object>(path: string): Kept<T> | null;
  readList<T extends object>(path: string, query?: Query): Kept<T>[];
  /** The ids alone: hundreds of records that a customer has made large take seconds to read. */
  ids(path: string, query?: Query): string[];
  /** Takes the id first and writes the record once, with `id` inside. Answers the id. */
  add(path: string, record: object): Promise<string>;
  replace(path: string, record: object): Promise<void>;
  merge(path: string, record: object): Promise<void>;
  /** Fails with NOT_FOUND when the document is missing. Dotted field names reach into maps. */
  update(path: string, patch: object): Promise<void>;
  remove(path: string): Promise<void>;
  /** Several writes, all or none. */
  batch(work: (batch: RecordBatch) => void): Promise<void>;
}

export interface RecordBatch {
  replace(path: string, record: object): void;
  merge(path: string, record: object): void;
  update(path: string, patch: object): void;
  /** Adds to a number, whoever else writes the record meanwhile; a missing record or field starts at zero. */
  increment(path: string, field: string, by: number): void;
  remove(path: string): void;
}

/** The clock of jobs and payments: tests can move it ahead. */
export interface Clock {
  now(): Date;
}

export interface Message {
  kind: 'mail' | 'text' | 'push';
  to: string;
  subject: string;
  /** Plain text; addresses in it become links on the outbox page. */
  body: string;
  at: Date;
}

export interface Outbox {
  /** As part of a batch it goes out with the other writes or not at all. */
  send(message: Omit<Message, 'at'>, batch?: RecordBatch): void;
}

export interface Account {
  uid: string;
  email: string;
  displayName: string | null;
  created: Date;
}

/** The accounts of the sign-in service, for functions, jobs and demo data. */
export interface Accounts {
  all(): Account[];
  /** Work that belongs to every new account. A sign-up is answered once it is done; its failure does not undo the account. */
  onCreated(work: (account: Account) => Promise<void>): void;
  /** The same for a password that somebody has chosen through a mail. */
  onPasswordChosen(work: (account: Account) => Promise<void>): void;
  find(email: string): { uid: string; email: string } | null;
  /** Without a password nobody can sign in until one is chosen through a mail. */
  create(account: { uid?: string; email: string; password: string | null; displayName?: string }): Promise<string>;
  remove(uid: string): Promise<void>;
  /** Last time the account renewed its sign-in. */
  lastActive(uid: string): Date | null;
}

/** What every part of the backend that does work for the business is given. */
export interface Context {
  /** The app's own database. */
  own: Records;
  /** The database of the maker. */
  maker: Records;
  accounts: Accounts;
  payments: CardProvider;
  outbox: Outbox;
  clock: Clock;
  /** The address under which browsers reach this backend, without a trailing slash. */
  address: string;
}
