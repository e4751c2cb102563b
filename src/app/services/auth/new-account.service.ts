import { inject, Injectable } from '@angular/core';
import { NavController } from '@ionic/angular/nav-controller';
import { filter, firstValueFrom, timeout } from 'rxjs';

import { DEFAULT_PHOTO, userPath, type UserRecord } from '../../../records/user';
import { Database } from '../database/database.service';
import { FcmService } from '../fcm/fcm.service';
import { LocationService } from '../location/location.service';
import { logged } from '../logged';
import { UiFeedbackService } from '../uiFeedback/uiFeedback.service';
import { AuthService } from './auth.service';
import { GuestDataService } from './guest-data.service';
import { locationNotice } from './location-notice';

/** How long the record of a new account may take, and after which time its names are looked at again. */
const PATIENCE = 30_000;

type Names = Pick<UserRecord, 'firstName' | 'lastName'>;

/** What follows a sign-up: the account gets its names, its location and what the guest did before. */
@Injectable({ providedIn: 'root' })
export class NewAccountService {
  private readonly auth = inject(AuthService);
  private readonly guests = inject(GuestDataService);
  private readonly database = inject(Database);
  private readonly locations = inject(LocationService);
  private readonly fcm = inject(FcmService);
  private readonly ui = inject(UiFeedbackService);
  private readonly nav = inject(NavController);

  /** Fails when the account's record does not come in time. */
  async setUp(uid: string, { email, ...names }: Names & { email: string }): Promise<void> {
    const name = `${names.firstName} ${names.lastName}`;
    this.guests.handOverRecords({ uid, email, name, profileImage: DEFAULT_PHOTO, location: this.location });
    this.lookAgain(uid, names);
    // The server writes the record; until then the new account has none, and another user's may still be the present one.
    await firstValueFrom(
      this.auth.user.pipe(
        filter((user) => user?.uid === uid),
        timeout(PATIENCE),
      ),
    );
    await this.save(uid, names);
  }

  /** The owner of an account that was set up for him has chosen a password. */
  async notePassword(uid: string): Promise<void> {
    await this.database.update(userPath(uid), { passwordUnknown: false });
  }

  /** Which location the customer was given, with the way to another one. */
  async tellLocation(): Promise<void> {
    const { locations, geolocateComplete } = this.locations;
    const [first] = locations;
    if (!first?.id) return;
    this.fcm.subscribeLocationTopic(first.id);
    if (locations.length === 1) return;
    if (!geolocateComplete) await this.nav.navigateForward('/location');
    const distances = locations.map(({ distance }) => distance ?? null);
    const change = await this.ui.confirm(first.name, locationNotice(geolocateComplete, distances), 'Change Location', 'Correct Location');
    if (change) await this.nav.navigateForward('/location');
  }

  private save(uid: string, names: Names): Promise<void> {
    return this.database.update(userPath(uid), { ...names, activeLocation: this.location });
  }

  /** Whether the names have reached the record by then, also when the page has been left. */
  private lookAgain(uid: string, names: Names): void {
    setTimeout(() => {
      const user = this.auth.userObject;
      if (user?.uid === uid && !(user.firstName && user.lastName)) void logged(this.save(uid, names));
    }, PATIENCE);
  }

  /** The nearest one, or the first while the device's position is not known. */
  private get location(): string | null {
    return this.locations.locations[0]?.id ?? null;
  }
}
