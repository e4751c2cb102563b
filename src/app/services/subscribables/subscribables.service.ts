import { inject, Injectable } from '@angular/core';
import { NavController } from '@ionic/angular/nav-controller';
import { map, type Observable } from 'rxjs';

import { completed } from '../../../records/kind';
import type { ChargeRecord } from '../../../records/payment';
import type { Query } from '../../../records/stored';
import { SUBSCRIBABLE, type Subscribable, type SubscribablePlan } from '../../../records/subscribable';
import {
  customerSubscriptionsPath,
  type Subscription,
  SUBSCRIPTION_SETTINGS,
  subscriptionCopies,
  type SubscriptionSettings,
} from '../../../records/subscription';
import { type GroupMembership, membershipsPath } from '../../../records/user';
import { USER_GROUP } from '../../../records/user-group';
import { byIndex } from '../../../rules/by-index';
import {
  type Choice,
  grantedGroups,
  groupsToLeave,
  isPeriodOf,
  newSubscription,
  ownMembership,
  planOf,
  subscriptionTo,
} from '../../../rules/subscriptions';
import { AnalyticsService } from '../analytics/analytics.service';
import { AuthService } from '../auth/auth.service';
import { LinksService } from '../auth/links.service';
import { Database } from '../database/database.service';
import type { RecordWrite } from '../database/source';
import { FcmService } from '../fcm/fcm.service';
import { oneAtATime } from '../one-at-a-time';
import { PaymentService } from '../payment/payment.service';
import { reasonOf, UiFeedbackService } from '../uiFeedback/uiFeedback.service';
import { isLost, orFound } from '../unanswered';

const NOT_ENDED =
  'The customer has not be unsubscribed on stripe. They will continue to be charged. You can press Force App to force the app to mark them as unsubscribed in the case where you have manually updated stripe. DO NOT DO THIS unless you are sure you have unsubscribed them on stripe.';

const CHANGED = {
  customer:
    'Your subscription has been changed to a new plan. Your next invoice will reflect this new plan along with any prorations you are entitled to.',
  staff: 'Subscription has been changed to a new plan. The next invoice will reflect this new plan along with any prorations entitled.',
};

class Unnoted extends Error {}

const RUNNING: Query = { where: [['status', '==', 'active']] };

/** So many invoices are looked through. */
const LATEST = 10;

/**
 * What customers can subscribe to, and the way in and out of a subscription. The card provider comes first, then all records in one batch: nobody
 * has what he does not pay for, or pays for what he does not have.
 */
@Injectable({ providedIn: 'root' })
export class SubscribablesService {
  private readonly analytics = inject(AnalyticsService);
  private readonly auth = inject(AuthService);
  private readonly database = inject(Database);
  private readonly fcm = inject(FcmService);
  private readonly links = inject(LinksService);
  private readonly nav = inject(NavController);
  private readonly payment = inject(PaymentService);
  private readonly ui = inject(UiFeedbackService);

  settings: SubscriptionSettings | null = null;
  settingsLoading = true;
  subscribables: Subscribable[] = [];
  activeSubscribables: Subscribable[] = [];
  archivedSubscribables: Subscribable[] = [];
  loading = true;
  private readonly once = oneAtATime();

  constructor() {
    this.database.live<SubscriptionSettings>(SUBSCRIPTION_SETTINGS.path).subscribe((settings) => {
      this.settings = completed(SUBSCRIPTION_SETTINGS.blank(), settings);
      this.settingsLoading = false;
    });
    this.database.liveList<Subscribable>(SUBSCRIBABLE.path).subscribe((found) => {
      this.subscribables = byIndex(found).map((subscribable) => completed(SUBSCRIBABLE.blank(), subscribable));
      this.activeSubscribables = this.subscribables.filter(({ archived }) => archived !== true);
      this.archivedSubscribables = this.subscribables.filter(({ archived }) => archived === true);
      this.loading = false;
    });
  }

  // ---- In ----

  /** Begins the billing, makes the customer a member and leads him on. He is told what went wrong, and can try again. */
  async subscribe(choice: Choice): Promise<void> {
    await this.once(async () => {
      await this.ui.closeToast();
      if (!(await this.open(choice))) return;
      const { id, amount, interval, linkOnSubscribe } = choice.subscribable;
      void this.fcm.joinTopic(id as string);
      await this.links.leadOn(linkOnSubscribe, `/thanks?mode=subscribable&id=${id}`);
      this.analytics.sendEvent('subscription', id, null, amount, { subscribable_id: id, amount, interval });
    });
  }

