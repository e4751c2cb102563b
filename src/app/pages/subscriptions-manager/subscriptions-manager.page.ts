import { Component, inject } from '@angular/core';
import { NavController } from '@ionic/angular/nav-controller';
import { of, switchMap, tap } from 'rxjs';

import type { Query } from '../../../records/stored';
import type { Subscribable, SubscribablePlan } from '../../../records/subscribable';
import { type Subscription, SUBSCRIPTIONS, type SubscriptionStatus } from '../../../records/subscription';
import { personName } from '../../../rules/person';
import { whileShown } from '../../components/while-shown';
import { AuthService } from '../../services/auth/auth.service';
import { Database } from '../../services/database/database.service';
import { logged } from '../../services/logged';
import { Overlays } from '../../services/overlays/overlays.service';
import { StaffDisplayService } from '../../services/staffDisplay/staffDisplay.service';
import { SubscribablesService } from '../../services/subscribables/subscribables.service';
import { UserDetailService } from '../../services/userDetail/userDetail.service';

const STATUSES: { label: string; icon: string; status: SubscriptionStatus | null }[] = [
  { label: 'AllStatus', icon: 'apps', status: null },
  { label: 'Active', icon: 'checkmark', status: 'active' },
  { label: 'Cancelled', icon: 'remove', status: 'cancelled' },
];

/** The subscriptions of a location: who has which, on what plan, and who has left. */
@Component({ standalone: false, templateUrl: './subscriptions-manager.page.html', styles: 'ion-searchbar { flex: 1 1 150px; }' })
export class SubscriptionsManagerPage {
  readonly auth = inject(AuthService);
  readonly service = inject(SubscribablesService);
  private readonly detail = inject(UserDetailService);
  private readonly overlays = inject(Overlays);
  private readonly nav = inject(NavController);

  readonly statuses = STATUSES;
  showSearch = false;
  loading = true;
  /** Null until they have arrived. */
  subscriptions: Subscription[] | null = null;
  currentSubscribable: Subscribable | null = null;
  readonly filters: { firstName: string; lastName: string; status: SubscriptionStatus | null; subscribableId: string | null } = {
    firstName: '',
    lastName: '',
    status: 'active',
    subscribableId: null,
  };
  private readonly read: () => void;

  constructor() {
    const database = inject(Database);
    this.read = whileShown(() => {
      const chosen = Object.entries(this.filters).flatMap(([field, value]): NonNullable<Query['where']> =>
        value ? [[field, '==', value]] : [],
      );
      const listed = (location: string) =>
        database.liveList<Subscription>(SUBSCRIPTIONS, { where: [['location', '==', location], ...chosen], orderBy: ['-created'] });
      return this.auth.user
        .pipe(
          tap(() => (this.loading = true)),
          switchMap((user) => (user?.activeLocation ? listed(user.activeLocation) : of([]))),
        )
        .subscribe((subscriptions) => {
          this.subscriptions = subscriptions;
          this.loading = false;
        });
    });
    void logged(inject(StaffDisplayService).seen('newSubscriptions'));
  }

  /** Names are stored in small letters. */
  filterByName(field: 'firstName' | 'lastName', name: string | null | undefined): void {
    this.filters[field] = (name ?? '').toLowerCase();
    this.read();
  }

  filterByStatus(status: SubscriptionStatus | null): void {
    this.filters.status = status;
    this.read();
  }

  filterByTitle(subscribable: Subscribable | null): void {
    this.currentSubscribable = subscribable;
    this.filters.subscribableId = subscribable?.id ?? null;
    this.read();
  }

  /** Plans mean something only among the running subscriptions to one subscribable. */
  showPlan(): boolean {
    return this.filters.status === 'active' && !!this.currentSubscribable?.plans;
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
    // Copies: what changes on the desk meanwhile must not change what staff have decided on.
    await this.overlays.openModal(
      load,
      structuredClone({ subscribable: this.currentSubscribable as Subscribable, subscriptions: this.subscriptions ?? [] }),
    );
  }
}
