import { Component, inject, input, model } from '@angular/core';

import { RewardProgramsService } from '../../services/rewardPrograms/rewardPrograms.service';

type Tax = 'inclusive' | 'notApplicable';

/** Whether a price contains the tax of its location. */
@Component({
  selector: 'app-tax-row',
  standalone: false,
  template: '<app-select-row label="Tax" [options]="taxes" [(value)]="value" />',
})
export class TaxRowComponent {
  readonly value = model.required<Tax>();
  readonly taxes: { value: Tax; label: string }[] = [
    { value: 'inclusive', label: 'Inclusive' },
    { value: 'notApplicable', label: 'Not Applicable' },
  ];
}

/** What the older fields of a product or a bookable say about stamps. Programmes have rules of their own since. */
interface Stamped {
  rewardPrograms: string[];
  rewardStamps: number;
  rewardClaimable: boolean;
  rewardCost: number | null;
  rewardPercentageDiscount: number;
}

/** The stamps that something earns and costs; nothing where it names no programme. */
@Component({
  selector: 'app-stamp-rows',
  standalone: false,
  styles: ':host { display: contents; }',
  template: `
    @let it = record();
    @if (it.rewardPrograms.length) {
      <app-section title="Rewards" [folds]="true" [open]="false">
        <app-multi-row [label]="label()" [options]="rewards.programs | choices" [(value)]="it.rewardPrograms" />
        <app-number-row label="Earn Stamps" placeholder="na" [empty]="0" [(value)]="it.rewardStamps" />
        <app-toggle-row label="Claimable" [(value)]="it.rewardClaimable" />
        @if (it.rewardClaimable) {
          <app-number-row fits="claim" label="Stamps Cost" placeholder="na" [empty]="null" [(value)]="it.rewardCost" />
          <app-number-row fits="percent" label="Claim Discount (%)" placeholder="na" [empty]="0" [(value)]="it.rewardPercentageDiscount" />
        }
      </app-section>
    }
  `,
})
export class StampRowsComponent {
  readonly rewards = inject(RewardProgramsService);
  readonly label = input.required<string>();
  readonly record = input.required<Stamped>();
}