  private async open(choice: Choice): Promise<boolean> {
    const { userObject: user } = this.auth;
    const { subscribable } = choice;
    if (!user) return false;
    let billing: string | null = null;
    const work = async () => {
      const [created, location] = [new Date(), this.auth.getCurrentActiveLocationLid()];
      if (subscriptionTo(await this.running(user.uid), subscribable.id)) throw new Error('You are already subscribed to this.');
      const memberships = await this.membershipsOf(subscribable);
      billing = await this.begin(user.uid, choice);
      await this.store(newSubscription(user, location, choice, billing, created), memberships);
    };
    try {
      await this.ui.busy(work());
      return true;
    } catch (error) {
      console.error(error);
      this.analytics.sendError(JSON.stringify(error));
      const lost = 'Network failed to add subscription to database. Please contact staff.';
      await (billing ? this.ui.presentToastWithOptions(lost, true, 'Ok') : this.ui.presentToast(reasonOf(error), 10_000));
      return false;
    }
  }

  /** Answers the id of the billing. */
  private async begin(uid: string, { subscribable, planId, customerId, shippingAddress }: Choice): Promise<string> {
    const stored = this.database.liveList<Subscription>(customerSubscriptionsPath(uid), RUNNING).pipe(
      map((held) => subscriptionTo(held, subscribable.id)),
      map((subscription) => (subscription ? { id: subscription.subscriptionId } : null)),
    );
    return (await orFound(this.payment.subscribeToPlan(customerId, planId, shippingAddress), stored)).id;
  }

  /** Under the id of its billing: who tries again, or subscribes on two devices at once, has it once. */
  private async store(subscription: Subscription, memberships: GroupMembership[]): Promise<void> {
    const { uid, subscriptionId: id } = subscription;
    const copies = subscriptionCopies(id, uid);
    if (await this.database.read(copies[1])) return; // the server has
    const writes = [
      ...copies.map((path): RecordWrite => ({ act: 'replace', path, record: { ...subscription, id } })),
      ...memberships.map((one): RecordWrite => ({ act: 'replace', path: `${membershipsPath(uid)}/${one.id}`, record: one })),
    ];
    await this.database.commit(writes).catch(async (error: unknown) => {
      if (!(await this.database.read(copies[1]))) throw error;
    });
  }

  /** A group that no longer exists is left out. */
  private async membershipsOf(subscribable: Subscribable): Promise<GroupMembership[]> {
    const others = grantedGroups(subscribable).filter((group) => group !== subscribable.id);
    const groups = await Promise.all(others.map((group) => this.database.read<GroupMembership>(`${USER_GROUP.path}/${group}`)));
    return [ownMembership(subscribable), ...groups.filter((group) => group !== null)];
  }

  private running(uid: string): Promise<Subscription[]> {
    return this.database.readList<Subscription>(customerSubscriptionsPath(uid), RUNNING);
  }

  /** The subscription as soon as the server has noted a change on it. */
  private changed({ id, uid }: Subscription, fits: (found: Subscription) => boolean): Observable<Subscription | null> {
    const own = this.database.live<Subscription>(subscriptionCopies(id as string, uid)[1]);
    return own.pipe(map((found) => (found && fits(found) ? found : null)));
  }

  /**
   * When the period ends that was billed last. Charges don't say which subscription they are for, but their invoices do. Null after a move to
   * another interval whose first bills are paid by what was left of the old one: no charge tells of them.
   */
  async nextPayment(subscribableId: string, charges: readonly ChargeRecord[]): Promise<Date | null> {
    const { uid } = this.auth;
    const subscription = uid && charges.length ? subscriptionTo(await this.running(uid), subscribableId) : undefined;
    if (!subscription) return null;
    const plan = subscription.subscribable && planOf(subscription.subscribable, subscription.planId);
    for (const { invoice } of charges.slice(0, LATEST)) {
      const bill = invoice && (await this.payment.getInvoice(invoice).then(null, () => null));
      if (!bill || bill.subscription !== subscription.subscriptionId) continue;
      const [start, end] = [bill.lines.data[0].period.start, bill.lines.data[0].period.end].map((seconds) => new Date(seconds * 1000));
      return !plan || isPeriodOf(plan.interval, start, end) ? end : null;
    }
    return null;
  }

