import { Component, inject } from '@angular/core';
import { takeUntilDestroyed } from '@angular/core/rxjs-interop';
import { combineLatest } from 'rxjs';

import { LOCATION, type LocationRecord } from '../../../records/location';
import {
  blankSplits,
  blankWeek,
  DEFAULT_OPENING_HOURS,
  type DefaultOpeningHours,
  type OpeningHoursDay,
} from '../../../records/opening-hours';
import { closedAllDay, closesBeforeOpening } from '../../../rules/opening-state';
import { mergedList, same } from '../../../rules/same';
import { AuthService } from '../../services/auth/auth.service';
import { Database } from '../../services/database/database.service';
import { LocationService } from '../../services/location/location.service';
import { Overlays } from '../../services/overlays/overlays.service';
import { StaffDisplayService } from '../../services/staffDisplay/staffDisplay.service';
import { type Option, UiFeedbackService } from '../../services/uiFeedback/uiFeedback.service';
import { guardDraft, Unsaved } from '../../services/unsaved/unsaved.service';

@Component({ standalone: false, templateUrl: './details-hours-set.page.html' })
export class DetailsHoursSetPage {
  readonly auth = inject(AuthService);
  readonly places = inject(LocationService);
  private readonly database = inject(Database);
  private readonly overlays = inject(Overlays);
  private readonly staffDisplay = inject(StaffDisplayService);
  private readonly ui = inject(UiFeedbackService);
  private readonly unsaved = inject(Unsaved);
  readonly closedAllDay = closedAllDay;
  readonly closesBeforeOpening = closesBeforeOpening;

  /** A location's id, or "default" for the week that new locations copy. */
  subjectLocation = 'default';
  storeLocation: LocationRecord | undefined;
  /** Copies: nothing changes elsewhere before it is saved. */
  openingHours: OpeningHoursDay[] = [];
  openingHoursSplits = blankSplits();
  private defaultOpeningHours: OpeningHoursDay[] | undefined;
  /** How the form was filled. */
  private before = { openingHours: this.openingHours, openingHoursSplits: this.openingHoursSplits };

  constructor() {
    guardDraft(() => !same(this.before, { openingHours: this.openingHours, openingHoursSplits: this.openingHoursSplits }));
    const defaults = this.database.live<DefaultOpeningHours>(DEFAULT_OPENING_HOURS.path);
    combineLatest([this.auth.user, this.places.changed, defaults])
      .pipe(takeUntilDestroyed())
      .subscribe(([user, , stored]) => {
        this.defaultOpeningHours = stored?.openingHours;
        if (!user || this.places.loading || this.openingHours.length) return;
        this.setSubjectLocationOpeningHours(this.auth.getCurrentActiveLocationLid() ?? 'default');
      });
  }

  setSubjectLocationOpeningHours(subject: string): void {
    const location = this.places.returnLocationObjectFromId(subject);
    const week = location ? location.openingHours : this.defaultOpeningHours;
    this.subjectLocation = location ? subject : 'default';
    this.openingHours = week?.length === 7 ? structuredClone(week) : blankWeek();
    if (location) {
      this.storeLocation = location;
      this.openingHoursSplits = structuredClone(location.openingHoursSplits) ?? blankSplits();
    }
    this.before = structuredClone({ openingHours: this.openingHours, openingHoursSplits: this.openingHoursSplits });
  }

  async choose(subject: string): Promise<void> {
    const { subjectLocation } = this;
    this.subjectLocation = subject; // as its row shows it already
    if (await this.unsaved.mayLeave()) this.setSubjectLocationOpeningHours(subject);
    else this.subjectLocation = subjectLocation;
  }

  subjects(): Option<string>[] {
    const places = this.places.locations.map(({ id, name, openingHoursTz }) => ({
      value: id as string,
      label: `${name} - '${openingHoursTz}' TZ`,
    }));
    return [...places, { value: 'default', label: 'Default' }];
  }

  disableSave(): boolean {
    return !this.openingHours.length || this.openingHours.some(closesBeforeOpening);
  }

  async manageSplit(weekday: number): Promise<void> {
    const answer = await this.overlays.openModal(
      () => import('../details-hours-set-split/details-hours-set-split.page').then((file) => file.DetailsHoursSetSplitPage),
      { existingSplit: this.openingHoursSplits[weekday], timezone: this.storeLocation?.openingHoursTz },
    );
    if (answer) this.openingHoursSplits[weekday] = answer.role === 'save' ? answer.data : null;
  }

  async handleSaveHours(): Promise<void> {
    await this.ui.report(this.save(), ['Saved', 'Saved opening hours.']);
  }

  /** The page may have been open for long: days that were not changed here stay as others have stored them since. */
  private async save(): Promise<void> {
    const { subjectLocation, before } = this;
    const location = this.places.returnLocationObjectFromId(subjectLocation);
    const week = location ? location.openingHours : this.defaultOpeningHours;
    const openingHours = mergedList(this.openingHours, before.openingHours, week ?? []);
    const openingHoursSplits = mergedList(this.openingHoursSplits, before.openingHoursSplits, location?.openingHoursSplits ?? []);
    if (subjectLocation === 'default') await this.database.replace(DEFAULT_OPENING_HOURS.path, { openingHours });
    else await this.database.update(`${LOCATION.path}/${subjectLocation}`, { openingHours, openingHoursSplits });
    this.setSubjectLocationOpeningHours(subjectLocation);
    if (this.staffDisplay.staffDisplay?.setupOpeningHours) await this.staffDisplay.write({ setupOpeningHours: false });
  }
}
