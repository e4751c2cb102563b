import type { Comparison, Query } from '../../../records/stored';

export type RecordWrite = { act: 'replace' | 'merge' | 'update'; path: string; record: object } | { act: 'remove'; path: string };

/** What can be read without keeping it. */
export interface OnceQuery extends Pick<Query, 'idIn' | 'limit' | 'startAt'> {
  where: [field: string, comparison: Comparison, value: unknown][];
  orderBy: [field: string];
}

export interface Transaction {
  read<T extends object>(path: string): Promise<T | null>;
  replace(path: string, record: object): void;
  merge(path: string, record: object): void;
  update(path: string, patch: object): void;
  remove(path: string): void;
}

/** Where records come from: the official SDK in the app, the backend's own document core in unit tests. */
export interface DataSource extends AskedSource {
  newId(): string;
}

/** What only the database's client can do. */
export interface AskedSource {
  watch(path: string, next: (record: object | null) => void, failed: (error: Error) => void): () => void;
  watchList(path: string, query: Query, next: (records: object[]) => void, failed: (error: Error) => void): () => void;
  read(path: string): Promise<object | null>;
  readList(path: string, query: Query): Promise<object[]>;
  /** For who reads thousands of records, or moves them elsewhere. Fails without a connection. */
  readOnce(path: string, query: OnceQuery): Promise<object[]>;
  count(path: string, query: Query): Promise<number>;
  /** All writes or none. */
  commit(writes: RecordWrite[]): Promise<void>;
  transaction<T>(work: (transaction: Transaction) => Promise<T>): Promise<T>;
  /** Calls back after every sign-in and sign-out: what was refused before may be allowed now. */
  onCallerChange(changed: () => void): void;
  /** Calls back whenever the connection is lost, and when it is back. */
  onConnectionChange(changed: (connected: boolean) => void): void;
}
