import { inject } from '@angular/core';
import { BehaviorSubject, combineLatest, from, interval, map, NEVER, type Observable, of, startWith, switchMap } from 'rxjs';

import type { StaffDisplayRecord } from '../../../records/staff-display';
import type { Query, Stored } from '../../../records/stored';
import { DAY } from '../../../rules/duration';
import { same } from '../../../rules/same';
import { nextStatus, type Step } from '../../../rules/workflow';
import { AuthService } from '../../services/auth/auth.service';
import { Database } from '../../services/database/database.service';
import { logged } from '../../services/logged';
import { StaffDisplayService } from '../../services/staffDisplay/staffDisplay.service';
import { REACTION } from '../../services/uiFeedback/taps';
import { UiFeedbackService } from '../../services/uiFeedback/uiFeedback.service';
import { isLost, soon } from '../../services/unanswered';
import { whileShown } from '../while-shown';

export interface DeskRecord extends Stored {
  location: string | null;
  status: string | null;
  /** The customer; nobody for a guest. */
  uid?: string | null;
}

/** What all listed records have in common. */
type Condition<T> = [field: keyof T & string, comparison: '==', value: unknown];
interface Listed<T> extends Query {
  where: Condition<T>[];
  orderBy: [field: string];
}
interface Found<T> {
  records: T[];
  /** Not only the first ones, which arrive sooner. */
  whole: boolean;
  more?: boolean;
  earlier?: boolean;
}

export interface DeskDiffers<T> {
  path: string;
  archive: string;
  /** Where a customer keeps his copies; absent when there are none. */
  customerPath?: (uid: string) => string;
  /** As in a query: "-time" begins with the newest. */
  orderBy: string;
  /** Whether the page can draw a record. Customers write them themselves, and a malformed one would hide all others. */
  drawable: (record: T) => boolean;
  /** The steps in their order; undefined until the settings have arrived. */
  statuses: () => readonly Step[] | undefined;
  /** Answers when they have arrived, for desks that may be open before. */
  ready?: () => Promise<unknown>;
  /** Where the step after the present one is not simply the next in the list. */
  next?: (statuses: readonly Step[], status: string | null) => Step | 'archive' | null;
  /** Where it is noted how many of the location's records stand at each status. */
  counts: (numbers: number[]) => Partial<StaffDisplayRecord>;
  /** Said when something is refused, in place of the reason. */
  refusal?: string;
}

const SCREENFUL = 16;
/** Tens of thousands, where nobody archives, are more than a connection takes at once. */
const MOST = 500;
/** Each step of archiving makes all open desks look anew. */
const TOGETHER = 100;
/** Longer than the two clicks of one are apart. */
const DOUBLE_CLICK = 600;

function refuseChanged<T>(record: T, stored: T | null, fields: (keyof T)[]): void {
  if (!stored || fields.some((field) => stored[field] !== record[field]))
    throw new Error('Somebody else has changed this in the meantime. Please look at it again.');
}

/** The records of a location that staff work through the statuses into the archive, held in a field of the page. */
export class StatusDesk<T extends DeskRecord> {
  private readonly database = inject(Database);
  private readonly auth = inject(AuthService);
  private readonly ui = inject(UiFeedbackService);
  private readonly counters = inject(StaffDisplayService);
  private readonly reopen: () => void;
  private query: Listed<T> | null = null;
  /** What the shown records answer. */
  private shownQuery: Listed<T> | null = null;
  private most = MOST;
  mayHaveMore = false;
  /** What is missing before the first record, where the oldest stand first. */
  readonly earlier = { mayHaveMore: false, showMore: () => this.showMore() };
  /** While many records are archived the list stands still: drawing it anew for each of them would take most of the time. */
  private readonly archiving = new BehaviorSubject(false);
  /** Whether the list has arrived since something was archived. */
  private readonly answered = new BehaviorSubject(false);
  /** The ids of what has been archived here. */
  private readonly archived = new Set<string | null>();
  /** The ids of what takes no further step for now: it has just had one. */
  private readonly moving = new Set<string | null>();
  /** The ids of what is changed here: whoever does it expects the next record in its place. */
  private readonly changedHere = new Set<string | null>();
  /** Null until the first answer. */
  records: T[] | null = null;
  /** Above 0 while presses are left out, since others have just moved the rows. */
  shifting = 0;
  /** The one status that is shown; null shows all. */
  status: string | null = null;
  /** A condition of the page's own beside the status. */
  private narrowed: Condition<T>[] = [];
  /** The bar with the statuses. */
  searching = false;

  constructor(private readonly differs: DeskDiffers<T>) {
    this.reopen = whileShown(() => {
      let counted = false;
      const days = interval(DAY).pipe(startWith(0)); // what is to come is asked from a time on, and a desk may stay open for weeks
      return combineLatest([this.auth.location, this.archiving, days])
        .pipe(
          switchMap(([location, archiving]): Observable<Found<T>> => {
            if (archiving) return NEVER;
            counted = this.status !== null || this.narrowed.length > 0;
            this.query = location ? this.listed(location) : null;
            return this.query ? this.follow(this.query) : of({ records: [], whole: false });
          }),
        )
        .subscribe(({ records, whole, more = false, earlier = false }) => {
          this.list(this.present(records).filter(this.differs.drawable));
          this.mayHaveMore = more;
          this.earlier.mayHaveMore = earlier;
          this.answered.next(true);
          if (!whole) return;
          if (!counted && this.query) void logged(this.count(this.query));
          counted = true;
        });
    });
  }

