import { Component, inject } from '@angular/core';
import { Platform } from '@ionic/angular';

import { type ArchivedOrder, ORDERS_ARCHIVE } from '../../../records/order';
import { orderSale, type SalesRow, salesRows } from '../../../rules/sales';
import { PeriodReport } from '../../components/period-report/period-report';
import { OrderService } from '../../services/order/order.service';
import { Overlays } from '../../services/overlays/overlays.service';

@Component({ standalone: false, templateUrl: './report-purchases.page.html' })
export class ReportPurchasesPage {
  private readonly orders = inject(OrderService);
  private readonly overlays = inject(Overlays);
  readonly desktop = inject(Platform).is('desktop');
  /** Archived orders keep the id that customer and staff know; their documents have others. */
  readonly report = new PeriodReport<ArchivedOrder>(ORDERS_ARCHIVE, 'time', (orders) => this.computeFilteredByPaymentMethod(orders), {
    idIn: 'archivedAs',
  });
  paymentMethodTable: (SalesRow<ArchivedOrder> & { listNumberVisible: number })[] = [];
  displayOrders: 'list' | 'table' = 'list';

  computeFilteredByPaymentMethod(orders: ArchivedOrder[]): void {
    const settings = this.orders.checkoutSettings ?? { instorePaymentMethods: [] };
    this.paymentMethodTable = salesRows(orders, orderSale, settings).map((row) => ({ ...row, listNumberVisible: 3 }));
  }

  async showCsv(): Promise<void> {
    const load = () => import('../report-purchases-csv/report-purchases-csv.page').then((file) => file.ReportPurchasesCsvPage);
    await this.overlays.openModal(load, { orders: this.report.records }, { cssClass: 'modal-full' });
  }
}
