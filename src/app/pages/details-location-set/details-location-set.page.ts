import { Component, inject } from '@angular/core';

import { LOCATION } from '../../../records/location';
import { recordList } from '../../components/record-list/record-list';
import { LocationService } from '../../services/location/location.service';

@Component({
  standalone: false,
  template: `
    <app-record-list [list]="list" title="Locations">
      @for (place of list.shown | inSteps; track place.id) {
        <app-record-row [list]="list" [record]="place" [line]="(place.currency + ' -- ' + place.openingHoursTz).toLowerCase()">
          {{ place.name }}
        </app-record-row>
      }
    </app-record-list>
  `,
})
export class DetailsLocationSetPage {
  private readonly places = inject(LocationService);
  readonly list = recordList(LOCATION, { held: () => (this.places.loading ? null : this.places.locations), fixed: true });
}
