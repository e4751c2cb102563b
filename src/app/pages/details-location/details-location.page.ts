import { Component, inject } from '@angular/core';

import type { LocationRecord } from '../../../records/location';
import { addressLine, mayChoose } from '../../../rules/locations';
import { openingState } from '../../../rules/opening-state';
import { show } from '../../../rules/time';
import { AuthService } from '../../services/auth/auth.service';
import { LocationService } from '../../services/location/location.service';
import { OpencloseService } from '../../services/openclose/openclose.service';
import { OrderService } from '../../services/order/order.service';

@Component({ standalone: false, templateUrl: './details-location.page.html', styleUrl: './details-location.page.scss' })
export class DetailsLocationPage {
  readonly auth = inject(AuthService);
  readonly places = inject(LocationService);
  private readonly orders = inject(OrderService);
  readonly hours = inject(OpencloseService);
  readonly addressLine = addressLine;
  /** A second choice waits until the first is stored. */
  changing = false;

  /** By the clock on its own wall. The service draws the page anew with every minute. */
  openNow(location: LocationRecord): string | null {
    if (!location.openingHours) return null;
    const now = new Date();
    return `${openingState(location, now).open ? 'Open' : 'Closed'} now, ${show(now, 'zoneTime', location.openingHoursTz)}`;
  }

  /** Who has lost his own location chooses anew: the first one serves him, but its news don't reach him. */
  isActive(location: LocationRecord): boolean {
    return location.id === (this.auth.userObject?.activeLocation ?? this.auth.getCurrentActiveLocationLid());
  }

  displayManualSelectionButton(location: LocationRecord): boolean {
    return mayChoose(location, this.places.geolocateComplete) && !(this.auth.uid && this.isActive(location));
  }

  /** What lies in the cart may not be sold at the other location. */
  async setAsDefaultLocation(location: LocationRecord): Promise<void> {
    const { uid, userObject } = this.auth;
    if (!uid || !location.id || this.changing) return;
    this.changing = true;
    const changed = await this.places.changeLocation(uid, userObject?.activeLocation ?? null, location.id);
    this.changing = false;
    if (changed) for (const line of [...this.orders.cart]) this.orders.removeFromOrder(line);
  }
}
