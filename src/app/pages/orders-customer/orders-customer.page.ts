import { Component, inject } from '@angular/core';
import { NavController } from '@ionic/angular/nav-controller';
import { of, switchMap } from 'rxjs';

import { customerOrdersPath, type Order } from '../../../records/order';
import { whileShown } from '../../components/while-shown';
import { AuthService } from '../../services/auth/auth.service';
import { Database } from '../../services/database/database.service';
import { LocationService } from '../../services/location/location.service';
import { UserDetailService } from '../../services/userDetail/userDetail.service';

/** The customer's latest orders, as staff work them. */
@Component({
  standalone: false,
  template: `
    <app-customer-page heading="My Purchases" icon="card" tabs [loading]="!orders">
      <div class="cards">
        @for (order of orders; track order.id) {
          <app-record-card
            icon="list"
            [title]="'Order: ' + order.status + place(order) | capitals"
            [line]="'Sent: ' + (order.time | when: 'timeDate')"
            (open)="show(order)"
          />
        } @empty {
          <app-notice-card icon="close" />
        }
      </div>
    </app-customer-page>
  `,
})
export class OrdersCustomerPage {
  private readonly places = inject(LocationService);
  private readonly detail = inject(UserDetailService);
  private readonly nav = inject(NavController);

  orders: Order[] | null = null;

  constructor() {
    const [auth, database] = [inject(AuthService), inject(Database)];
    const latest = (uid: string) =>
      database.liveList<Order>(customerOrdersPath(uid), { where: [['uid', '==', uid]], orderBy: ['-time'], limit: 10 });
    whileShown(() => auth.account.pipe(switchMap((uid) => (uid ? latest(uid) : of([])))).subscribe((orders) => (this.orders = orders)));
  }

  place({ location }: Order): string {
    const name = this.places.locations.length > 1 && this.places.returnLocationObjectFromId(location)?.name;
    return name ? ` (${name})` : '';
  }

  show(order: Order): void {
    this.detail.selectedOrder = order;
    void this.nav.navigateForward('/staffDetailOrder');
  }
}
