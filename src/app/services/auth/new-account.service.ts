import { inject, Injectable } from '@angular/core';
import { NavController } from '@ionic/angular/nav-controller';
import { firstValueFrom, from, timeout } from 'rxjs';

import { DEFAULT_PHOTO, userPath, type UserRecord } from '../../../records/user';
import { Database } from '../database/database.service';
import { FcmService } from '../fcm/fcm.service';
import { type Account, SignInService } from '../firebase/sign-in.service';
import { LocationService } from '../location/location.service';
import { isLost } from '../unanswered';
import { UiFeedbackService } from '../uiFeedback/uiFeedback.service';
import { GuestDataService } from './guest-data.service';
import { locationNotice } from './location-notice';
import { SignupNames } from './signup-names.service';

/** How long the record of a new account may take. */
const PATIENCE = 30_000;

type Names = Pick<UserRecord, 'firstName' | 'lastName'>;

/** What follows a sign-up: the account gets its names, its location and what the guest did before. */
@Injectable({ providedIn: 'root' })
export class NewAccountService {
  private readonly signIn = inject(SignInService);
  private readonly names = inject(SignupNames);
  private readonly guests = inject(GuestDataService);
  private readonly database = inject(Database);
  private readonly locations = inject(LocationService);
  private readonly fcm = inject(FcmService);
  private readonly ui = inject(UiFeedbackService);
  private readonly nav = inject(NavController);

  /** Whoever tries again after a sign-up whose answer was lost is signed in to the account that it has made. */
  async signUp(email: string, password: string, names: Names): Promise<Account> {
    const again = this.names.has(email);
    this.names.keep(email, names);
    try {
      return await this.signIn.signUp(email, password);
    } catch (error) {
      const account = again ? await this.signIn.signIn(email, password).catch(() => null) : null;
      if (account) return account;
      if (!again && !isLost(error)) this.names.forget(email);
      throw error;
    }
  }

  /** Fails when the account's record does not come in time. */
  async setUp(account: Account, { firstName, lastName }: Names): Promise<void> {
    const name = `${firstName} ${lastName}`;
    this.guests.handOverRecords({ ...account, name, profileImage: DEFAULT_PHOTO, location: this.locations.locations[0]?.id ?? null });
    await firstValueFrom(from(this.names.store(account)).pipe(timeout(PATIENCE)));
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
}
