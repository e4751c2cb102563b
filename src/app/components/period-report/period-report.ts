import { booleanAttribute, Component, computed, inject, input, output, signal } from '@angular/core';
import type { Subscription } from 'rxjs';

import type { Query, Stored } from '../../../records/stored';
import { addDays, endOfDay, startOfDay } from '../../../rules/time';
import { AuthService } from '../../services/auth/auth.service';
import { Database } from '../../services/database/database.service';
import { LocationService } from '../../services/location/location.service';
import { Pickers } from '../../services/overlays/pickers.service';
import { whileShown } from '../while-shown';

/** The records of a period that staff choose, live, held in a field of the page. */
export class PeriodReport<T extends Stored> {
  private readonly database = inject(Database);
  private readonly pickers = inject(Pickers);
  private readonly auth = inject(AuthService);
  private readonly locations = inject(LocationService);
  private readonly read: () => void;
  startTime: Date | null = null;
  endTime: Date | null = null;
  /** The days begin and end where the business is. */
  zone: string | undefined;
  /** Null until they have arrived. */
  readonly records = signal<T[] | null>(null);

  constructor(path: string, time: keyof T & string, more: Query = {}) {
    this.read = whileShown((): Subscription | undefined => {
      const { startTime, endTime } = this;
      if (!startTime || !endTime) return undefined;
      const within: Query = { where: [[time, '>=', startTime], [time, '<=', endTime]], orderBy: [time], ...more }; // prettier-ignore
      return this.database.liveList<T>(path, within).subscribe((records) => this.records.set(records));
    });
  }

  get fetched(): boolean {
    return this.startTime !== null;
  }

  /** Whether another period was chosen. */
  async choose(): Promise<boolean> {
    this.zone = this.locations.returnTimeZone(this.auth.userObject?.activeLocation);
    const period = await this.pickers.period(this.zone);
    if (period) this.show(period);
    return period !== null;
  }

  /** Whole days up to today. */
  last(days: number): void {
    this.zone = this.locations.returnTimeZone(this.auth.userObject?.activeLocation);
    const now = new Date();
    this.show({ startTime: startOfDay(addDays(now, 1 - days, this.zone), this.zone), endTime: endOfDay(now, this.zone) });
  }

  /** Also for a second list of the same period. */
  show(period: Pick<PeriodReport<T>, 'startTime' | 'endTime'>): void {
    this.startTime = period.startTime;
    this.endTime = period.endTime;
    if (!this.fetched) this.records.set(null);
    this.read();
  }

  clear(): void {
    this.show({ startTime: null, endTime: null });
  }
}

/** The chips over a report: its two ends, the way back, and chips of the page's own. */
@Component({
  selector: 'app-period',
  standalone: false,
  host: { class: 'statusbar' },
  styles: ':host { justify-content: center; }',
  template: `
    @let it = report();
    <ion-chip role="button" (click)="choose()">
      <ion-icon name="calendar" />
      <ion-label>{{ it.startTime ? (named() ? 'Start: ' : '') + (it.startTime | when: format() : it.zone) : 'Select Start' }}</ion-label>
    </ion-chip>
    <ion-chip role="button" (click)="choose()">
      <ion-icon name="calendar" /><ion-label>{{
        it.endTime ? (named() ? 'End: ' : '') + (it.endTime | when: format() : it.zone) : 'Select End'
      }}</ion-label>
    </ion-chip>
    @if (it.fetched) {
      <ion-chip role="button" aria-label="Clear" (click)="clear()"><ion-icon name="close" /></ion-chip>
      <ng-content />
    } @else {
      @for (recent of recents; track recent.name) {
        <ion-chip role="button" outline (click)="last(recent.days)">{{ recent.name }}</ion-chip>
      }
    }
  `,
})
export class PeriodComponent<T extends Stored> {
  readonly report = input.required<PeriodReport<T>>();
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
