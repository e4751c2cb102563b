import { Component, inject, input } from '@angular/core';

import type { Subscribable, SubscribablePlan } from '../../../records/subscribable';
import type { Subscription } from '../../../records/subscription';
import { properName } from '../../../rules/person';
import { modalResult } from '../../services/overlays/modal-result';
import { SubscribablesService } from '../../services/subscribables/subscribables.service';
import { UiFeedbackService } from '../../services/uiFeedback/uiFeedback.service';

type Side = 'from' | 'to';

/** Moves everybody who is on one plan to another. */
@Component({ standalone: false, templateUrl: './subscriptions-manager-plan-wizard.page.html' })
export class SubscriptionsManagerPlanWizardPage {
  private readonly service = inject(SubscribablesService);
  private readonly ui = inject(UiFeedbackService);
  readonly subscribable = input.required<Subscribable>();
  readonly subscriptions = input.required<Subscription[]>();
  readonly result = modalResult();

  readonly sides: { side: Side; title: string }[] = [
    { side: 'from', title: 'From Plan' },
    { side: 'to', title: 'To Plan' },
  ];
  readonly chosen: Record<Side, SubscribablePlan | null> = { from: null, to: null };
  changeoverIndex = 0;

  returnSubscriptionsByPlan(id: string | null): Subscription[] {
    return this.subscriptions().filter(({ planId }) => planId === id);
  }

  disabledPlanSelect(id: string | null, side: Side): boolean {
    if (side === 'from') return !this.returnSubscriptionsByPlan(id).length;
    return !this.chosen.from || this.chosen.from.stripePlanId === id;
  }

  select(side: Side, id: string | null): void {
    this.chosen[side] = this.subscribable().plans?.find(({ stripePlanId }) => stripePlanId === id) ?? null;
    if (this.chosen.from?.stripePlanId === this.chosen.to?.stripePlanId) this.chosen.to = null;
  }

  async changeover(): Promise<void> {
    const { from, to } = this.chosen;
    if (!from || !to) return;
    const failed = await this.ui.busy(this.changeAll(this.returnSubscriptionsByPlan(from.stripePlanId), to));
    const others = failed.length ? `${failed.length} could not be changed: ${failed.map(properName).join(', ')}.` : null;
    await this.ui.ask('Complete', others, ['OK'], 'Changeover between specified subscription plans complete.');
    await this.result.close();
  }

  /** One after the other; answers those that have failed. */
  private async changeAll(subscriptions: readonly Subscription[], to: SubscribablePlan): Promise<Subscription[]> {
    const failed: Subscription[] = [];
    this.changeoverIndex = 0;
    for (const subscription of subscriptions) {
      await this.service.movePlan(subscription, to).catch((error: unknown) => {
        console.error(error);
        failed.push(subscription);
      });
      this.changeoverIndex++;
    }
    return failed;
  }
}
