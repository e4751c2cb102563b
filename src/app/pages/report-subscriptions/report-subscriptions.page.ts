import { Component, inject } from '@angular/core';
import { Platform } from '@ionic/angular/platform';

import { type Subscription, SUBSCRIPTIONS } from '../../../records/subscription';
import { personName } from '../../../rules/person';
import { PeriodReport } from '../../components/period-report/period-report';
import { Overlays } from '../../services/overlays/overlays.service';
import { ReportStripeService } from '../../services/reportStripe/reportStripe.service';
import { UiFeedbackService } from '../../services/uiFeedback/uiFeedback.service';

const row = ({ id, firstName, lastName, photo, status, subscribableTitle, created, cancelledDate }: Subscription) => ({
  id,
  firstName,
  lastName,
  photo,
  status,
  subscribableTitle,
  created,
  cancelledDate,
});

/** Who has subscribed and who has left in a period, and what the subscriptions brought in. */
@Component({ standalone: false, templateUrl: './report-subscriptions.page.html' })
export class ReportSubscriptionsPage {
  private readonly overlays = inject(Overlays);
  private readonly ui = inject(UiFeedbackService);
  readonly charges = inject(ReportStripeService);
  private loading = this.charges.getAllCharges();
  readonly desktop = inject(Platform).is('desktop');

  readonly created = new PeriodReport(SUBSCRIPTIONS, 'created', row);
  readonly cancelled = new PeriodReport(SUBSCRIPTIONS, 'cancelledDate', row);
  view: 'activity' | 'payments' = 'activity';
  readonly name = personName;
  readonly timeOf = (seconds: number): Date => new Date(seconds * 1000);

  /** After another period was chosen, or none. The provider is asked anew: it may have told nothing before, and customers go on paying. */
  fetchSubscriptions(): void {
    this.view = 'activity';
    this.cancelled.show(this.created);
    if (this.created.fetched) this.loading = this.charges.getAllCharges();
  }

  get incomplete(): boolean {
    return this.charges.allChargesLoading || !this.charges.allChargesLoaded;
  }

  /** Those that are there by now, then all. */
  async listPayments(): Promise<void> {
    this.view = 'payments';
    this.filterCharges();
    await this.loading;
    this.filterCharges();
  }

  async showCsv(): Promise<void> {
    if (this.incomplete) await this.ui.busy(this.loading, 'Payments are still loading.');
    if (this.incomplete) await this.ui.presentAlert('Incomplete', null, 'Not all payments could be loaded.');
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
