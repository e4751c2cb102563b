import { Component, inject } from '@angular/core';
import { NavController } from '@ionic/angular/nav-controller';
import { map } from 'rxjs';

import { customerOrdersPath, type Order } from '../../../records/order';
import { latest } from '../../components/latest/latest';
import { AuthService } from '../../services/auth/auth.service';
import { LocationService } from '../../services/location/location.service';
import { UserDetailService } from '../../services/userDetail/userDetail.service';

/** The customer's latest orders, as staff work them. */
@Component({
  standalone: false,
  template: `
    <app-customer-page heading="My Purchases" icon="card" tabs [loading]="!orders.records">
      <div class="cards">
        @for (order of orders.records; track order.id) {
          <app-record-card
            icon="list"
            [title]="'Order: ' + order.status + place(order) | capitals"
            [line]="'Sent: ' + (order.time | when: 'timeDate')"
            (open)="show(order)"
          />
        } @empty {
          <app-notice-card icon="close" message="See what you can buy." route="/products" />
        }
        <app-show-more [list]="orders" />
      </div>
    </app-customer-page>
  `,
})
export class OrdersCustomerPage {
  private readonly places = inject(LocationService);
  private readonly detail = inject(UserDetailService);
  private readonly nav = inject(NavController);

  readonly orders = latest<Order>(
    inject(AuthService).account.pipe(
      map((uid) => (uid ? { path: customerOrdersPath(uid), where: [['uid', '==', uid]], orderBy: ['-time'], limit: 10 } : null)),
    ),
  );

  place({ location }: Order): string {
    const name = this.places.locations.length > 1 && this.places.returnLocationObjectFromId(location)?.name;
    return name ? ` (${name})` : '';
  }

  show(order: Order): void {
    this.detail.selectedOrder = order;
    void this.nav.navigateForward('/staffDetailOrder');
  }
}
