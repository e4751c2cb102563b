import { Component, inject } from '@angular/core';

import { type ArchivedOrder, ORDERS_ARCHIVE } from '../../../records/order';
import { orderSale, type Sale } from '../../../rules/sales';
import { PeriodReport } from '../../components/period-report/period-report';
import { titleCase } from '../../components/pipes/capitals';
import { Overlays } from '../../services/overlays/overlays.service';

function saleOf(order: ArchivedOrder): Sale {
  const sale = orderSale(order);
  return { ...sale, title: titleCase(sale.title) };
}

@Component({
  standalone: false,
  template: `
    <app-staff-page title="Orders" back="controls/reports">
      <app-sales-report [report]="report" nouns="orders" named (exported)="showCsv()" />
    </app-staff-page>
  `,
})
export class ReportPurchasesPage {
  private readonly overlays = inject(Overlays);
  /** Archived orders keep the id that customer and staff know; their documents have others. */
  readonly report = new PeriodReport<ArchivedOrder, Sale>(ORDERS_ARCHIVE, 'time', saleOf, { idIn: 'archivedAs' });

  async showCsv(): Promise<void> {
    const load = () => import('../report-purchases-csv/report-purchases-csv.page').then((file) => file.ReportPurchasesCsvPage);
    await this.overlays.openModal(load, { sales: this.report.records() ?? [] }, { cssClass: 'modal-full' });
  }
}
