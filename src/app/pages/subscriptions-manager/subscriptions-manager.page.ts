import { Component, inject, signal } from '@angular/core';
import { toObservable } from '@angular/core/rxjs-interop';
import { NavController } from '@ionic/angular/nav-controller';
import { combineLatest, map, tap } from 'rxjs';

import type { Subscribable, SubscribablePlan } from '../../../records/subscribable';
import { type Subscription, SUBSCRIPTIONS, type SubscriptionStatus } from '../../../records/subscription';
import { personName } from '../../../rules/person';
import { latest, type Listed, matching } from '../../components/latest/latest';
import { AuthService } from '../../services/auth/auth.service';
import { Database } from '../../services/database/database.service';
import { logged } from '../../services/logged';
import { Overlays } from '../../services/overlays/overlays.service';
import { StaffDisplayService } from '../../services/staffDisplay/staffDisplay.service';
import { SubscribablesService } from '../../services/subscribables/subscribables.service';
import { UiFeedbackService } from '../../services/uiFeedback/uiFeedback.service';
import { UserDetailService } from '../../services/userDetail/userDetail.service';

const STATUSES: { label: string; icon: string; status: SubscriptionStatus | null }[] = [
  { label: 'AllStatus', icon: 'apps', status: null },
  { label: 'Active', icon: 'checkmark', status: 'active' },
  { label: 'Cancelled', icon: 'remove', status: 'cancelled' },
];

interface Filters {
  firstName: string;
  lastName: string;
  status: SubscriptionStatus | null;
  subscribableId: string | null;
}

const listed = (location: string, filters: Filters): Listed => ({
  path: SUBSCRIPTIONS,
  where: matching({ location, ...filters }),
  orderBy: ['-created'],
  limit: 40,
  counted: true,
});

/** The subscriptions of a location: who has which, on what plan, and who has left. */
@Component({ standalone: false, templateUrl: './subscriptions-manager.page.html', styles: 'ion-searchbar { flex: 1 1 150px; }' })
export class SubscriptionsManagerPage {
  readonly auth = inject(AuthService);
  readonly service = inject(SubscribablesService);
  private readonly detail = inject(UserDetailService);
  private readonly overlays = inject(Overlays);
  private readonly nav = inject(NavController);
  private readonly database = inject(Database);
  private readonly ui = inject(UiFeedbackService);

  readonly statuses = STATUSES;
  showSearch = false;
  currentSubscribable: Subscribable | null = null;
  readonly filters = signal<Filters>({ firstName: '', lastName: '', status: 'active', subscribableId: null });
  private asked: Listed | null = null;
  readonly subscriptions = latest<Subscription>(
    combineLatest([this.auth.location, toObservable(this.filters)]).pipe(
      map(([location, filters]) => (location ? listed(location, filters) : null)),
      tap((list) => (this.asked = list)),
    ),
  );

  constructor() {
    void logged(inject(StaffDisplayService).seen('newSubscriptions'));
  }

  filter(changed: Partial<Filters>): void {
    this.filters.update((filters) => ({ ...filters, ...changed }));
  }

  filterByTitle(subscribable: Subscribable | null): void {
    this.currentSubscribable = subscribable;
    this.filter({ subscribableId: subscribable?.id ?? null });
  }

  /** Plans mean something only among the running subscriptions to one subscribable. */
  showPlan(): boolean {
    return this.filters().status === 'active' && !!this.currentSubscribable?.plans;
  }

  returnPlan(planId: string): SubscribablePlan | undefined {
    return this.currentSubscribable?.plans?.find(({ stripePlanId }) => stripePlanId === planId);
  }

  title({ subscribableTitle, firstName, lastName }: Subscription): string {
    return `${subscribableTitle ?? ''} - ${personName({ firstName: firstName || 'fnu', lastName: lastName || 'lnu' })}`;
  }

  toDetail(subscription: Subscription): void {
    this.detail.selectedSubscription = subscription;
    void this.nav.navigateForward('/staffDetailSubscription');
  }

  async launchPlanWizard(): Promise<void> {
    const load = () =>
      import('../subscriptions-manager-plan-wizard/subscriptions-manager-plan-wizard.page').then(
        (file) => file.SubscriptionsManagerPlanWizardPage,
      );
    // All of them, listed or not. They are copies: what changes on the desk meanwhile must not change what staff have decided on.
    const subscribable = structuredClone(this.currentSubscribable as Subscribable);
    const { where, orderBy } = this.asked ?? {};
    const reading = this.ui.busyIfSlow(this.database.readList<Subscription>(SUBSCRIPTIONS, { where, orderBy }));
    if (await this.ui.report(reading)) await this.overlays.openModal(load, { subscribable, subscriptions: await reading });
  }
}
