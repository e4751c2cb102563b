import { inject, Injectable, InjectionToken, NgZone } from '@angular/core';
import { Observable, Subject } from 'rxjs';

import type { Query, Stored } from '../../../records/stored';
import { fetchedSource } from './fetched-source';
import { Outgoing } from './outgoing.service';
import type { DataSource, OnceQuery, RecordWrite, Transaction } from './source';

export const OWN_SOURCE = new InjectionToken<DataSource>('own database', {
  providedIn: 'root',
  factory: () => fetchedSource('ownSource'),
});
export const MAKER_SOURCE = new InjectionToken<DataSource>('maker database', {
  providedIn: 'root',
  factory: () => fetchedSource('makerSource'),
});

/**
 * Records by their path. A live read follows the stored state until its subscription ends; `whileShown` and `takeUntilDestroyed` end it
 * with the page.
 */
@Injectable({ providedIn: 'root' })
export class Database {
  protected readonly source = this.connect();
  private readonly zone = inject(NgZone);
  private readonly outgoing = inject(Outgoing);
  private readonly callerChanged = new Subject<void>();
  /** False while the database can't be reached, once that is followed. */
  connected = true;

  constructor() {
    this.zone.runOutsideAngular(() => this.source.onCallerChange(() => this.reopenRefused()));
  }

  protected connect(): DataSource {
    return inject(OWN_SOURCE);
  }

  followConnection(): void {
    this.zone.runOutsideAngular(() => this.source.onConnectionChange((connected) => this.zone.run(() => (this.connected = connected))));
  }

  newId(): string {
    return this.source.newId();
  }

  /** The record with the document's id in `id`, or null while there is none. An id that is empty or holds a slash names no record. */
  live<T extends object>(path: string): Observable<T | null> {
    return this.follow<T | null>(
      isRecordPath(path) ? (next, failed) => this.source.watch(path, (found) => next(found as T | null), failed) : null,
      null,
    );
  }

  liveList<T extends Stored>(path: string, query: Query = {}): Observable<T[]> {
    return this.follow<T[]>((next, failed) => this.source.watchList(path, query, (found) => next(found as T[]), failed), []);
  }

  async read<T extends object>(path: string): Promise<T | null> {
    return isRecordPath(path) ? ((await this.source.read(path)) as T | null) : null;
  }

  async readList<T extends Stored>(path: string, query: Query = {}): Promise<T[]> {
    return (await this.source.readList(path, query)) as T[];
  }

  /** The device keeps nothing of it: thousands of records take a third of the time. Fails without a connection. */
  async readOnce<T extends Stored>(path: string, query: OnceQuery): Promise<T[]> {
    return (await this.source.readOnce(path, query)) as T[];
  }

  /** From a time until before another, in its order. */
  readPeriod<T extends Stored>(
    path: string,
    time: keyof T & string,
    from: Date,
    until: Date,
    query: Pick<Query, 'idIn'> = {},
  ): Promise<T[]> {
    const where: OnceQuery['where'] = [
      [time, '>=', from],
      [time, '<', until],
    ];
    return this.readOnce(path, { where, orderBy: [time], ...query });
  }

  count(path: string, query: Query = {}): Promise<number> {
    return this.source.count(path, query);
  }

  /** Writes the record once, with its new id inside, and answers the id. */
  async add(path: string, record: object, id = this.newId()): Promise<string> {
    await this.replace(`${path}/${id}`, { ...record, id });
    return id;
  }

  replace(path: string, record: object): Promise<void> {
    return this.commit([{ act: 'replace', path, record }]);
  }

  /** Creates the record where there is none. */
  merge(path: string, record: object): Promise<void> {
    return this.commit([{ act: 'merge', path, record }]);
  }

  /** Fails when the record is missing. */
  update(path: string, patch: object): Promise<void> {
    return this.commit([{ act: 'update', path, record: patch }]);
  }

  remove(path: string): Promise<void> {
    return this.commit([{ act: 'remove', path }]);
  }

