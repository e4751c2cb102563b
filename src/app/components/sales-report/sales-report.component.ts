import { booleanAttribute, Component, computed, inject, input, output } from '@angular/core';
import { Platform } from '@ionic/angular/platform';

import type { Stored } from '../../../records/stored';
import { type Sale, salesRows } from '../../../rules/sales';
import { OrderService } from '../../services/order/order.service';
import type { PeriodReport } from '../period-report/period-report';

/** What was sold in a period, by payment method, as a list or a table. */
@Component({
  selector: 'app-sales-report',
  standalone: false,
  templateUrl: './sales-report.component.html',
  styles: ':host { display: contents; }',
})
export class SalesReportComponent<T extends Stored> {
  private readonly orders = inject(OrderService);
  readonly desktop = inject(Platform).is('desktop');
  readonly report = input.required<PeriodReport<T, Sale>>();
  /** What was sold: "orders". */
  readonly nouns = input.required<string>();
  /** The ends of the period say which they are. */
  readonly named = input(false, { transform: booleanAttribute });
  /** The report is wanted as a file. */
  readonly exported = output();

  view: 'list' | 'table' = 'list';
  readonly rows = computed(() => {
    const sales = this.report().records();
    return sales ? salesRows(sales, this.orders.checkoutSettings?.instorePaymentMethods ?? []).map((row) => ({ ...row, visible: 3 })) : [];
  });
}
