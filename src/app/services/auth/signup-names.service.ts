import { inject, Injectable } from '@angular/core';
import { filter, firstValueFrom } from 'rxjs';

import { userPath, type UserRecord } from '../../../records/user';
import { Database } from '../database/database.service';
import { DeviceMap } from '../device/device-map';
import type { Account } from '../firebase/sign-in.service';
import { LocationService } from '../location/location.service';
import { AuthService } from './auth.service';

type Names = Pick<UserRecord, 'firstName' | 'lastName'>;

const keyOf = (email: string): string => email.trim().toLowerCase();

/** The names of a sign-up, until the account's record holds them: an answer can be lost, and the app can end before. */
@Injectable({ providedIn: 'root' })
export class SignupNames {
  private readonly auth = inject(AuthService);
  private readonly database = inject(Database);
  private readonly locations = inject(LocationService);
  private readonly waiting = new DeviceMap<Names>('signupNames');
  private readonly storing = new Map<string, Promise<void>>();

  has = (email: string): boolean => !!this.waiting.get(keyOf(email));
  keep = (email: string, names: Names): void => this.waiting.set(keyOf(email), names);
  forget = (email: string): void => this.waiting.delete(keyOf(email));

  /** Done when the record has its names and a location; whoever asks meanwhile waits for the same write. */
  store(account: Account): Promise<void> {
    const running = this.storing.get(account.uid) ?? this.write(account).finally(() => this.storing.delete(account.uid));
    this.storing.set(account.uid, running);
    return running;
  }

  private async write({ uid, email }: Account): Promise<void> {
    const names = this.waiting.get(keyOf(email));
    if (!names) return;
    // The server writes the record; until then the new account has none, and another user's may still be the present one.
    const user = await firstValueFrom(this.auth.user.pipe(filter((present) => present?.uid === uid)));
    if (user?.firstName && user.lastName) return this.forget(email);
    await firstValueFrom(this.locations.changed.pipe(filter(() => !this.locations.loading)));
    const record = { ...names, activeLocation: user?.activeLocation ?? this.locations.locations[0]?.id ?? null };
    await this.database.commit([{ act: 'update', path: userPath(uid), record }], (error) => error ?? this.forget(email));
  }
}
