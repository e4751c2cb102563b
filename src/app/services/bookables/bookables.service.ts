import { inject, Injectable } from '@angular/core';
import { firstValueFrom, ReplaySubject } from 'rxjs';

import { BOOKABLE, type Bookable, type BookableWeeklyRecurranceConfig, type ClassItem, readBookable } from '../../../records/bookable';
import { byIndex } from '../../../rules/by-index';
import { expandRules, nextTimes } from '../../../rules/class-dates';
import { AuthService } from '../auth/auth.service';
import { Database } from '../database/database.service';
import { GenerateIdService } from '../generateId/generateId.service';
import { LocationService } from '../location/location.service';

/** Every bookable, in the order of the staff. */
@Injectable({ providedIn: 'root' })
export class BookablesService {
  private readonly auth = inject(AuthService);
  private readonly locations = inject(LocationService);
  private readonly ids = inject(GenerateIdService);
  private readonly arrived = new ReplaySubject<void>(1);

  bookables: Bookable[] = [];
  loading = true;

  constructor() {
    inject(Database)
      .liveList<Bookable>(BOOKABLE.path)
      .subscribe((bookables) => {
        this.bookables = byIndex(bookables).map(readBookable);
        this.loading = false;
        this.arrived.next();
      });
  }

  async waitForBookables(): Promise<Bookable[]> {
    await firstValueFrom(this.arrived);
    return this.bookables;
  }

  /** The dated classes of weekly rules, by the clock of the staff member's own location. */
  returnRecurrancesFromRecConfigArray(rules: readonly BookableWeeklyRecurranceConfig[]): ClassItem[] {
    return expandRules(rules, this.zone, new Date(), this.newId);
  }

  /** By whose clocks its classes may have been made, likeliest first. */
  zonesOf({ availableAt }: Bookable): string[] {
    return [availableAt, ...this.locations.locations.map(({ id }) => id)].map((lid) => this.locations.returnTimeZone(lid));
  }

  readonly newId = (): string => this.ids.generatePushID();

  private get zone(): string {
    return this.locations.returnTimeZone(this.auth.getCurrentActiveLocationLid());
  }

  // ---- @public: agreed names that no screen asks for yet ----

  returnNextTimes(dayIndex: number, startTime: string, duration: number): [Date, Date] {
    return nextTimes(dayIndex, startTime, duration, this.zone, new Date());
  }
}
