import { Component, inject } from '@angular/core';

import { blankAddressConfig, CHECKOUT_SETTINGS, type ShippingAddressConfig } from '../../../records/checkout-settings';
import { settingsEditor } from '../../components/settings-editor/settings-editor';
import { LocationService } from '../../services/location/location.service';

/** Which fields customers fill in for a shipping address, and what a new address starts with. */
@Component({
  standalone: false,
  template: `
    @let it = subjectConfig;
    <app-staff-page title="Address Config" back="controls/checkout" help="shipping" [loading]="!settings.ready">
      @if (settings.changed) {
        <ion-button end icon="save" aria-label="Save" (click)="save()" />
      }
      <div class="column">
        <app-section title="">
          <app-toggle-row label="Name" [(value)]="it.name" />
          <app-toggle-row label="Co" [(value)]="it.co" />
          <app-toggle-row label="Address" [(value)]="it.address" />
          <app-toggle-row label="City" [(value)]="it.city" />
          <app-text-row label="City Default" placeholder="default" [(value)]="it.cityDefault" />
          <app-toggle-row label="Postcode" [(value)]="it.postcode" />
          <app-text-row label="Postcode Default" placeholder="default" [(value)]="it.postcodeDefault" />
          <app-toggle-row label="Country" [(value)]="it.country" />
          <app-select-row label="Country Default" placeholder="select" [options]="countries" [(value)]="it.countryDefault" />
          <app-toggle-row label="Map" [(value)]="it.locationLatLng" />
          <app-text-row label="Map Default" placeholder="lat,lng" [(value)]="it.locationDefault" />
        </app-section>
      </div>
    </app-staff-page>
  `,
})
export class CheckoutSettingsAddressConfigManagerPage {
  readonly settings = settingsEditor(CHECKOUT_SETTINGS);
  readonly countries = inject(LocationService).countryList;
  private readonly usual = blankAddressConfig();

  /** While none is stored, the form starts with the usual one, which can be saved as it is. */
  get subjectConfig(): ShippingAddressConfig {
    const { record } = this.settings;
    if (!record.shippingAddressConfig) this.settings.preset({ shippingAddressConfig: this.usual });
    return record.shippingAddressConfig ?? this.usual;
  }

  save(): Promise<boolean> {
    return this.settings.save(['Saved', 'Saved shipping address config.']);
  }
}
