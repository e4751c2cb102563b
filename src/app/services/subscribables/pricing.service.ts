import { inject, Injectable } from '@angular/core';

import type { PlanInterval } from '../../../records/payment';
import type { Subscribable, SubscribablePlan } from '../../../records/subscribable';
import { cents } from '../../../rules/money';
import { planNickname } from '../../../rules/subscriptions';
import { PaymentService } from '../payment/payment.service';

type Priced = Pick<Subscribable, 'stripeProductId' | 'availableAt'>;

/** Tells the card provider what customers can subscribe to, before it is stored: nothing is offered that nobody can bill. */
@Injectable({ providedIn: 'root' })
export class PricingService {
  private readonly payment = inject(PaymentService);

  /** Fills in the provider's ids of a new subscribable. After a refusal the next try goes on where this one has ended. */
  async createProduct(id: string, subscribable: Subscribable): Promise<void> {
    subscribable.stripeProductId ||= (await this.payment.createProduct(id)).id;
    const { title, interval, amount } = subscribable;
    subscribable.stripePlanId = await this.addPrice(subscribable, title, interval, amount);
  }

  /** The plan with the provider's id of it. */
  async createPlan(subscribable: Priced, plan: SubscribablePlan): Promise<SubscribablePlan> {
    const { name, interval, price } = { ...plan, interval: plan.interval ?? 'month' };
    return { ...plan, interval, stripePlanId: await this.addPrice(subscribable, name, interval, price) };
  }

  private async addPrice({ stripeProductId, availableAt }: Priced, name: string | null, interval: PlanInterval, price: number) {
    const nickname = planNickname(name, interval, price);
    return (await this.payment.addProductPricingPlan(stripeProductId, interval, cents(price), nickname, availableAt)).id;
  }
}