  /**
   * Who presses just as others move a row, or take a step with its record, means what stood there before. No step can be taken back. Whoever has
   * asked for another list expects other rows.
   */
  private list(records: T[]): void {
    const before = this.records ?? [];
    const follows = same(this.query, this.shownQuery);
    this.records = records;
    this.shownQuery = this.query;

    const others = (some: T[]) => some.map(({ id }) => id).filter((id) => !this.changedHere.has(id));
    const places = others(records);
    if (follows && others(before).some((id, place) => places[place] !== id)) {
      this.shifting++;
      setTimeout(() => this.shifting--, REACTION);
    }

    const steps = new Map(before.map(({ id, status }) => [id, status]));
    for (const { id, status } of records) if (steps.has(id) && steps.get(id) !== status) this.hold(id);
  }

  private byHand<R>({ id }: T, work: Promise<R>): Promise<R> {
    this.changedHere.add(id);
    return work.finally(() => setTimeout(() => this.changedHere.delete(id), REACTION));
  }

  /** By the database: what arrives first may be only what the device knows already. */
  private async count({ where }: Listed<T>): Promise<void> {
    await this.differs.ready?.();
    const { path, statuses, counts } = this.differs;
    const steps = statuses();
    if (!steps) return;
    const numbers = steps.map(({ name }) => this.database.count(path, { where: [...where, ['status', '==', name]] }));
    await this.counters.write(counts(await Promise.all(numbers)));
  }

  showMore(): void {
    this.most *= 2;
    this.reopen();
  }

  private listed(location: string): Listed<T> {
    const status: Condition<T>[] = this.status === null ? [] : [['status', '==', this.status]];
    return { where: [['location', '==', location], ...this.narrowed, ...status], orderBy: [this.differs.orderBy], limit: this.most };
  }

  private follow(query: Listed<T>): Observable<Found<T>> {
    const { path, orderBy } = this.differs;
    const list = (part: Query = {}) => this.database.liveList<T>(path, { ...query, ...part, lasting: true });
    const full = ({ length }: T[]) => length === query.limit;
    if (!orderBy.startsWith('-')) {
      // What has passed must not keep out what is to come. Which of it stands first is known only when all of it is there.
      const now = [new Date()];
      const lists = [list({ orderBy: [`-${orderBy}`], startAfter: now }), list({ startAt: now })];
      return combineLatest(lists).pipe(
        map(([past, coming]) => ({ records: [...[...past].reverse(), ...coming], whole: true, more: full(coming), earlier: full(past) })),
      );
    }
    const all = list().pipe(map((records) => ({ records, whole: true, more: full(records) })));
    if (this.records) return all;
    // Hundreds of records take a second to arrive. The newest ones are there before.
    const newest = this.database.readList<T>(path, { ...query, limit: SCREENFUL }).catch(() => []);
    return from(newest).pipe(switchMap((records) => (records.length ? all.pipe(startWith({ records, whole: false })) : all)));
  }

  get statuses(): readonly Step[] {
    return this.differs.statuses() ?? [];
  }

  filterByStatus(name: string | null): void {
    this.status = this.status === name ? null : name;
    this.reopen();
  }

  /** Lists only what meets this condition; none lists all. */
  narrow(condition?: Condition<T>): void {
    this.narrowed = condition ? [condition] : [];
    this.reopen();
  }

  next(record: T): Step | 'archive' | null {
    return (this.differs.next ?? nextStatus)(this.statuses, record.status);
  }

  private hold(id: string | null): void {
    this.moving.add(id);
    setTimeout(() => this.moving.delete(id), DOUBLE_CLICK);
  }

  /** A double click moves a record by one step, though its second half finds it on the next one already. So do two people at two desks. */
  async advance(record: T): Promise<void> {
    const { id } = record;
    const next = this.next(record);
    if (!next && this.statuses.length) {
      const message = `There is no status "${record.status}" any more. To go on, give one of the statuses this name again.`;
      await this.ui.presentAlert('Renamed', null, message);
    }
    if (!next || this.moving.has(id)) return;
    this.moving.add(id);
    await (next === 'archive' ? this.archiveOne(record) : this.change(record, { status: next.name }));
    this.hold(id);
  }

  change(record: T, patch: object): Promise<boolean> {
    return this.report(this.write(record, patch));
  }

  report(work: Promise<unknown>): Promise<boolean> {
    return this.ui.report(work, null, this.differs.refusal);
  }

  /** On both copies, as far as they are there. */
  write(record: T, patch: object, customerPatch = patch): Promise<void> {
    return this.byHand(record, this.database.updateCopies(this.pathOf(record), this.copyOf(record), patch, customerPatch));
  }

