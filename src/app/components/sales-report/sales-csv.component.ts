import { Component, computed, inject, input } from '@angular/core';

import { type Sale, SALES_HEADER, salesCells } from '../../../rules/sales';
import { LocationService } from '../../services/location/location.service';
import type { ModalResult } from '../../services/overlays/modal-result';

/** What was sold, one line each, with the tax of its location. */
@Component({
  selector: 'app-sales-csv',
  standalone: false,
  host: { class: 'ion-page' },
  template: '<app-csv-table [header]="header" [rows]="rows()" [result]="result()" />',
})
export class SalesCsvComponent {
  private readonly locations = inject(LocationService);
  readonly sales = input.required<readonly Sale[]>();
  readonly result = input.required<ModalResult<never, string>>();
  readonly header = SALES_HEADER;
  readonly rows = computed(() => this.sales().map((sale) => salesCells(sale, this.locations.returnLocationObjectFromId(sale.location))));
}
