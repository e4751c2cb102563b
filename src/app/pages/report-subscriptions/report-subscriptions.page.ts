import { Component, inject } from '@angular/core';
import { Platform } from '@ionic/angular/platform';

import { type Subscription, SUBSCRIPTIONS } from '../../../records/subscription';
import { personName } from '../../../rules/person';
import { PeriodReport } from '../../components/period-report/period-report';
import { Overlays } from '../../services/overlays/overlays.service';
import { ReportStripeService } from '../../services/reportStripe/reportStripe.service';

/** Who has subscribed and who has left in a period, and what the subscriptions brought in. */
@Component({ standalone: false, templateUrl: './report-subscriptions.page.html' })
export class ReportSubscriptionsPage {
  private readonly overlays = inject(Overlays);
  readonly charges = inject(ReportStripeService);
  readonly desktop = inject(Platform).is('desktop');

  readonly created = new PeriodReport<Subscription>(SUBSCRIPTIONS, 'created');
  readonly cancelled = new PeriodReport<Subscription>(SUBSCRIPTIONS, 'cancelledDate');
  view: 'activity' | 'payments' = 'activity';
  readonly name = personName;
  readonly timeOf = (seconds: number): Date => new Date(seconds * 1000);

  /** After another period was chosen, or none. */
  fetchSubscriptions(): void {
    this.view = 'activity';
    this.cancelled.show(this.created);
    if (this.created.fetched) void this.charges.getAllCharges();
  }

  /** Charges go on arriving: each time those are shown that are there by then. */
  listPayments(): void {
    this.filterCharges();
    this.view = 'payments';
  }

  async showCsv(): Promise<void> {
    this.filterCharges();
    const load = () => import('../report-subscriptions-csv/report-subscriptions-csv.page').then((file) => file.ReportSubscriptionsCsvPage);
    const subscriptionCharges = this.charges.allSubscriptionFilteredChargesCreatedBetween;
    await this.overlays.openModal(load, { subscriptionCharges }, { cssClass: 'modal-full' });
  }

  private filterCharges(): void {
    const { startTime, endTime } = this.created;
    if (startTime && endTime) this.charges.filterAllChargesTimeRestricted(this.charges.allCharges, startTime, endTime, 'subscriptions');
  }
}
