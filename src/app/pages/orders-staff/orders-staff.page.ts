import { Component, inject } from '@angular/core';
import { NavController } from '@ionic/angular';

import { type Order, ORDERS, ORDERS_ARCHIVE } from '../../../records/order';
import { orderDocument } from '../../../rules/order-print';
import { exact, sum } from '../../../rules/money';
import { relative } from '../../../rules/time';
import { statusDesk } from '../../components/status-desk/status-desk';
import { Device } from '../../services/device/device';
import { OrderService } from '../../services/order/order.service';
import { Overlays } from '../../services/overlays/overlays.service';
import { Till } from '../../services/till/till.service';
import { UiFeedbackService } from '../../services/uiFeedback/uiFeedback.service';
import { UserDetailService } from '../../services/userDetail/user-detail.service';

@Component({ standalone: false, templateUrl: './orders-staff.page.html' })
export class OrdersStaffPage {
  private readonly orders = inject(OrderService);
  private readonly details = inject(UserDetailService);
  private readonly overlays = inject(Overlays);
  private readonly device = inject(Device);
  private readonly till = inject(Till);
  private readonly ui = inject(UiFeedbackService);
  private readonly nav = inject(NavController);

  readonly desk = statusDesk<Order>({
    path: ORDERS,
    archive: ORDERS_ARCHIVE,
    time: 'time',
    counter: 'orderStatus',
    statuses: () => this.orders.checkoutSettings?.orderStatus ?? [],
  });

  returnTimeSince(time: Date): string {
    return relative(time, new Date());
  }

  printable({ status }: Order): boolean {
    return this.desk.statuses.find(({ name }) => name === status)?.printable ?? false;
  }

  archiveAll(): Promise<void> {
    return this.desk.archiveAll((last) => [
      { label: last, meets: ({ status }) => status === last },
      { label: `${last} and paid`, meets: ({ status, paid }) => status === last && paid },
      { label: 'all:danger', meets: () => true },
    ]);
  }

  orderDetail(order: Order): void {
    this.details.selectedOrder = order;
    void this.nav.navigateForward('/staffDetailOrder');
  }

  async displayShipping(order: Order): Promise<void> {
    const answer = await this.overlays.openModal(
      () => import('../orders-staff-shipping/orders-staff-shipping.page').then((file) => file.OrdersStaffShippingPage),
      { order },
    );
    if (answer) await this.desk.change(order, { shipped: true });
  }

  async print(order: Order): Promise<void> {
    const status = this.desk.statuses.find(({ name }) => name === order.status) ?? null;
    const outcome = await this.ui.busy(this.device.print(orderDocument(order, status))).then(
      () => 'Print success',
      (error: { code?: string }) =>
        /UN(AVAILABLE|IMPLEMENTED)/.test(error.code ?? '') ? 'Printing is not available on this device' : 'Print fail',
    );
    await this.ui.presentToast(outcome, 500);
  }

  async selectPaymentMethod(order: Order): Promise<void> {
    const settings = this.orders.checkoutSettings;
    if (!settings) return;
    const method = await this.till.choosePayment('Payment', settings, order.uid);
    if (!method) return;
    const unpaid = () => this.desk.check(order, 'paid');
    if (method !== 'stripe') {
      await this.ui.report(unpaid().then(() => this.desk.write(order, { paymentType: method, paid: true, paidAt: new Date() })));
      return;
    }
    const meta = { type: 'product', location: order.location, uid: order.uid as string } as const;
    const payment = await this.till.chargeCustomer('Order', order.price, settings, meta, unpaid);
    if (!payment) return;
    const { charge, price } = payment;
    const inappFeesApplied = sum([order.inappFeesApplied, payment.inappFeesApplied]); // a refused card may have left its fees in the price
    const mark = { paymentType: 'stripe', paid: true, paidAt: new Date(), inappFeesApplied, chargeId: charge.id, price };
    await this.desk.write(order, mark).catch(async (error: unknown) => {
      console.error(error);
      await this.ui.presentAlert('Error', null, 'Your order has not been marked as paid.');
    });
  }

  /** The customer reads "refunded"; at the desk the order goes on through its steps. */
  async promptRefundAmount(order: Order): Promise<void> {
    const cents = await this.till.askRefund('Refund', 'order', order.price, order.refundedAmount);
    if (!cents) return;
    const refundedAmount = exact(order.refundedAmount + cents / 100);
    const refund = async () => {
      await this.desk.check(order, 'refundedAmount');
      await this.till.refund(order, cents);
      await this.desk.write(order, { refundedAmount }, { refundedAmount, status: 'refunded' });
    };
    await this.ui.report(this.ui.busy(refund()), 'Refunded');
  }
}
