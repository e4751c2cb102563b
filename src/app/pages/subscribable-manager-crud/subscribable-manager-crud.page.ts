/*
 * Edits a subscribable and keeps its price in step with the card provider. Saving runs through the
 * editor: prepare stores the groups and, for a new one, creates the product, and only then is the
 * record stored and the follow-up offered. Plans take another path: each new one goes to the
 * provider as soon as its modal closes and is saved at once. A refused plan is kept for the next
 * try.
 */
import { Component, inject } from '@angular/core';
import { takeUntilDestroyed } from '@angular/core/rxjs-interop';

import type { MarkdownItem } from '../../../records/markdown-item';
import { BILLING_INTERVALS, SUBSCRIBABLE, type Subscribable, type SubscribablePlan } from '../../../records/subscribable';
import { SUBSCRIBABLE_GROUP } from '../../../records/subscribable-group';
import { rate, simplePlan } from '../../../rules/subscriptions';
import { type EntryAnswer, entryList } from '../../components/entries/entry-list';
import { containers } from '../../components/record-editor/containers';
import { joinedGroup } from '../../components/record-editor/joined-group';
import { recordEditor } from '../../components/record-editor/record-editor';
import { AuthService } from '../../services/auth/auth.service';
import { GroupsService } from '../../services/groups/groups.service';
import { LocationService } from '../../services/location/location.service';
import { Overlays } from '../../services/overlays/overlays.service';
import { Pickers } from '../../services/overlays/pickers.service';
import { PaymentService } from '../../services/payment/payment.service';
import { RewardProgramsService } from '../../services/rewardPrograms/rewardPrograms.service';
import { PricingService } from '../../services/subscribables/pricing.service';
import { Refusal, UiFeedbackService } from '../../services/uiFeedback/uiFeedback.service';

const NOT_SET_UP =
  'Stripe is not setup in this app. Please setup to continue adding subscribables. See lesson videos in app controls to learn how.';
const LEFT_RUNNING =
  'Deleting subscribables will not remove the subscribable from stripe or pause/stop existing customers subscriptions. You will need to do this manually in the subscriptions manager.';

/** Staff add, change and delete what customers can subscribe to. Its prices stay as the card provider was told them. */
@Component({ standalone: false, templateUrl: './subscribable-manager-crud.page.html' })
export class SubscribableManagerCrudPage {
  readonly auth = inject(AuthService);
  readonly places = inject(LocationService);
  readonly rewards = inject(RewardProgramsService);
  private readonly groupNames = inject(GroupsService);
  private readonly overlays = inject(Overlays);
  private readonly payment = inject(PaymentService);
  private readonly pickers = inject(Pickers);
  private readonly pricing = inject(PricingService);
  private readonly ui = inject(UiFeedbackService);

  readonly intervals = BILLING_INTERVALS;
  readonly groups = containers(SUBSCRIBABLE_GROUP);
  readonly subscribers = joinedGroup('who are subscribed to a particular subscribable or subscribables.');

  readonly editor = recordEditor(SUBSCRIBABLE, {
    ask: { delete: ['CAUTION: Delete', LEFT_RUNNING] },
    // The title must also be free as a group name, because it is handed on with the group of
    // subscribers when that is stored. An amount of 0 or a title of blanks keeps the button
    // disabled.
    canAdd: ({ title, amount }) => amount > 0 && !!title?.trim() && this.groupNames.checkIfGroupNameIsUsed(title.toLowerCase()).available,
    prepare: (subscribable, act, id) => this.prepare(subscribable, act, id),
    after: async (subscribable, id, act) => {
      // By now groupId is the id that prepare got from storing the group, so the link points to a
      // group that exists.
      await this.groups.offerLink(subscribable, { type: 'Subscribables', id, name: subscribable.title, container: subscribable.groupId });
      if (act === 'add') await this.subscribers.configure();
    },
  });

  /**
   * Without plans the first function gives a new array that is not part of the record, which is
   * why newPlan sets record.plans before it answers. Only an added plan is saved at once, as the
   * provider already has it; a changed one waits for the form to be saved.
   */
  readonly plans = entryList<SubscribablePlan>(
    () => this.editor.record.plans ?? [],
    (plan) => (plan ? this.openPlan('edit', plan) : this.newPlan()),
    ({ role }) => role === 'add' && this.editor.saveNow(),
  );
  readonly details = entryList<MarkdownItem>(
    () => this.editor.record.detailMarkdown,
    async (block) => {
      // No text back means no change to the list. Nothing is saved at once here, unlike with
      // plans.
      const data = await this.pickers.editText(block);
      return data ? { role: 'edit', data } : undefined;
    },
  );
  /** Staff have opened or closed the section; until then it is open where there are plans. */
  plansOpened: boolean | null = null;
  /** What the provider has refused is on the form again when staff add the next one. */
  private refused: SubscribablePlan | undefined;

