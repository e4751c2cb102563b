import { Component, computed, input } from '@angular/core';

import type { Order } from '../../../records/order';
import { textIn } from '../../../rules/untrusted';
import { titleCase } from '../../components/pipes/capitals';
import { modalResult } from '../../services/overlays/modal-result';

/** How and where an order is delivered. It answers "save" when staff mark it as shipped. */
@Component({ standalone: false, templateUrl: './orders-staff-shipping.page.html' })
export class OrdersStaffShippingPage {
  readonly order = input.required<Order>();
  readonly result = modalResult<{ markShipped: true }>();

  readonly lines = computed(() => {
    const address = this.order().shippingAddress;
    const lines: [string, unknown][] = [
      ['Name', titleCase(address?.recipientName)],
      ['C/O', address?.co],
      ['Street Address', address?.streetAddress],
      ['City', address?.city],
      ['State', address?.state],
      ['Postcode', address?.postcode],
      ['Country', address?.country],
    ];
    return lines.filter(([, value]) => value);
  });

  readonly point = computed(() => {
    const [lat, lng] = (textIn(this.order().shippingAddress?.location) ?? '').split(',').map(parseFloat);
    return Number.isFinite(lat) && Number.isFinite(lng) ? { lat, lng } : null;
  });
}
