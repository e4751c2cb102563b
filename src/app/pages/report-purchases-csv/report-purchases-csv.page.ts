import { Component, computed, input } from '@angular/core';

import type { ArchivedOrder } from '../../../records/order';
import { orderSale } from '../../../rules/sales';
import { modalResult } from '../../services/overlays/modal-result';

@Component({ standalone: false, template: '<app-sales-csv [sales]="sales()" [result]="result" />' })
export class ReportPurchasesCsvPage {
  readonly orders = input.required<ArchivedOrder[]>();
  readonly result = modalResult();
  readonly sales = computed(() => this.orders().map(orderSale));
}
