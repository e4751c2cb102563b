import { Component, inject } from '@angular/core';

import { type ArchivedBooking, BOOKINGS_ARCHIVE } from '../../../records/booking';
import { bookingSale, type Sale } from '../../../rules/sales';
import { PeriodReport } from '../../components/period-report/period-report';
import { Overlays } from '../../services/overlays/overlays.service';

@Component({
  standalone: false,
  template: `
    <app-staff-page title="Bookings" back="controls/reports">
      <app-sales-report [report]="report" nouns="bookings" (exported)="showCsv()" />
    </app-staff-page>
  `,
})
export class ReportBookingsPage {
  private readonly overlays = inject(Overlays);
  /** Archived bookings keep the id that customer and staff know; their documents have others. */
  readonly report = new PeriodReport<ArchivedBooking, Sale>(BOOKINGS_ARCHIVE, 'startTime', bookingSale, { idIn: 'archivedAs' });

  async showCsv(): Promise<void> {
    const load = () => import('../report-bookings-csv/report-bookings-csv.page').then((file) => file.ReportBookingsCsvPage);
    await this.overlays.openModal(load, { sales: this.report.records() ?? [] }, { cssClass: 'modal-full' });
  }
}
