import { inject, Injectable, NgZone } from '@angular/core';
import { combineLatest } from 'rxjs';

import { type LocationRecord } from '../../../records/location';
import type { OpeningHoursDay, OpeningHoursSplit } from '../../../records/opening-hours';
import { MINUTE } from '../../../rules/duration';
import { servingLocation } from '../../../rules/locations';
import { type OpeningState, openingState } from '../../../rules/opening-state';
import { atTimeOfDay, deviceZone, relative, show } from '../../../rules/time';
import { AuthService } from '../auth/auth.service';
import { LocationService } from '../location/location.service';

/** Whether the location that serves this user is open: the active one, for visitors the first. */
@Injectable({ providedIn: 'root' })
export class OpencloseService implements OpeningState {
  private readonly places = inject(LocationService);

  /** Nobody is kept from buying before the hours are known. */
  open = true;
  preOpen = false;
  closed = true;
  withinsplit = false;
  todayOpen: Date | null = null;
  todayClose: Date | null = null;
  todaySplitStart: Date | null = null;
  todaySplitEnd: Date | null = null;
  loading = true;
  openingHours: OpeningHoursDay[] = [];
  openingHoursSplits: (OpeningHoursSplit | null)[] = [];
  locationTimeZone: string | null = null;
  private location: LocationRecord | null = null;

  constructor() {
    const zone = inject(NgZone);
    combineLatest([inject(AuthService).user, this.places.changed]).subscribe(([user]) => {
      const id = servingLocation(this.places.locations, user && (user.activeLocation ?? this.location?.id));
      this.loading &&= this.places.loading; // a deleted location has no hours to wait for, nor has a business without any
      if (id) this.setupLocationHours(id);
    });
    // A minute that begins is all that changes the state, so the screens rest in between.
    const nextMinute = () =>
      setTimeout(
        () => {
          zone.run(() => this.checkOpenClose());
          nextMinute();
        },
        MINUTE - (Date.now() % MINUTE),
      );
    zone.runOutsideAngular(nextMinute);
  }

  setupLocationHours(lid: string): void {
    const location = this.places.returnLocationObjectFromId(lid);
    if (!location) return;
    this.location = location;
    this.openingHours = location.openingHours ?? [];
    this.openingHoursSplits = location.openingHoursSplits ?? [];
    this.locationTimeZone = location.openingHoursTz;
    this.checkOpenClose();
  }

  checkOpenClose(): void {
    if (this.location) Object.assign(this, openingState(this.location, new Date()));
  }

  /** A time of day at the location, such as "09 00 am AEST". */
  returnFormattedMoment(time: string | null | undefined): string {
    return time ? show(atTimeOfDay(new Date(), time, this.locationTimeZone), 'zoneTime', this.locationTimeZone) : '';
  }

  get time(): string {
    return show(new Date(), 'clock', this.locationTimeZone);
  }

  // ---- @public: agreed names that no screen asks for yet ----

  get localtime(): string {
    return show(new Date(), 'clock', deviceZone());
  }

  get tillOpen(): string | null {
    return this.todayOpen && relative(this.todayOpen, new Date());
  }

  get tillClose(): string | null {
    return this.todayClose && relative(this.todayClose, new Date());
  }
}