  // ---- To another plan ----

  /** Fails when the provider refuses, and with `Unnoted` when only the records could not follow. */
  async movePlan(subscription: Subscription, { stripePlanId, prorationBehaviour }: SubscribablePlan): Promise<void> {
    const { id, uid, subscriptionId, planId } = subscription;
    const moved = this.payment.editPlan(subscriptionId, stripePlanId as string, planId, prorationBehaviour);
    await orFound<unknown>(
      moved,
      this.changed(subscription, (found) => found.planId === stripePlanId),
    );
    const record = { planId: stripePlanId };
    const writes = subscriptionCopies(id as string, uid).map((path): RecordWrite => ({ act: 'update', path, record }));
    await this.database.commit(writes).catch((error: unknown) => {
      console.error(error);
      throw new Unnoted('Your plan has been changed, but this could not be noted here. Please contact staff for assistance.');
    });
  }

  /** The same with a word about how it went. */
  async changePlan(subscription: Subscription, plan: SubscribablePlan, staff = false): Promise<boolean> {
    try {
      await this.ui.busy(this.movePlan(subscription, plan));
    } catch (error) {
      console.error(error);
      const reason = reasonOf(error);
      const kept = 'An error occurred. Your subscription plan has not been updated. Please contact staff for assistance.';
      await (isLost(error) || error instanceof Unnoted // trying again does no harm
        ? this.ui.presentAlert('Error', null, reason)
        : this.ui.presentAlert('Error', reason, kept));
      return false;
    }
    await this.ui.presentAlert('Change complete', null, staff ? CHANGED.staff : CHANGED.customer);
    return true;
  }

  // ---- Out ----

  /** Ends the billing, then the membership. When the provider refuses, staff can say that they have ended the billing there themselves. */
  async unsubscribe(subscription: Subscription, uid: string, why: string, staff: boolean): Promise<void> {
    const { planId, customerId, subscriptionId } = subscription;
    try {
      const ended = this.payment.unsubscribeToPlan(planId, customerId, subscriptionId);
      await this.ui.busy(
        orFound<unknown>(
          ended,
          this.changed(subscription, ({ status }) => status === 'cancelled'),
        ),
      );
    } catch (error) {
      console.error(error);
      if (isLost(error)) return this.ui.presentAlert('Error', null, reasonOf(error));
      if (!staff) return this.ui.presentAlert('Error', 'See Staff', reasonOf(error));
      if ((await this.ui.ask('Error', null, ['Ok', 'Force App'], NOT_ENDED)) !== 'Force App') return;
    }
    await this.reconcileDataWithUnsubscribe(subscription, uid, why, staff);
  }

  /** The records' side of it, all or nothing. Groups that another running subscription grants too stay. */
  async reconcileDataWithUnsubscribe(subscription: Subscription, uid: string, why: string, staff: boolean): Promise<void> {
    const { id, subscribableId, subscribableTitle: title } = subscription;
    const record = { status: 'cancelled', cancelledDate: new Date(), reasonWhyCancelled: why || 'did not provide' };
    const close = async () => {
      const left = groupsToLeave(subscription, await this.running(uid));
      await this.database.commit([
        ...left.map((group): RecordWrite => ({ act: 'remove', path: `${membershipsPath(uid)}/${group}` })),
        ...subscriptionCopies(id as string, uid).map((path): RecordWrite => ({ act: 'merge', path, record })),
      ]);
    };
    try {
      await this.ui.busy(close());
    } catch (error) {
      console.error(error);
      return this.ui.presentToastWithOptions(reasonOf(error), true, 'Ok');
    }
    if (!staff) void this.fcm.leaveTopic(subscribableId);
    if (staff) {
      await this.ui.ask('Unsubscribed', title, ['OK'], 'Done.'); // going back closes what is open, and leads nowhere then
      return this.nav.back();
    }
    void this.ui.presentAlert('Unsubscribed', title, 'Sorry to see you go.');
    await this.nav.navigateBack('/subscriptions');
  }

  // ---- @public: agreed names that no screen asks for yet ----

  checkUserSubscribed(subscribableTitle: string): boolean {
    return this.auth.mySubscriptions.some((subscription) => subscription.subscribableTitle === subscribableTitle);
  }

  saveSubscribables(): Promise<void> {
    return this.database.merge(SUBSCRIPTION_SETTINGS.path, this.settings ?? SUBSCRIPTION_SETTINGS.blank());
  }
}
