import { Component, inject } from '@angular/core';
import { ActivatedRoute } from '@angular/router';

import type { ShippingAddress } from '../../../records/order';
import { cardFacts } from '../../../records/payment';
import type { Subscribable, SubscribablePlan } from '../../../records/subscribable';
import { plansOpenTo, rate, simplePlan, subscriptionTo } from '../../../rules/subscriptions';
import { whileShown } from '../../components/while-shown';
import { AuthService } from '../../services/auth/auth.service';
import { Overlays } from '../../services/overlays/overlays.service';
import { CardWalletService } from '../../services/payment/card-wallet.service';
import { PaymentService } from '../../services/payment/payment.service';
import { SubscribablesService } from '../../services/subscribables/subscribables.service';

/** One subscribable: the customer chooses a plan, where it is sent and a card, and subscribes. */
@Component({
  standalone: false,
  templateUrl: './subscriptions-subscribe.page.html',
  styles: '.column > div { display: grid; gap: var(--gap); }',
})
export class SubscriptionsSubscribePage {
  readonly auth = inject(AuthService);
  readonly payment = inject(PaymentService);
  private readonly overlays = inject(Overlays);
  private readonly service = inject(SubscribablesService);
  private readonly wallet = inject(CardWalletService);
  private readonly id: string = inject(ActivatedRoute).snapshot.params['id'];
  readonly rate = rate;

  selectedPlanIdOnAdvanced: string | null = null;
  shippingAddress: ShippingAddress | null = null;

  constructor() {
    // Somebody else may sign in while the page is open, and has other addresses.
    whileShown(() => this.auth.account.subscribe(() => (this.shippingAddress = null)));
  }

  get loading(): boolean {
    return this.service.loading || this.auth.loadingSubscriptions || this.auth.loadingGroups;
  }

  /** As it is offered to this customer by now: a copy with the plans that are open to him. */
  get subscribable(): Subscribable | null {
    const found = this.service.subscribables.find(({ id }) => id === this.id);
    return found ? { ...found, plans: plansOpenTo(found, this.auth.viewer) } : null;
  }

  get subscribedAlready(): boolean {
    return !!subscriptionTo(this.auth.mySubscriptions, this.id);
  }

  /** A price that stands alone is chosen already; one that is alone since the chosen one has gone is not. */
  get chosen(): SubscribablePlan | null {
    const { subscribable, selectedPlanIdOnAdvanced: selected } = this;
    const plans = subscribable ? (subscribable.plans ?? [simplePlan(subscribable)]) : [];
    const first = plans.length === 1 && !selected ? plans[0] : null;
    return plans.find(({ stripePlanId }) => stripePlanId === selected) ?? first;
  }

  /** The card that is charged: "Visa *4242". */
  get cardDesc(): string {
    const [source] = this.auth.myPaymentSources;
    const card = source && cardFacts(source);
    return card ? `${card.brand} *${card.last4}` : '';
  }

  async selectShipping(): Promise<void> {
    const load = () =>
      import('../subscriptions-subscribe-delivery/subscriptions-subscribe-delivery.page').then(
        (file) => file.SubscriptionsSubscribeDeliveryPage,
      );
    this.shippingAddress = (await this.overlays.openModal(load))?.data ?? this.shippingAddress;
  }

  cardSettings(): Promise<void> {
    return this.wallet.openCardWallet();
  }

  async subscribe({ stripePlanId: planId }: SubscribablePlan): Promise<void> {
    const { subscribable, shippingAddress } = this;
    const customerId = this.auth.userObject?.stripeCustomerId;
    if (subscribable && planId && customerId) await this.service.subscribe({ subscribable, planId, customerId, shippingAddress });
  }
}
