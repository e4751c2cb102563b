import { Component, inject } from '@angular/core';

import { BOOKINGS } from '../../../records/booking';
import { AUTO_SET_MODES, CURRENCIES, LOCATION, MANUAL_SELECT_MODES } from '../../../records/location';
import { staffNotices } from '../../../records/notification-program';
import { DEFAULT_OPENING_HOURS, type DefaultOpeningHours } from '../../../records/opening-hours';
import { ORDERS } from '../../../records/order';
import { blankStaffDisplay, staffDisplayPath } from '../../../records/staff-display';
import { membershipsPath } from '../../../records/user';
import { isChosen, type Position, postcode } from '../../../rules/locations';
import { zoneNames } from '../../../rules/time';
import { recordEditor } from '../../components/record-editor/record-editor';
import { documents } from '../../components/record-editor/store';
import { AuthService } from '../../services/auth/auth.service';
import { Database } from '../../services/database/database.service';
import { LocationService } from '../../services/location/location.service';

@Component({ standalone: false, templateUrl: './details-location-set-crud.page.html' })
export class DetailsLocationSetCrudPage {
  readonly auth = inject(AuthService);
  private readonly places = inject(LocationService);
  readonly countries = this.places.countryList;
  private readonly database = inject(Database);
  readonly currencies: readonly string[] = CURRENCIES;
  readonly zones = zoneNames();
  readonly autoSetModes = AUTO_SET_MODES;
  readonly manualSelectModes = MANUAL_SELECT_MODES;

  readonly editor = recordEditor(LOCATION, {
    title: 'Locations',
    ask: { add: 'Add Location?' },
    canAdd: (location) => isChosen(location) && location.name !== '',
    prepare: async (location, act) => {
      location.distance = null;
      location.address.postcode = postcode(location.address.postcode);
      if (act === 'add') location.openingHours = await this.defaultWeek();
    },
    store: {
      ...documents(LOCATION),
      // Locations stand in the order of their ids, and the first one serves whoever has chosen none. A new one comes last.
      newId: () => `z${Date.now().toString(36)}`,
      // A location without its counters would leave its staff without a desk. Customers can choose it at once, and their orders stand on no other
      // desk, so whoever adds it hears of them.
      add: (id, record) =>
        this.database.commit([
          { act: 'replace', path: `${LOCATION.path}/${id}`, record },
          { act: 'replace', path: staffDisplayPath(id), record: { ...blankStaffDisplay(), id } },
          { act: 'replace', path: `${membershipsPath(this.auth.uid as string)}/${staffNotices(id).id}`, record: staffNotices(id) },
        ]),
      // Orders, bookings and classes belong to a location: without any they would be out of everybody's sight, and the staff of another one could
      // not serve what is open here. The others are read once more, for somebody may be deleting them.
      remove: (id) =>
        this.database.transaction(async (transaction) => {
          const others = this.places.locations.filter((other) => other.id !== id);
          const left = await Promise.all(others.map((other) => transaction.read(`${LOCATION.path}/${other.id}`)));
          if (!left.some(Boolean)) throw new Error('Your only location can be changed, but not deleted.');
          const open = await Promise.all([ORDERS, BOOKINGS].map((path) => this.database.count(path, { where: [['location', '==', id]] })));
          if (open.some((number) => number > 0)) throw new Error('Please archive the orders and bookings of this location first.');
          transaction.remove(`${LOCATION.path}/${id}`);
        }),
    },
  });

  /** A new location is looked for around this device, else around the first one. */
  get near(): Position | null {
    return this.places.geolocateComplete ? (this.places.currentLocation as Position) : (this.places.locations[0] ?? null);
  }

  private async defaultWeek() {
    return (await this.database.read<DefaultOpeningHours>(DEFAULT_OPENING_HOURS.path))?.openingHours ?? null;
  }
}