  /** All writes or none. No document may be written twice. `settled` hears what became of them, however late that is. */
  commit(writes: RecordWrite[], settled?: (error?: Error) => void): Promise<void> {
    const named = writes.every(({ path }) => isRecordPath(path));
    const write = named ? this.source.commit(writes) : Promise.reject<void>(new Error('This record has no valid id.'));
    if (settled) write.then(() => settled(), settled);
    return this.outgoing.follow(writes, write);
  }

  /** The same for who goes on at once, and wants to hear of a refusal however late it comes. */
  deliver(writes: RecordWrite[]): Promise<void> {
    return new Promise((delivered, refused) => {
      this.commit(writes, (error) => (error ? refused(error) : delivered())).catch(() => {}); // it has been told
    });
  }

  /** Reads first, then writes; runs again when somebody else was quicker. Needs a connection. */
  transaction<T>(work: (transaction: Transaction) => Promise<T>): Promise<T> {
    return this.source.transaction(work);
  }

  /**
   * Changes the desk's copy of a record and the customer's own, if he has one. Two writes, because one copy may be gone (archived, account
   * deleted): a missing one does not stop the other, any other refusal is thrown after both were tried.
   */
  async updateCopies(path: string, customerPath: string | null, patch: object, customerPatch = patch): Promise<void> {
    const copies = [this.update(path, patch), ...(customerPath ? [this.update(customerPath, customerPatch)] : [])];
    const results = await Promise.allSettled(copies);
    const refusals = results.flatMap((result) => (result.status === 'rejected' ? [result.reason as Error] : []));
    const serious = refusals.find((error) => !isGone(error));
    if (serious || refusals.length === copies.length) throw serious ?? refusals[0];
  }

  /** Positions as `index`, one write each, so that a record deleted meanwhile does not stop the others. */
  async saveOrder(path: string, list: readonly Stored[]): Promise<void> {
    const results = await Promise.allSettled(list.map(({ id }, index) => this.update(`${path}/${id}`, { index })));
    for (const result of results) if (result.status === 'rejected' && !isMissing(result.reason as Error)) throw result.reason;
  }

  /** A refused listener is dead: call this when the user's rights may have grown. Sign-in and sign-out do it by themselves. */
  reopenRefused(): void {
    this.callerChanged.next();
  }

  private follow<T>(open: ((next: (value: T) => void, failed: (error: Error) => void) => () => void) | null, nothing: T): Observable<T> {
    return new Observable<T>((subscriber) => {
      let close: (() => void) | undefined;
      let refused = false;
      const start = () => {
        refused = false;
        close = open?.(
          (value) => this.zone.run(() => subscriber.next(value)),
          (error) => {
            refused = true;
            if (!isRefusal(error)) console.error(error);
            this.zone.run(() => subscriber.next(nothing));
          },
        );
      };
      if (!open) subscriber.next(nothing);
      this.zone.runOutsideAngular(start);
      const again = this.callerChanged.subscribe(() => refused && this.zone.runOutsideAngular(start));
      return () => {
        again.unsubscribe();
        close?.();
      };
    });
  }
}

/** The database of the maker, opened with its first use. */
@Injectable({ providedIn: 'root' })
export class MakerDatabase extends Database {
  protected override connect(): DataSource {
    return inject(MAKER_SOURCE);
  }
}

const isRecordPath = (path: string): boolean => {
  const parts = path.split('/');
  return parts.length % 2 === 0 && parts.every((part) => part !== '' && part !== 'null' && part !== 'undefined');
};

const codeOf = (error: Error): string => String((error as { code?: unknown }).code ?? '');
const isRefusal = (error: Error): boolean => codeOf(error).endsWith('permission-denied');
const isMissing = (error: Error): boolean => codeOf(error).endsWith('not-found');
/** The rules are asked before the record is looked for, so a record that is gone may also count as refused. */
export const isGone = (error: Error): boolean => isMissing(error) || isRefusal(error);
