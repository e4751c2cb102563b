import { inject, Injectable } from '@angular/core';

import type { CartItem, Order } from '../../../records/order';
import { userPath } from '../../../records/user';
import { joinedGroups, purchaseAction, unitsOfPurchase } from '../../../rules/purchase';
import type { UnitChange } from '../../../rules/rewards';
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

  /** The stamps that are written with the order. Of a customer for whom staff enter it only what he earns. */
  unitsOf({ cart, uid }: Order): UnitChange[] {
    return unitsOfPurchase(cart, this.rewards.programs).filter(({ units }) => units > 0 || uid === this.auth.uid);
  }

  /** Nobody waits for it. Staff may have entered the order: then the customer gets it all. */
  follow(order: Order, buyer: string): void {
    if (buyer === this.auth.uid) this.rewards.showEarned(this.unitsOf(order));
    void logged(this.addToGroup(order.cart, buyer));
    void logged(this.database.merge(userPath(buyer), { lastPurchase: new Date() }));
  }

  /** All that is left to do for an order that the server has stored with its payment. */
  tell(order: Order, buyer: string): void {
    this.trackPurchaseEvent(order);
    if (buyer !== this.auth.uid) return;
    for (const { product, rewardActive, discountActive } of order.cart)
      if (product.id && !rewardActive && !discountActive) this.rewards.tellEarned('product', product.id);
  }

  private trackPurchaseEvent(order: Order): void {
    const currency = this.locations.returnLocationObjectFromId(order.location)?.currency;
    const data = { value: order.price, currency };
    this.analytics.sendEvent('ecommerce_purchase', purchaseAction(order, this.auth.uid), null, order.price, data);
  }

  private async addToGroup(cart: readonly CartItem[], buyer: string): Promise<void> {
    const theirs = buyer === this.auth.uid ? null : await this.auth.checkMyGroups(buyer);
    const inGroup = (id: string) => (theirs ? id === 'all' || theirs.includes(id) : this.groups.checkIfUserIsInGroup(id));
    await Promise.all(joinedGroups(cart, this.groups.groups, inGroup).map((group) => this.groups.addMember(buyer, group)));
  }
}
