import { inject, Injectable, signal } from '@angular/core';
import { takeUntilDestroyed } from '@angular/core/rxjs-interop';
import { EMPTY, filter, firstValueFrom, from, switchMap } from 'rxjs';

import { LOCATION, type LocationRecord } from '../../../records/location';
import { type StaffDisplayRecord, staffDisplayPath } from '../../../records/staff-display';
import { userPath, type UserRecord } from '../../../records/user';
import { servingLocation } from '../../../rules/locations';
import { Database } from '../../services/database/database.service';
import { SignInService } from '../../services/firebase/sign-in.service';
import { logged } from '../../services/logged';
import { ThemeService } from '../../services/theme/theme.service';
import { WIZARD_STEPS, type WizardFlag } from './wizard-steps';

/** What the wizard's steps share: the location that they set up, how far it has come, and the step on show. */
@Injectable()
export class WizardService {
  private readonly database = inject(Database);
  private readonly theme = inject(ThemeService);
  private readonly signIn = inject(SignInService);
  readonly currentMainSlide = signal(0);
  locationId: string | null = null;
  /** Null until it arrives, and for a location without a record. */
  staffDisplay: StaffDisplayRecord | null = null;

  /** The stored location, once it is found; nothing where there is none. */
  readonly located = this.findLocation().catch(console.error);

  constructor() {
    from(this.located)
      .pipe(
        switchMap(() => (this.locationId ? this.database.live<StaffDisplayRecord>(staffDisplayPath(this.locationId)) : EMPTY)),
        takeUntilDestroyed(),
      )
      .subscribe({ next: (record) => (this.staffDisplay = record), error: console.error });
  }

  /** Staff without a location take the first one: what they import has to belong somewhere. */
  private async findLocation(): Promise<LocationRecord | undefined> {
    const { uid } = await firstValueFrom(this.signIn.account.pipe(filter((account) => account !== null)));
    const [user, locations] = await Promise.all([
      this.database.read<UserRecord>(userPath(uid)),
      this.database.readList<LocationRecord>(LOCATION.path),
    ]);
    const first = locations[0]?.id ?? null;
    if (user && first && !user.activeLocation) void logged(this.database.update(userPath(uid), { activeLocation: first }));
    this.locationId = servingLocation(locations, user?.activeLocation);
    return locations.find(({ id }) => id === this.locationId);
  }

  returnIsComplete(flag: WizardFlag): boolean {
    return !!this.staffDisplay?.[flag];
  }

  /** Done and skipped are the same. Nobody waits for it: the next step does not depend on it. */
  complete(flag: WizardFlag, write?: 'merge'): void {
    this.mark(flag, write);
    this.slideNext();
  }

  /** `merge` also makes the record of a location that has none. */
  mark(flag: WizardFlag, write: 'update' | 'merge' = 'update'): void {
    if (this.locationId) void logged(this.database[write](staffDisplayPath(this.locationId), { [flag]: true }));
  }

  slideNext(): void {
    this.slideTo(this.currentMainSlide() + 1);
  }

  slidePrev(): void {
    this.slideTo(this.currentMainSlide() - 1);
  }

  slideTo(index: number): void {
    this.theme.splitDisabled = true; // whatever a step stores for the menus brings them back beside the wizard
    this.currentMainSlide.set(Math.min(Math.max(index, 0), WIZARD_STEPS.length - 1));
  }
}
