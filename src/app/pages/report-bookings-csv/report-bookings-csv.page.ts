import { Component, input } from '@angular/core';

import type { Sale } from '../../../rules/sales';
import { modalResult } from '../../services/overlays/modal-result';

@Component({ standalone: false, template: '<app-sales-csv [sales]="sales()" [result]="result" />' })
export class ReportBookingsCsvPage {
  readonly sales = input.required<Sale[]>();
  readonly result = modalResult();
}
