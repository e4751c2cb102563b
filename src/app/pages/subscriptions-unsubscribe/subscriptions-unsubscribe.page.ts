import { Component, inject } from '@angular/core';
import { ActivatedRoute } from '@angular/router';
import { switchMap } from 'rxjs';

import type { LocationRecord } from '../../../records/location';
import type { ChargeRecord } from '../../../records/payment';
import type { Subscribable, SubscribablePlan } from '../../../records/subscribable';
import type { Subscription } from '../../../records/subscription';
import { planOf, plansOpenTo, rate, subscriptionState, subscriptionTo, taxInPrice, termsOfChange } from '../../../rules/subscriptions';
import { whileShown } from '../../components/while-shown';
import { AuthService } from '../../services/auth/auth.service';
import { LocationService } from '../../services/location/location.service';
import { logged } from '../../services/logged';
import { Overlays } from '../../services/overlays/overlays.service';
import { PaymentService } from '../../services/payment/payment.service';
import { SubscribablesService } from '../../services/subscribables/subscribables.service';
import { UiFeedbackService } from '../../services/uiFeedback/uiFeedback.service';

/** What a customer has subscribed to: what it costs, the way to another plan, the way out, and his invoices. */
@Component({ standalone: false, templateUrl: './subscriptions-unsubscribe.page.html' })
export class SubscriptionsUnsubscribePage {
  private readonly auth = inject(AuthService);
  private readonly overlays = inject(Overlays);
  private readonly places = inject(LocationService);
  private readonly service = inject(SubscribablesService);
  private readonly ui = inject(UiFeedbackService);
  private readonly id: string = inject(ActivatedRoute).snapshot.params['id'];
  readonly rate = rate;
  readonly taxInPrice = taxInPrice;

  /** What was paid for subscriptions, all of them; null until it is known. */
  charges: ChargeRecord[] | null = null;
  nextPayment: Date | null = null;

  private readonly readCharges: () => void;

  constructor() {
    const payment = inject(PaymentService);
    const invoiced = () =>
      payment.listCustomerCharges().then(
        ({ data }) => data.filter(({ invoice }) => invoice !== null),
        () => [],
      );
    this.readCharges = whileShown(() =>
      this.auth.account.pipe(switchMap(invoiced)).subscribe((charges) => void logged(this.receive(charges))),
    );
  }

  private async receive(charges: ChargeRecord[]): Promise<void> {
    this.charges = charges;
    this.nextPayment = await this.service.nextPayment(this.id, charges);
  }

  get loading(): boolean {
    return this.service.loading || this.auth.loadingSubscriptions;
  }

  get subscription(): Subscription | undefined {
    return subscriptionTo(this.auth.mySubscriptions, this.id);
  }

  /** A copy with the plans that are open to this customer, and his own. */
  get subscribable(): Subscribable | null {
    const found = this.service.subscribables.find(({ id }) => id === this.id);
    return found ? { ...found, plans: plansOpenTo(found, this.auth.viewer, this.subscription?.planId) } : null;
  }

  get location(): LocationRecord | undefined {
    return this.places.returnLocationObjectFromId(this.auth.chosenLocation);
  }

  get paused(): boolean {
    return !!this.subscription && subscriptionState(this.subscription, this.service.settings) === 'paused';
  }

  isSelectedPlan({ stripePlanId }: SubscribablePlan): boolean {
    return stripePlanId === this.subscription?.planId;
  }

  timeOf = (seconds: number): Date => new Date(seconds * 1000);

  explainPause(): Promise<void> {
    return this.ui.presentAlert('Paused', null, 'This subscription is currently paused. Payments are not currently being collected.');
  }

  async displayInvoice(subscriptionCharge: ChargeRecord, subscribable: Subscribable): Promise<void> {
    await this.overlays.openModal(() => import('../invoice/invoice.page').then((file) => file.InvoicePage), {
      subscriptionCharge,
      subscribable,
    });
  }

  async changePlan(plan: SubscribablePlan): Promise<void> {
    const { subscribable, subscription } = this;
    if (!subscribable || !subscription) return;
    const terms = termsOfChange(planOf(subscribable, subscription.planId), plan);
    const question = `Are you sure you want to change this subscription? ${terms}`.trim();
    if (!(await this.ui.confirm('Change subscription', question, 'Change'))) return;
    await this.service.changePlan(subscription, plan);
    this.readCharges(); // some changes are paid at once
  }

  async unsubscribe(): Promise<void> {
    const question =
      'Were sad to see you go. Please let us know why you have decided to cancel your subscription. ' +
      'It ends today, and what is left of the present plan is not paid back.';
    const typed = await this.ui.prompt('Unsubscribe?', [{ name: 'why', placeholder: 'mind telling us why? ...' }], 'Unsubscribe', question);
    if (!typed) return;
    const { subscription } = this;
    if (subscription) await this.service.unsubscribe(subscription, subscription.uid, typed['why'], false);
    else await this.ui.presentAlert('Error', null, 'Could not find subscription subscription. Please contact staff.');
  }
}
