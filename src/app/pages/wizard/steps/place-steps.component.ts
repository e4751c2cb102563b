import { Component, inject } from '@angular/core';

import { LOCATION } from '../../../../records/location';
import { WEEKDAYS } from '../../../../records/opening-hours';
import { isChosen, type Position } from '../../../../rules/locations';
import { currencyOf, weekWith } from '../../../../rules/set-up';
import { addressAt, zoneAt } from '../../../components/map/place-of';
import { Database } from '../../../services/database/database.service';
import { LocationService } from '../../../services/location/location.service';
import { logged } from '../../../services/logged';
import { UiFeedbackService } from '../../../services/uiFeedback/uiFeedback.service';
import { WizardService } from '../wizard.service';

const SYDNEY: Position = { lat: -33.86881234567891, lng: 151.2092987654321 };

@Component({
  selector: 'app-location-step',
  standalone: false,
  template: `
    <app-wizard-step title="Location" flag="wizardLocation">
      <app-map marked [zoom]="15" [lat]="subjectLocation.lat" [lng]="subjectLocation.lng" (pick)="mark($event)" />
      @if (zone) {
        <ion-item lines="none"
          ><ion-label>Hours and classes follow the time of {{ zone }}</ion-label></ion-item
        >
      }
      <ion-button button [disabled]="!subjectLocation.lat && !subjectLocation.lng" (click)="wizardLocation()"
        ><ion-icon slot="start" name="save" />Save</ion-button
      >
    </app-wizard-step>
  `,
})
export class LocationStepComponent {
  private readonly database = inject(Database);
  private readonly ui = inject(UiFeedbackService);
  private readonly wizard = inject(WizardService);
  subjectLocation = SYDNEY;
  /** The time zone of the marked point, once it is known. */
  zone: string | null = null;

  constructor() {
    const places = inject(LocationService);
    void this.wizard.located.then((stored) => {
      const { lat, lng } = stored && isChosen(stored) ? stored : places.currentLocation;
      void this.mark(lat && lng ? { lat, lng } : SYDNEY);
    });
  }

  async mark(point: Position): Promise<void> {
    this.subjectLocation = point;
    const zone = await zoneAt(point).catch(console.error);
    if (this.subjectLocation === point) this.zone = zone ?? null;
  }

  async wizardLocation(): Promise<void> {
    const { locationId } = this.wizard;
    const path = `${LOCATION.path}/${locationId}`;
    const { lat, lng } = this.subjectLocation;
    if (locationId && !(await this.ui.report(this.ui.busyIfSlow(this.database.update(path, { lat, lng }))))) return;
    this.wizard.complete('wizardLocation');
    if (locationId) void this.lookUp(path, { lat, lng });
  }

  /** What can be known of the point is filled in while staff go on. */
  private async lookUp(path: string, point: Position): Promise<void> {
    await logged(zoneAt(point).then((openingHoursTz) => this.database.update(path, { openingHoursTz })));
    const address = await addressAt(point).catch(console.error);
    if (address) await logged(this.database.update(path, { address, currency: currencyOf(address.country) }));
  }
}

@Component({
  selector: 'app-hours-step',
  standalone: false,
  template: `
    <app-wizard-step title="Opening Hours" flag="wizardOpening">
      <app-time-row label="Opening" placeholder="select" [(value)]="defaultOpening" />
      <app-time-row label="Closing" placeholder="select" [(value)]="defaultClose" />
      <ion-item>
        <app-weekdays [days]="days" />
      </ion-item>
      <ion-button button fill="outline" [disabled]="incomplete" (click)="wizardOpening(always)"
        ><ion-icon slot="start" name="apps" />Always Open</ion-button
      >
      <ion-button button [disabled]="incomplete" (click)="wizardOpening()"><ion-icon slot="start" name="save" />Set Hours</ion-button>
    </app-wizard-step>
  `,
})
export class HoursStepComponent {
  private readonly database = inject(Database);
  private readonly places = inject(LocationService);
  private readonly ui = inject(UiFeedbackService);
  private readonly wizard = inject(WizardService);
  defaultOpening = '08:00';
  defaultClose = '17:00';
  readonly days = WEEKDAYS.map((day, place) => ({ day, selected: place > 0 && place < 6 }));
  /** Every day to its last minute: equal times would mean closed. */
  readonly always = { open: '00:00', close: '23:59', days: WEEKDAYS.map(() => true) };

  get incomplete(): boolean {
    return !this.defaultOpening || !this.defaultClose || !this.days.some(({ selected }) => selected);
  }

  async wizardOpening({ open, close, days } = this.chosen): Promise<void> {
    const location = this.places.returnLocationObjectFromId(this.wizard.locationId);
    if (!location?.openingHours) return;
    const openingHours = weekWith(location.openingHours, days, open, close);
    const saving = this.database.update(`${LOCATION.path}/${location.id}`, { openingHours });
    if (await this.ui.report(this.ui.busyIfSlow(saving))) this.wizard.complete('wizardOpening');
  }

  private get chosen() {
    return { open: this.defaultOpening, close: this.defaultClose, days: this.days.map(({ selected }) => selected) };
  }
}