  private readonly pathOf = ({ id }: T) => `${this.differs.path}/${id}`;
  private readonly copyOf = ({ id, uid }: T) => (this.differs.customerPath && uid ? `${this.differs.customerPath(uid)}/${id}` : null);

  /** Before money moves: fails when others have changed what the record said about it, or have archived it. */
  async check(record: T, ...fields: (keyof T)[]): Promise<void> {
    refuseChanged(record, await this.database.read<T>(this.pathOf(record)), fields);
  }

  /** Writes and checks in one step: on a slow line others may change the record before the write arrives. */
  writeChecked(record: T, patch: object, ...fields: (keyof T)[]): Promise<void> {
    const [path, copy] = [this.pathOf(record), this.copyOf(record)];
    const written = this.database.transaction(async (transaction) => {
      const own = copy && (await transaction.read(copy));
      refuseChanged(record, await transaction.read<T>(path), fields);
      transaction.update(path, patch);
      if (own) transaction.update(copy, patch);
    });
    return this.byHand(record, written);
  }

  /** What staff have taken by hand: not what a card has paid meanwhile. Without a connection it is noted all the same. */
  async writeCash(record: T, patch: object, ...fields: (keyof T)[]): Promise<void> {
    if (navigator.onLine) return this.writeChecked(record, patch, ...fields);
    await this.check(record, ...fields);
    await this.write(record, patch);
  }

  archiveOne(record: T): Promise<boolean> {
    return this.report(this.ui.busyIfSlow(this.byHand(record, this.archive([record]))));
  }

  /**
   * In one step, so that two people at two desks neither lose a record nor archive it twice. What somebody else has changed meanwhile, so
   * that it is no longer `meant`, stays. So do the customers' copies.
   */
  private async archive(records: readonly T[], meant: (record: T) => boolean = () => true): Promise<void> {
    const { path, archive } = this.differs;
    const archived = await this.database.transaction(async (transaction) => {
      const stored = await Promise.all(records.map(({ id }) => transaction.read<T>(`${path}/${id}`)));
      const going = stored.filter((record) => record !== null).filter(meant);
      for (const record of going) {
        transaction.replace(`${archive}/${this.database.newId()}`, record);
        transaction.remove(`${path}/${record.id}`);
      }
      return going;
    });
    for (const { id } of archived) this.archived.add(id);
  }

  /** Asks which of the listed records to archive: those that meet one of the ticked conditions. */
  async archiveAll(conditions: { label: string; meets: (record: T) => boolean }[]): Promise<void> {
    const options = conditions.map(({ label }) => ({ value: label, label }));
    const ticked = await this.ui.chooseSeveral('Archive All', options, []);
    if (ticked) await this.archiveListed((record) => conditions.some(({ label, meets }) => ticked.includes(label) && meets(record)));
  }

  /** Also what is not listed yet. One that cannot be archived does not stop the others. */
  archiveListed(chosen: (record: T) => boolean): Promise<boolean> {
    return this.report(this.ui.busy(this.archiveAndList(chosen)));
  }

  /** Ends when the database has answered for what is left. */
  private async archiveAndList(chosen: (record: T) => boolean): Promise<void> {
    this.archiving.next(true);
    this.answered.next(false);
    const failure = await this.archiveEach(chosen).finally(() => {
      const left = this.present(this.records ?? []);
      this.records = left.length ? left : null; // nobody knows yet whether there are others
      this.archiving.next(false);
    });
    await soon(this.answered, Boolean);
    if (failure) throw failure;
  }

  /** Without what has been archived here, whatever the device still knows. */
  private present(records: T[]): T[] {
    return records.filter(({ id }) => !this.archived.has(id));
  }

  /** Answers why something could not be archived; fails when the connection is lost. */
  private async archiveEach(chosen: (record: T) => boolean): Promise<Error | undefined> {
    const { query } = this; // it stays, whatever the desk shows meanwhile
    if (!query) return;
    const { path, orderBy } = this.differs;
    const meant = (record: T) => query.where.every(([field, , value]) => record[field] === value) && chosen(record);
    const time = orderBy.replace(/^-/, '') as keyof T;
    const failures = new Map<string | null, Error>();
    let startAt: unknown[] | undefined;
    for (let more = true; more;) {
      const listed = await this.database.readOnce<T>(path, { ...query, startAt }); // kept, they would come back to the list for seconds
      const records = listed.filter((record) => meant(record) && !failures.has(record.id));
      for (let first = 0; first < records.length; first += TOGETHER) {
        const some = records.slice(first, first + TOGETHER);
        await this.archive(some, meant).catch(async (refusal: unknown) => {
          if (isLost(refusal)) throw refusal; // each of them alone would wait for the connection as long again
          for (const one of some) await this.archive([one], meant).catch((error: Error) => failures.set(one.id, error));
        });
      }
      const end = [listed.at(-1)?.[time]];
      more = listed.length === query.limit && (records.length > 0 || !same(startAt, end));
      startAt = end;
    }
    return [...failures.values()].at(0);
  }
}

export const statusDesk = <T extends DeskRecord>(differs: DeskDiffers<T>): StatusDesk<T> => new StatusDesk(differs);
