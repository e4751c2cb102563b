import { Component, inject, input, OnInit } from '@angular/core';

import type { Booking } from '../../../records/booking';
import type { Order } from '../../../records/order';
import type { ChargeRecord, Invoice } from '../../../records/payment';
import { bookingInvoice, chargeInvoice, type InvoiceView, orderInvoice } from '../../../rules/invoice';
import { AuthService } from '../../services/auth/auth.service';
import { LocationService } from '../../services/location/location.service';
import { OrderService } from '../../services/order/order.service';
import { modalResult } from '../../services/overlays/modal-result';
import { PaymentService } from '../../services/payment/payment.service';

/** The invoice of an order, a booking or one charge of a subscription, to be read. */
@Component({ standalone: false, templateUrl: './invoice.page.html' })
export class InvoicePage implements OnInit {
  private readonly auth = inject(AuthService);
  private readonly locations = inject(LocationService);
  private readonly orders = inject(OrderService);
  private readonly payment = inject(PaymentService);
  readonly order = input<Order>();
  readonly booking = input<Booking>();
  readonly subscriptionCharge = input<ChargeRecord>();
  readonly subscribable = input<{ gst: string | null }>();
  readonly result = modalResult();

  private invoice: Invoice | null = null;

  async ngOnInit(): Promise<void> {
    const id = this.subscriptionCharge()?.invoice;
    if (id) this.invoice = await this.payment.getInvoice(id).then(null, () => null);
  }

  get settings() {
    return this.orders.checkoutSettings;
  }

  get location() {
    const charged = this.subscriptionCharge() && this.auth.chosenLocation;
    return this.locations.returnLocationObjectFromId(this.order()?.location ?? this.booking()?.location ?? charged);
  }

  get view(): InvoiceView | null {
    const [order, booking, charge, user] = [this.order(), this.booking(), this.subscriptionCharge(), this.auth.userObject];
    if (order) return orderInvoice(order, this.location);
    if (booking) return bookingInvoice(booking, this.location);
    return charge && user ? chargeInvoice(charge, this.invoice, user, this.subscribable()?.gst ?? null, this.location) : null;
  }

  get bankDetails(): boolean {
    const { view, settings } = this;
    return !!view && !view.paid && view.total !== 0 && !!settings?.instorePaymentMethods.includes('bank transfer');
  }
}
