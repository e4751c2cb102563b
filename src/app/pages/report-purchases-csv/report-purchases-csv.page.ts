import { Component, computed, inject, input } from '@angular/core';

import type { ArchivedOrder } from '../../../records/order';
import { orderSale, SALES_HEADER, salesCells } from '../../../rules/sales';
import { LocationService } from '../../services/location/location.service';
import { modalResult } from '../../services/overlays/modal-result';

@Component({ standalone: false, template: '<app-csv-table [header]="header" [rows]="rows()" [result]="result" />' })
export class ReportPurchasesCsvPage {
  private readonly locations = inject(LocationService);
  readonly orders = input.required<ArchivedOrder[]>();
  readonly result = modalResult();
  readonly header = SALES_HEADER;
  readonly rows = computed(() =>
    this.orders().map((order) => salesCells(orderSale(order), this.locations.returnLocationObjectFromId(order.location))),
  );
}
