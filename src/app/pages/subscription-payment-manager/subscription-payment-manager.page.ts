import { Component, inject } from '@angular/core';
import { takeUntilDestroyed } from '@angular/core/rxjs-interop';
import { NavController } from '@ionic/angular/nav-controller';
import { firstValueFrom } from 'rxjs';

import { SUBSCRIPTION_SETTINGS } from '../../../records/subscription';
import {
  FAILED,
  PROVIDER_WEBHOOKS,
  SUBSCRIPTION_PAYMENTS,
  SUBSCRIPTION_PAYMENTS_ARCHIVE,
  type SubscriptionPayment,
} from '../../../records/subscription-payment';
import { personName } from '../../../rules/person';
import { nextPaymentStep, paymentSteps } from '../../../rules/subscriptions';
import { statusDesk } from '../../components/status-desk/status-desk';
import { Database } from '../../services/database/database.service';
import { SubscribablesService } from '../../services/subscribables/subscribables.service';
import { UiFeedbackService } from '../../services/uiFeedback/uiFeedback.service';
import { UserDetailService } from '../../services/userDetail/userDetail.service';

const NOT_ENABLED =
  'You can recieve notifications and manage records of "Subscription Payments". Payments will occur weekly, monthly or yearly depending on the users subscription. To begin recieving notifications and records you must enable stripe webhooks. Press here to enable.';
const NONE_WAITING =
  "Records of each \"Subscription Payment\" which has 'succeeded' or 'failed' will appear here for you to review. You currently have no payments waiting for review.";

/** Every bill of a subscription, until staff have worked it off. */
@Component({ standalone: false, templateUrl: './subscription-payment-manager.page.html' })
export class SubscriptionPaymentManagerPage {
  private readonly database = inject(Database);
  private readonly subscribables = inject(SubscribablesService);
  private readonly details = inject(UserDetailService);
  private readonly ui = inject(UiFeedbackService);
  private readonly nav = inject(NavController);

  /** Without them the provider tells of no payment. Null until they have arrived. */
  activeHooks: readonly unknown[] | null = null;

  readonly desk = statusDesk<SubscriptionPayment>({
    path: SUBSCRIPTION_PAYMENTS,
    archive: SUBSCRIPTION_PAYMENTS_ARCHIVE,
    orderBy: '-date',
    drawable: ({ subscription, subscribable, invoice }) => !!subscription && !!subscribable && !!invoice?.data?.object,
    statuses: () => this.steps,
    ready: () => firstValueFrom(this.database.live(SUBSCRIPTION_SETTINGS.path)),
    next: (steps, status) => (steps.length ? nextPaymentStep(steps, status) : null), // there is always "failed", once they are known
    counts: (subscriptionPaymentStatus) => ({ subscriptionPaymentStatus }),
  });
  readonly name = personName;
  readonly currency = (cents: number): number => cents / 100;

  constructor() {
    this.database
      .liveList(PROVIDER_WEBHOOKS)
      .pipe(takeUntilDestroyed())
      .subscribe((hooks) => (this.activeHooks = hooks));
  }

  private get steps() {
    return this.subscribables.settingsLoading ? undefined : paymentSteps(this.subscribables.settings).map((name) => ({ name }));
  }

  get empty(): { text: string; route: string | null } {
    return this.activeHooks?.length === 0 ? { text: NOT_ENABLED, route: '/setupStripe' } : { text: NONE_WAITING, route: null };
  }

  detailSubscriptionPayment(payment: SubscriptionPayment): void {
    this.details.selectedSubscriptionPayment = payment;
    void this.nav.navigateForward('/staffDetailSubscriptionPayment');
  }

  async delete({ id }: SubscriptionPayment): Promise<void> {
    if (await this.ui.confirmDelete('payment')) await this.desk.report(this.database.remove(`${SUBSCRIPTION_PAYMENTS}/${id}`));
  }

  /** The final status is the last one that staff have set up; refused payments never reach it. */
  async archiveAll(): Promise<void> {
    const answers = ['Cancel', 'All', 'Final Status'] as const;
    const answer = await this.ui.ask('Archive All', null, answers, 'Would you like to archive all payments?');
    const final = this.desk.statuses.filter(({ name }) => name !== FAILED).at(-1)?.name;
    if (answer === 'All') await this.desk.archiveListed(() => true);
    if (answer === 'Final Status') await this.desk.archiveListed(({ status }) => status === final);
  }
}
