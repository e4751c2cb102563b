import { inject, Injectable } from '@angular/core';

import type { CartItem, Order } from '../../../records/order';
import { userPath } from '../../../records/user';
import { joinedGroups, purchaseAction, stampChanges } from '../../../rules/purchase';
import { AnalyticsService } from '../analytics/analytics.service';
import { AuthService } from '../auth/auth.service';
import { Database } from '../database/database.service';
import { GroupsService } from '../groups/groups.service';
import { LocationService } from '../location/location.service';
import { logged } from '../logged';
import { RewardProgramsService } from '../rewardPrograms/rewardPrograms.service';

/** What a purchase brings its buyer, paid or not: stamps, memberships and the mark of a customer. */
@Injectable({ providedIn: 'root' })
export class PurchaseResultsService {
  private readonly database = inject(Database);
  private readonly auth = inject(AuthService);
  private readonly rewards = inject(RewardProgramsService);
  private readonly groups = inject(GroupsService);
  private readonly locations = inject(LocationService);
  private readonly analytics = inject(AnalyticsService);

  /** Nobody waits for it. Staff may have entered the order: then the customer gets it all. */
  follow(order: Order, buyer: string): void {
    this.trackPurchaseEvent(order);
    this.orderStampProcessing(order.cart, buyer);
    void logged(this.addToGroup(order.cart, buyer));
    void logged(this.database.merge(userPath(buyer), { lastPurchase: new Date() }));
  }

  private trackPurchaseEvent(order: Order): void {
    const currency = this.locations.returnLocationObjectFromId(order.location)?.currency;
    const data = { value: order.price, currency };
    this.analytics.sendEvent('ecommerce_purchase', purchaseAction(order, this.auth.uid), null, order.price, data);
  }

  private orderStampProcessing(cart: readonly CartItem[], buyer: string): void {
    for (const change of stampChanges(cart)) {
      if (change.kind === 'earn') {
        this.rewards.checkEarners('product', change.product, null, change.quantity, buyer);
        void this.rewards.addStamps(change.programs, buyer, change.units);
      } else if (buyer === this.auth.uid) void logged(this.rewards.clearStamps(change.program, change.units));
    }
  }

  private async addToGroup(cart: readonly CartItem[], buyer: string): Promise<void> {
    const theirs = buyer === this.auth.uid ? null : await this.auth.checkMyGroups(buyer);
    const inGroup = (id: string) => (theirs ? id === 'all' || theirs.includes(id) : this.groups.checkIfUserIsInGroup(id));
    await Promise.all(joinedGroups(cart, this.groups.groups, inGroup).map((group) => this.groups.addMember(buyer, group)));
  }
}
