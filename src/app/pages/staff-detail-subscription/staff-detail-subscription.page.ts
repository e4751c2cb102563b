import { Component, inject } from '@angular/core';

import { SUBSCRIBABLE, type Subscribable, type SubscribablePlan } from '../../../records/subscribable';
import { type Subscription, subscriptionCopies } from '../../../records/subscription';
import { personName } from '../../../rules/person';
import { planOf, termsOfChange } from '../../../rules/subscriptions';
import { whileShown } from '../../components/while-shown';
import { Database } from '../../services/database/database.service';
import { SubscribablesService } from '../../services/subscribables/subscribables.service';
import { UiFeedbackService } from '../../services/uiFeedback/uiFeedback.service';
import { UserDetailService } from '../../services/userDetail/userDetail.service';

const PAUSE =
  'You can manually pause subscriptions in the stripe console. Then press here to mark the subscription as paused so the user can see that payment collection is currently disabled. Dont forget to turn pause off when you restart the subscription.';
const FOR_GOOD =
  'This will permanantly unsubscribe the customer, cancel payments & remove from any groups. This cannot be undone. Are you sure?.';
const OLD_RECORD = 'Email not saved on subscription under previous subscription data structure. Use Uid or name to locate user';

/** One subscription as it was when it was opened, with what staff can do about it. */
@Component({ standalone: false, templateUrl: './staff-detail-subscription.page.html' })
export class StaffDetailSubscriptionPage {
  private readonly database = inject(Database);
  private readonly service = inject(SubscribablesService);
  private readonly ui = inject(UiFeedbackService);
  readonly detail = inject(UserDetailService);

  /** As it is offered now; null until it has arrived. */
  subscribable: Subscribable | null = null;
  readonly oldRecord = OLD_RECORD;
  private pausing = false;

  constructor() {
    whileShown(() => {
      const id = this.detail.selectedSubscription?.subscribableId;
      return id
        ? this.database.live<Subscribable>(`${SUBSCRIBABLE.path}/${id}`).subscribe((found) => (this.subscribable = found))
        : undefined;
    });
  }

  name({ firstName, lastName }: Subscription): string {
    return personName({ firstName: firstName || 'fnu', lastName: lastName || 'lnu' });
  }

  async changePlan(subscription: Subscription, plan: SubscribablePlan): Promise<void> {
    const terms = this.subscribable && termsOfChange(planOf(this.subscribable, subscription.planId), plan);
    if (!(await this.ui.confirm('Change?', terms || 'Press change to proceed.', 'Change'))) return;
    if (await this.service.changePlan(subscription, plan, true)) subscription.planId = plan.stripePlanId as string;
  }

  /** Only a note for people: the provider knows nothing of it. */
  async togglePause(subscription: Subscription): Promise<void> {
    if (this.pausing) return;
    this.pausing = true;
    const manualPause = !subscription.manualPause;
    subscription.manualPause = manualPause;
    const [path, own] = subscriptionCopies(subscription.id as string, subscription.uid);
    const stored = await this.ui.report(this.database.updateCopies(path, own, { manualPause }));
    if (!stored) subscription.manualPause = !manualPause;
    this.pausing = false;
  }

  explainPause(): Promise<void> {
    return this.ui.presentAlert('How pause works.', null, PAUSE);
  }

  async unsubscribe(subscription: Subscription): Promise<void> {
    const typed = await this.ui.prompt('Unsubscribe', [{ name: 'why', placeholder: 'customer can see ...' }], 'Unsubscribe', FOR_GOOD);
    if (typed) await this.service.unsubscribe(subscription, subscription.uid, typed['why'], true);
  }
}
