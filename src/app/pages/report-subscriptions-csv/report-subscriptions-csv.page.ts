import { Component, computed, input } from '@angular/core';

import type { ChargeRecord } from '../../../records/payment';
import { modalResult } from '../../services/overlays/modal-result';

const HEADER = ['id', 'created', 'amount', 'amount_refunded', 'currency', 'paid', 'stripe_customer_id'];

/** What subscriptions brought in, one charge a line. What was refunded stays in cents, as sheets of earlier months have it. */
@Component({ standalone: false, template: '<app-csv-table [header]="header" [rows]="rows()" [result]="result" />' })
export class ReportSubscriptionsCsvPage {
  readonly subscriptionCharges = input.required<ChargeRecord[]>();
  readonly result = modalResult();
  readonly header = HEADER;
  readonly rows = computed(() =>
    this.subscriptionCharges().map(({ id, created, amount, amount_refunded, currency, paid, customer }) => [
      id,
      created,
      amount / 100,
      amount_refunded,
      currency,
      paid,
      customer,
    ]),
  );
}
