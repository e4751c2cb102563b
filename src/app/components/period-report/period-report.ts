import { booleanAttribute, Component, computed, inject, input, output, signal } from '@angular/core';
import { takeUntilDestroyed } from '@angular/core/rxjs-interop';
import { combineLatest, filter, take } from 'rxjs';

import type { Query, Stored } from '../../../records/stored';
import { DAY } from '../../../rules/duration';
import { addDays, endOfDay, startOfDay } from '../../../rules/time';
import { AuthService } from '../../services/auth/auth.service';
import { Database } from '../../services/database/database.service';
import { LocationService } from '../../services/location/location.service';
import { Pickers } from '../../services/overlays/pickers.service';
import { UiFeedbackService } from '../../services/uiFeedback/uiFeedback.service';

const MONTH = 30 * DAY;

/**
 * The records of a period that staff choose, held in a field of the page. They are read once, a month at a time, and of each only what `keep`
 * takes stays in memory: whole records of a good year are a hundred megabytes.
 */
export class PeriodReport<T extends Stored, Kept = T> {
  private readonly database = inject(Database);
  private readonly pickers = inject(Pickers);
  private readonly auth = inject(AuthService);
  private readonly locations = inject(LocationService);
  private readonly ui = inject(UiFeedbackService);
  startTime: Date | null = null;
  endTime: Date | null = null;
  /** Of a period up to today that was chosen by its length. */
  days: number | null = null;
  /** The days begin and end where the business is. */
  zone: string | undefined;
  /** Null until they have arrived. */
  readonly records = signal<Kept[] | null>(null);

  constructor(
    private readonly path: string,
    private readonly time: keyof T & string,
    private readonly keep: (record: T) => Kept,
    private readonly more: Pick<Query, 'idIn'> = {},
  ) {
    // It opens with the last week, once it is known where the business is.
    combineLatest([this.auth.user, this.locations.changed])
      .pipe(
        filter(() => !this.locations.loading),
        take(1),
        takeUntilDestroyed(),
      )
      .subscribe(() => this.last(7));
  }

  get fetched(): boolean {
    return this.startTime !== null;
  }

  /** Whether another period was chosen. */
  async choose(): Promise<boolean> {
    this.zone = this.locations.returnTimeZone(this.auth.getCurrentActiveLocationLid());
    const period = await this.pickers.period(this.zone);
    if (period) this.show(period);
    return period !== null;
  }

  /** Whole days up to today. */
  last(days: number): void {
    this.zone = this.locations.returnTimeZone(this.auth.getCurrentActiveLocationLid());
    const now = new Date();
    this.show({ startTime: startOfDay(addDays(now, 1 - days, this.zone), this.zone), endTime: endOfDay(now, this.zone), days });
  }

  /** Also for a second list of the same period. */
  show({ startTime, endTime, days = null }: { startTime: Date | null; endTime: Date | null; days?: number | null }): void {
    Object.assign(this, { startTime, endTime, days });
    this.records.set(null);
    if (startTime && endTime) void this.load(startTime, endTime);
  }

  clear(): void {
    this.show({ startTime: null, endTime: null });
  }

  private async load(startTime: Date, endTime: Date): Promise<void> {
    if (!(await this.ui.report(this.read(startTime, endTime))) && this.startTime === startTime) this.clear();
  }

  private async read(startTime: Date, endTime: Date): Promise<void> {
    const kept: Kept[] = [];
    for (let from = +startTime; from <= +endTime; from += MONTH) {
      const until = Math.min(from + MONTH, +endTime + 1);
      const found = await this.database.readPeriod<T>(this.path, this.time, new Date(from), new Date(until), this.more);
      if (this.startTime !== startTime || this.endTime !== endTime) return; // another period was chosen meanwhile
      kept.push(...found.map(this.keep));
    }
    this.records.set(kept);
  }
}

/**
 * The chips over a report: the two ends, the way back and periods up to today, and chips of the page's own. Each group stays together.
 */
@Component({
  selector: 'app-period',
  standalone: false,
  host: { class: 'statusbar' },
  styles: `
    :host,
    div {
      display: flex;
      flex-wrap: wrap;
      justify-content: center;
      gap: 8px;
    }
    div:empty {
      display: none;
    }
  `,
  template: `
    @let it = report();
    <div>
      <ion-chip role="button" (click)="choose()">
        <ion-icon name="calendar" />
        <ion-label>{{ it.startTime ? (named() ? 'Start: ' : '') + (it.startTime | when: format() : it.zone) : 'Select Start' }}</ion-label>
      </ion-chip>
      <ion-chip role="button" (click)="choose()">
        <ion-icon name="calendar" /><ion-label>{{
          it.endTime ? (named() ? 'End: ' : '') + (it.endTime | when: format() : it.zone) : 'Select End'
        }}</ion-label>
      </ion-chip>
    </div>
    <div>
      @if (it.fetched) {
        <ion-chip role="button" aria-label="Clear" (click)="clear()"><ion-icon name="close" /></ion-chip>
      }
      @for (recent of recents; track recent.days) {
        @let chosen = it.days === recent.days;
        <ion-chip role="button" [outline]="chosen" [attr.aria-pressed]="chosen" (click)="last(recent.days)">{{ recent.name }}</ion-chip>
      }
    </div>
    @if (it.fetched) {
      <div><ng-content /></div>
    }
  `,
})
export class PeriodComponent<T extends Stored, Kept> {
  readonly report = input.required<PeriodReport<T, Kept>>();
  /** Says of each end which it is. */
  readonly named = input(false, { transform: booleanAttribute });
  readonly format = computed(() => (this.named() ? 'dateTime' : 'short'));
  /** Another period was chosen, or none. */
  readonly changed = output();
  readonly recents = [
    { name: 'Today', days: 1 },
    { name: '7 days', days: 7 },
    { name: '30 days', days: 30 },
  ];

  last(days: number): void {
    this.report().last(days);
    this.changed.emit();
  }

  async choose(): Promise<void> {
    if (await this.report().choose()) this.changed.emit();
  }

  clear(): void {
    this.report().clear();
    this.changed.emit();
  }
}
