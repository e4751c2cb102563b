/*
 * Shows one plan in a modal and closes with a role, 'add' or 'edit', and the plan itself. The plan
 * comes from the input or is a fresh one, and the rows of the template write straight into it. In
 * edit mode the interval and the price are locked; in add mode a name or an interval is enough to
 * enable the button.
 */
import { Component, inject, input, linkedSignal } from '@angular/core';

import { PRORATIONS } from '../../../records/cloud-routes';
import { completed } from '../../../records/kind';
import { BILLING_INTERVALS, newPlan, type SubscribablePlan } from '../../../records/subscribable';
import { modalResult } from '../../services/overlays/modal-result';
import { GroupsService } from '../../services/groups/groups.service';

/** One of the prices of a subscribable. A given one is changed itself: the list behind the modal follows. */
@Component({
  standalone: false,
  template: `
    @let it = plan();
    @let told = mode() === 'edit';
    <app-modal-page title="Plan" [result]="result" [draft]="mode() === 'add' && it">
      <app-entry-buttons
        end
        [mode]="mode()"
        [deletes]="false"
        [allowed]="told || !!(it.name || it.interval)"
        (add)="result.close('add', it)"
        (save)="result.close('edit', it)"
      />
      <div class="column">
        <app-section title="">
          <app-text-row label="Name" placeholder="name" [(value)]="it.name" />
          <app-text-row label="Description" placeholder="description" [(value)]="it.description" />
          <app-select-row label="Payment Interval" [options]="intervals" [disabled]="told" [(value)]="it.interval" />
          <app-number-row fits="price" label="Amount" [empty]="0" [disabled]="told" [(value)]="it.price" />
          <app-toggle-row label="Tax" [(value)]="it.taxIncluded" />
          <app-select-row label="Proratrion Behaviour" [options]="prorations" [(value)]="it.prorationBehaviour" />
          <app-toggle-row label="Allow User Change" [(value)]="it.allowUserChange" />
          <app-multi-row label="Required Groups (To View)" [options]="groups.allgroups | choices" [(value)]="it.requiredGroups" />
          <app-multi-row label="Restricted Groups (To View)" [options]="groups.allgroups | choices" [(value)]="it.restrictedGroups" />
          <app-toggle-row label="Archived" [(value)]="it.archived" />
        </app-section>
      </div>
    </app-modal-page>
  `,
})
export class SubscribableManagerCrudPlanPage {
  readonly groups = inject(GroupsService);
  readonly mode = input<'add' | 'edit'>('add');
  /**
   * Says nothing about the mode: a plan that the provider refused is given again in add mode, to
   * be typed further.
   */
  readonly subscribablePlan = input<SubscribablePlan>();
  readonly result = modalResult<SubscribablePlan, 'add' | 'edit'>();
  /**
   * Worked out again only when the input changes, so typing in the form does not start it over.
   */
  readonly plan = linkedSignal(() => {
    const given = this.subscribablePlan();
    // The completed fields are written back into the given object and that same object is
    // returned. A copy here would cut the form off from the list that holds the plan.
    return given ? Object.assign(given, completed(newPlan(), given)) : newPlan();
  });
  readonly intervals = BILLING_INTERVALS;
  readonly prorations = PRORATIONS;
}
