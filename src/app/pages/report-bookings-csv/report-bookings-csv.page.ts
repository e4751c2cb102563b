import { Component, computed, input } from '@angular/core';

import type { ArchivedBooking } from '../../../records/booking';
import { bookingSale } from '../../../rules/sales';
import { modalResult } from '../../services/overlays/modal-result';

@Component({ standalone: false, template: '<app-sales-csv [sales]="sales()" [result]="result" />' })
export class ReportBookingsCsvPage {
  readonly bookings = input.required<ArchivedBooking[]>();
  readonly result = modalResult();
  readonly sales = computed(() => this.bookings().map(bookingSale));
}
