import { inject, Injectable } from '@angular/core';
import { firstValueFrom, of, switchMap, take } from 'rxjs';

import { FEATURES_PATH, FeatureSwitches } from '../../../records/features';
import { StaffDisplayRecord, staffDisplayPath } from '../../../records/staff-display';
import { changesOf } from '../../../rules/same';
import { AuthService } from '../auth/auth.service';
import { Database, isGone } from '../database/database.service';
import { SignInService } from '../firebase/sign-in.service';

/** What waits for staff at the location that they deal with, and which areas the business uses. */
@Injectable({ providedIn: 'root' })
export class StaffDisplayService {
  private readonly database = inject(Database);
  private readonly auth = inject(AuthService);

  /** Null until it arrives, while no location is followed, and for a location without a record. */
  staffDisplay: StaffDisplayRecord | null = null;
  activeLocationStaffDisplay: string | null = null;
  /** As staff are setting them; null until it is known what is stored. */
  features: FeatureSwitches | null = null;
  private savedFeatures: FeatureSwitches = {};

  constructor() {
    inject(SignInService)
      .account.pipe(
        take(1),
        switchMap(() => this.database.live<FeatureSwitches>(FEATURES_PATH)),
      )
      .subscribe((stored) => {
        const set = changesOf(this.features ?? {}, this.savedFeatures);
        this.savedFeatures = stored ?? {};
        this.features = { ...stored, ...set };
      });
    this.auth.location
      .pipe(
        switchMap((location) => {
          this.activeLocationStaffDisplay = location;
          this.staffDisplay = null;
          return location ? this.database.live<StaffDisplayRecord>(staffDisplayPath(location)) : of(null);
        }),
      )
      .subscribe((record) => (this.staffDisplay = record));
  }

  /** Counts of the location's records, told by the screen that has just read them. A location without a record keeps none. */
  async write(counts: Partial<StaffDisplayRecord>): Promise<void> {
    const location = await firstValueFrom(this.auth.location);
    const known = location === this.activeLocationStaffDisplay && this.staffDisplay;
    const changes = changesOf(counts, known || {});
    if (!location || !Object.keys(changes).length) return;
    await this.database.update(staffDisplayPath(location), changes).catch((error: Error) => {
      if (!isGone(error)) throw error;
    });
  }

  async saveFeatures(): Promise<void> {
    const [features, saved] = [this.features ?? {}, this.savedFeatures];
    try {
      await this.database.merge(FEATURES_PATH, changesOf(features, saved));
    } catch (error) {
      [this.features, this.savedFeatures] = [features, saved]; // the database has taken them back, the screen keeps them
      throw error;
    }
  }

  /** The screen behind a counter or a flag has been opened. */
  async seen(field: 'newCustomers' | 'newSubscriptions' | 'setupOpeningHours' | 'setupTheme' | 'setupFeatures'): Promise<void> {
    const location = await firstValueFrom(this.auth.location);
    const record = location ? await this.database.read<StaffDisplayRecord>(staffDisplayPath(location)) : null;
    if (record?.[field]) await this.write({ [field]: typeof record[field] === 'number' ? 0 : false });
  }
}
