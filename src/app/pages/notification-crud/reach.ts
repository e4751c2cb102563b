import { inject } from '@angular/core';

import type { NotificationTarget } from '../../../records/notification';
import type { Query } from '../../../records/stored';
import { USERS } from '../../../records/user';
import { addDays } from '../../../rules/time';
import { Database } from '../../services/database/database.service';
import { PaymentService } from '../../services/payment/payment.service';

/** Counts whom a notification would reach now. What its audience needs and nobody has chosen leaves it to nobody. */
export function notificationReach(): (target: NotificationTarget) => Promise<number> {
  const [database, payment] = [inject(Database), inject(PaymentService)];
  const users = (...where: NonNullable<Query['where']>) => database.count(USERS, { where });
  const found = async (search: PromiseLike<string[]>) => (await search).length;
  return async ({ type, topic, groupId, contentId, contentTime, contentAfterDate, rewardId, rewardLowerLimit, rewardUpperLimit, days }) => {
    switch (type) {
      case 'all':
        return users();
      case 'location':
        return users(['activeLocation', '==', topic]);
      case 'userGroup':
      case 'subscribedGroup':
        return groupId ? found(payment.getUsersByGroup(groupId)) : 0;
      case 'lastPurchase':
        return days === null ? 0 : users(['lastPurchase', '<', addDays(new Date(), -days)]);
      case 'lastActive':
        return days === null ? 0 : found(payment.getUsersLastActiveBefore(days));
      case 'cart':
        return found(payment.getUsersCart());
      case 'reward':
        return rewardId && rewardLowerLimit !== null && rewardUpperLimit !== null
          ? found(payment.getUsersRewards(rewardId, rewardLowerLimit, rewardUpperLimit))
          : 0;
      case 'content':
        return contentId && contentTime !== null ? found(payment.getUsersEngagement(contentId, contentTime, contentAfterDate)) : 0;
    }
  };
}
