import { Component, inject } from '@angular/core';
import { NavController } from '@ionic/angular/nav-controller';

import type { OrderStatus } from '../../../records/checkout-settings';
import { type CartItem, customerOrdersPath, type Order, ORDERS, ORDERS_ARCHIVE } from '../../../records/order';
import { orderDocument } from '../../../rules/order-print';
import { exact } from '../../../rules/money';
import { customerName } from '../../../rules/person';
import { isOrder, orderPaidByCard } from '../../../rules/purchase';
import { relative } from '../../../rules/time';
import { titleCase } from '../../components/pipes/capitals';
import { statusDesk } from '../../components/status-desk/status-desk';
import { Device } from '../../services/device/device.service';
import { OrderService } from '../../services/order/order.service';
import { Overlays } from '../../services/overlays/overlays.service';
import { Till } from '../../services/till/till.service';
import { UiFeedbackService } from '../../services/uiFeedback/uiFeedback.service';
import { UserDetailService } from '../../services/userDetail/userDetail.service';

@Component({ standalone: false, templateUrl: './orders-staff.page.html', styles: 'app-status-desk { --row: 440px; }' }) // goods have long names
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
    customerPath: customerOrdersPath,
    archive: ORDERS_ARCHIVE,
    orderBy: '-time',
    drawable: isOrder,
    statuses: () => this.orders.checkoutSettings?.orderStatus,
    counts: (orderStatus) => ({ orderStatus }),
  });

  readonly name = customerName;

  readonly linesOf = ({ product, quantity }: CartItem): string[] => [
    `${titleCase(product.title)} (${quantity})`,
    ...product.options.filter(({ active }) => active).map(({ name }) => `-${name.toLowerCase()}`),
  ];

  returnTimeSince(time: Date): string {
    return relative(time, new Date());
  }

  private statusOf(order: Order): OrderStatus | undefined {
    return this.orders.checkoutSettings?.orderStatus.find(({ name }) => name === order.status);
  }

  printable(order: Order): boolean {
    return this.statusOf(order)?.printable ?? false;
  }

  async archiveAll(): Promise<void> {
    const last = this.desk.statuses.at(-1)?.name;
    if (!last) return;
    await this.desk.archiveAll([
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
    const markup = orderDocument(order, this.statusOf(order));
    console.log(markup); // whoever writes the templates may have no printer
    const outcome = await this.ui.busy(this.device.print(markup)).then(
      () => 'Print success',
      (error: { code?: string }) =>
        /UN(AVAILABLE|IMPLEMENTED)/.test(error.code ?? '') ? 'Printing is not available on this device' : 'Print fail',
    );
    await this.ui.presentToast(outcome, 500);
  }

  selectPaymentMethod(order: Order): Promise<void> {
    const { location, uid } = order;
    const id = order.id as string;
    const cardKept = this.orders.checkoutSettings?.reqCardOnAccountForSend ?? false;
    return this.till.takePayment(
      'Payment',
      { label: 'Order', id, amount: order.price, type: 'product', location, uid, cardKept },
      {
        check: () => this.desk.check(order, 'paid'),
        store: ({ method, card }) => {
          const paidAt = new Date();
          if (card) return this.desk.write(order, orderPaidByCard(card, paidAt));
          return this.desk.writeCash(order, { paid: true, paidAt, paymentType: method }, 'paid');
        },
      },
    );
  }

  /** The customer reads "refunded"; at the desk the order goes on through its steps. */
  promptRefundAmount(order: Order): Promise<void> {
    const { price: amount, refundedAmount: refunded, paymentType: method, chargeId } = order;
    return this.till.refund(
      'Refund',
      { id: order.id, amount, refunded, method, chargeId },
      {
        check: () => this.desk.check(order, 'refundedAmount'),
        store: (back) => {
          const refundedAmount = exact(refunded + back);
          return this.desk.write(order, { refundedAmount }, { refundedAmount, status: 'refunded' });
        },
      },
    );
  }
}
