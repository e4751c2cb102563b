import { inject } from '@angular/core';
import { from, map, type Observable, of, startWith, switchMap } from 'rxjs';

import type { OrderStatus } from '../../../records/checkout-settings';
import type { StaffDisplayRecord } from '../../../records/staff-display';
import type { Query, Stored } from '../../../records/stored';
import { nextStatus, statusCounts } from '../../../rules/workflow';
import { AuthService } from '../../services/auth/auth.service';
import { Database } from '../../services/database/database.service';
import { logged } from '../../services/logged';
import { StaffDisplayService } from '../../services/staffDisplay/staffDisplay.service';
import { UiFeedbackService } from '../../services/uiFeedback/uiFeedback.service';
import { whileShown } from '../while-shown';

export interface DeskRecord extends Stored {
  uid: string | null;
  status: string;
}

export interface DeskDiffers<T> {
  /** The desk's collection; customers keep their copies under the same name. */
  path: string;
  archive: string;
  /** Newest first by this field. */
  time: keyof T & string;
  /** Where the location's counts per status are told. */
  counter: 'orderStatus' | 'subscriptionPaymentStatus' | 'formStatus';
  /** The configured steps; empty until the settings have arrived. */
  statuses: () => readonly OrderStatus[];
}

const SCREENFUL = 16;

/** The records of a location that staff work through the statuses into the archive, held in a field of the page. */
export class StatusDesk<T extends DeskRecord> {
  private readonly database = inject(Database);
  private readonly auth = inject(AuthService);
  private readonly ui = inject(UiFeedbackService);
  private readonly counters = inject(StaffDisplayService);
  private readonly reopen: () => void;
  private query: Query | null = null;
  /** Null until the first answer. */
  records: T[] | null = null;
  /** The one status that is shown; null shows all. */
  status: string | null = null;
  /** The bar with the statuses. */
  searching = false;

  constructor(private readonly differs: DeskDiffers<T>) {
    this.reopen = whileShown(() => {
      let counted = false;
      return this.auth.user
        .pipe(
          switchMap((user) => {
            counted = this.status !== null;
            this.query = user?.activeLocation ? this.listed(user.activeLocation) : null;
            return this.query ? this.follow(this.query) : of({ records: [], whole: false });
          }),
        )
        .subscribe(({ records, whole }) => {
          this.records = records;
          if (!whole) return;
          if (!counted && this.statuses.length) this.tellCounts(records);
          counted = true;
        });
    });
  }

  private listed(location: string): Query {
    const status: Query['where'] = this.status === null ? [] : [['status', '==', this.status]];
    return { where: [['location', '==', location], ...status], orderBy: [`-${this.differs.time}`] };
  }

  /** Hundreds of records take a second to arrive. The newest ones are there before. */
  private follow(query: Query): Observable<{ records: T[]; whole: boolean }> {
    const { path } = this.differs;
    const all = this.database.liveList<T>(path, { ...query, lasting: true }).pipe(map((records) => ({ records, whole: true })));
    if (this.records) return all;
    const newest = this.database.readList<T>(path, { ...query, limit: SCREENFUL }).catch(() => []);
    return from(newest).pipe(switchMap((records) => (records.length ? all.pipe(startWith({ records, whole: false })) : all)));
  }

  private tellCounts(records: readonly T[]): void {
    const counts: Partial<StaffDisplayRecord> = { [this.differs.counter]: statusCounts(this.statuses, records) };
    void logged(this.counters.write(counts));
  }

  get statuses(): readonly OrderStatus[] {
    return this.differs.statuses();
  }

  filterByStatus(name: string | null): void {
    this.status = this.status === name ? null : name;
    this.reopen();
  }

  /** The next step, "archive" after the last one, null for a status that is configured no more. */
  next(record: T): string | null {
    const next = nextStatus(this.statuses, record.status);
    return next === 'archive' ? next : (next?.name ?? null);
  }

  async advance(record: T): Promise<void> {
    const next = this.next(record);
    if (next === 'archive') await this.ui.report(this.archive(record));
    else if (next) await this.change(record, { status: next });
  }

  change(record: T, patch: object): Promise<boolean> {
    return this.ui.report(this.write(record, patch));
  }

  /** On both copies, as far as they are there. */
  write(record: T, patch: object, customerPatch = patch): Promise<void> {
    return this.database.updateCopies(this.differs.path, record.id as string, record.uid, patch, customerPatch);
  }

  /** Before money moves: fails when others have changed what the record said about it, or have archived it. */
  async check(record: T, field: keyof T): Promise<void> {
    const stored = await this.database.read<T>(`${this.differs.path}/${record.id}`);
    if (stored?.[field] !== record[field]) throw new Error('Somebody else has changed this in the meantime. Please look at it again.');
  }

  /** In one step, so that two people at two desks neither lose a record nor archive it twice. The customer's copy stays. */
  archive(record: T): Promise<void> {
    const path = `${this.differs.path}/${record.id}`;
    const place = `${this.differs.archive}/${this.database.newId()}`;
    return this.database.transaction(async (transaction) => {
      const stored = await transaction.read<T>(path);
      if (!stored) return;
      transaction.replace(place, { ...stored, id: record.id });
      transaction.remove(path);
    });
  }

  /** Archives what is listed now and meets one of the ticked conditions. One that cannot be archived does not stop the others. */
  async archiveAll(conditions: (finalStatus: string) => { label: string; meets: (record: T) => boolean }[]): Promise<void> {
    const last = this.statuses.at(-1)?.name;
    if (!last) return;
    const choices = conditions(last);
    const options = choices.map(({ label }) => ({ value: label, label }));
    const ticked = await this.ui.chooseSeveral('Archive All', options, []);
    if (!ticked) return;
    const asked = choices.filter(({ label }) => ticked.includes(label));
    await this.ui.report(this.ui.busy(this.archiveEach((record) => asked.some(({ meets }) => meets(record)))));
  }

  private async archiveEach(chosen: (record: T) => boolean): Promise<void> {
    const records = this.query ? await this.database.readList<T>(this.differs.path, this.query) : [];
    const failures: unknown[] = [];
    for (const record of records.filter(chosen)) await this.archive(record).catch((error: unknown) => failures.push(error));
    if (failures.length) throw failures[0];
  }
}

export const statusDesk = <T extends DeskRecord>(differs: DeskDiffers<T>): StatusDesk<T> => new StatusDesk(differs);
