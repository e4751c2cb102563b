import { inject, Injectable } from '@angular/core';
import { of, ReplaySubject, switchMap } from 'rxjs';

import { COUNTRIES } from '../../../records/countries';
import { LOCATION, LocationRecord } from '../../../records/location';
import { userPath, UserRecord } from '../../../records/user';
import { automaticLocation, byDistance, kilometres, Position, zoneOf } from '../../../rules/locations';
import { Database } from '../database/database.service';
import { devicePosition } from '../device/position';
import { FcmService } from '../fcm/fcm.service';
import { SignInService } from '../firebase/sign-in.service';
import { UiFeedbackService } from '../uiFeedback/uiFeedback.service';

/** The business's locations, nearest first, and the choice among them. */
@Injectable({ providedIn: 'root' })
export class LocationService {
  private readonly database = inject(Database);
  private readonly fcm = inject(FcmService);
  private readonly ui = inject(UiFeedbackService);

  locations: LocationRecord[] = [];
  locationsStrings: string[] = [];
  loading = true;
  currentLocation: { lat: number | null; lng: number | null } = { lat: null, lng: null };
  geolocateComplete = false;
  readonly countryList = COUNTRIES;
  /** Tells whenever locations arrive or change their order. */
  readonly changed = new ReplaySubject<void>(1);

  private user: UserRecord | null = null;
  private signedOut = false;
  /** The location that sets itself is looked for once per run, and never after a visitor was here. */
  private autosetChecked = false;

  constructor() {
    this.getLocation();
    inject(SignInService)
      .account.pipe(
        switchMap((account) => {
          this.signedOut ||= !account;
          return account ? this.database.live<UserRecord>(userPath(account.uid)) : of(null);
        }),
      )
      .subscribe((user) => {
        this.user = user;
        this.setDistanceAndOrder();
      });
    this.database.liveList<LocationRecord>(LOCATION.path).subscribe((locations) => {
      this.loading = false;
      this.locations = locations;
      this.setDistanceAndOrder();
      this.locationsStrings = this.locations.map(({ id }) => id as string);
    });
  }

  getLocation(): void {
    devicePosition().then(
      (position) => {
        this.currentLocation = position;
        this.geolocateComplete = true;
        this.setDistanceAndOrder();
      },
      (error: unknown) => {
        this.geolocateComplete = false;
        console.info('No position.', error);
      },
    );
  }

  setDistanceAndOrder(): void {
    const { lat, lng } = this.currentLocation;
    const position: Position | null = this.geolocateComplete && lat !== null && lng !== null ? { lat, lng } : null;
    this.locations = byDistance(this.locations, position);
    this.changed.next();
    if (position) this.autoSetLocation();
  }

  distance(lat1: number, lng1: number, lat2: number, lng2: number): number {
    return kilometres({ lat: lat1, lng: lng1 }, { lat: lat2, lng: lng2 });
  }

  autoSetLocation(): void {
    const { user } = this;
    if (!user || this.signedOut || this.autosetChecked || this.locations.length < 2 || user.activeLocation === undefined) return;
    this.autosetChecked = true;
    const location = automaticLocation(this.locations);
    if (location?.id) void this.changeLocation(user.uid, user.activeLocation, location.id);
  }

  /** False when nothing was changed. */
  async changeLocation(uid: string, existingLid: string | null, newLid: string): Promise<boolean> {
    if (existingLid === newLid || !(await this.ui.report(this.database.update(userPath(uid), { activeLocation: newLid })))) return false;
    if (existingLid) this.fcm.unsubscribeLocationTopic(existingLid);
    this.fcm.subscribeLocationTopic(newLid);
    const { name = null } = this.returnLocationObjectFromId(newLid) ?? {};
    await this.ui.presentAlert('Location Set', name, 'Your active location has been changed.');
    return true;
  }

  returnLocationObjectFromId(lid: string | null | undefined): LocationRecord | undefined {
    return this.locations.find(({ id }) => id === lid);
  }

  /** Whether staff can offer something at another location: also at the only one, when its own is gone. */
  canMove(lid: string | null): boolean {
    return this.locations.length > 1 || (!!lid && this.locations.some(({ id }) => id !== lid));
  }

  /** The zone of a location; the device's own for one that is not known. */
  returnTimeZone(lid?: string | null): string {
    return zoneOf(this.locations, lid);
  }
}