  constructor() {
    // Only a new subscribable gets the first location, or null where there are none; a stored one
    // keeps its own. takeUntilDestroyed has to be called in the constructor, where Angular can
    // inject what it needs.
    if (this.editor.mode === 'add')
      this.places.changed
        .pipe(takeUntilDestroyed())
        .subscribe(() => this.editor.preset({ availableAt: this.places.locations[0]?.id ?? null }));
  }

  /** Nothing is stored that the provider has not accepted. */
  private async prepare(subscribable: Subscribable, act: 'add' | 'edit', id: string): Promise<void> {
    // Stands before the groups are stored, so that a business without card payments is left with
    // no stray group. Changing a subscribable needs no key.
    if (act === 'add' && !this.payment.stripeKeyAvailable) throw new Refusal('Stripe Unavailable', NOT_SET_UP);
    // The ids have to be on the subscribable before it is stored, as the record refers to its
    // groups by them.
    subscribable.groupId = await this.groups.store(subscribable.groupId);
    subscribable.addToGroup = await this.subscribers.store(subscribable.addToGroup, subscribable.title);
    // Comes last because the provider may refuse: the error then stops the editor from storing the
    // subscribable. An edit does not reach the provider.
    if (act === 'add') await this.pricing.createProduct(id, subscribable);
  }

  // ---- Plans ----

  get showsPlans(): boolean {
    // With || in place of ?? a section that staff have closed would open again wherever there are
    // plans.
    return this.plansOpened ?? !!this.editor.record.plans;
  }

  /**
   * A plan named Gold with tax included reads "Gold. ", then its rate, then " (tax inc.)".
   */
  priceOf = ({ name, price, interval, taxIncluded }: SubscribablePlan): string =>
    `${name}. ${rate(price, interval)}${taxIncluded ? ' (tax inc.)' : ''}`;

  /**
   * Terms that do not apply are false, undefined or 0 and fall out in the filter. An archived plan
   * with proration 'none' and one required group gives "(proration: none) (archived) (group
   * restricted)".
   */
  termsOf({ prorationBehaviour, archived, allowUserChange, requiredGroups, restrictedGroups }: SubscribablePlan): string {
    const restricted = requiredGroups?.length || restrictedGroups?.length;
    const terms = [archived && '(archived)', allowUserChange && '(allow user change)', restricted && '(group restricted)'];
    return [`(proration: ${prorationBehaviour})`, ...terms].filter(Boolean).join(' ');
  }

  /** Who has subscribed to the simple price has the first plan. */
  async convertToAdvanced(): Promise<void> {
    const { record } = this.editor;
    // Plans that are there already are kept, so a second call changes nothing in them. The clone
    // shares no arrays with the record, so editing the plan leaves the simple price as it is.
    record.plans ??= [structuredClone(simplePlan(record))];
    await this.editor.saveNow();
  }

  private openPlan(mode: 'add' | 'edit', subscribablePlan?: SubscribablePlan): Promise<EntryAnswer<SubscribablePlan> | undefined> {
    return this.overlays.openModal(planEditor, { mode, subscribablePlan });
  }

  /**
   * Opens the form, asks the provider and answers only with a plan that it has accepted. Undefined
   * means that nothing is added, whether staff left the form or the provider refused.
   */
  private async newPlan(): Promise<EntryAnswer<SubscribablePlan> | undefined> {
    const { record } = this.editor;
    const answer = await this.openPlan('add', this.refused);
    if (!answer) return undefined;
    // Set before the provider is asked, so that a failure loses nothing that was typed.
    this.refused = answer.data;
    const pricing = this.pricing.createPlan(record, answer.data);
    // The promise is kept in a variable because it is awaited twice: here for whether it went
    // well, and below for the plan. The provider is still asked once.
    if (!(await this.ui.report(this.ui.busy(pricing)))) return undefined;
    this.refused = undefined;
    record.plans ??= [];
    return { role: 'add', data: await pricing };
  }
}

/**
 * A function, so that the file of the modal is loaded when a plan is first opened and not with
 * this page.
 */
const planEditor = () =>
  import('../subscribable-manager-crud-plan/subscribable-manager-crud-plan.page').then((file) => file.SubscribableManagerCrudPlanPage);
