import { Component, inject } from '@angular/core';
import { ActivatedRoute } from '@angular/router';

import type { RewardProgram } from '../../../records/reward-program';
import { ruleSentence, standing } from '../../../rules/rewards';
import { RewardProgramsService } from '../../services/rewardPrograms/rewardPrograms.service';

/** One reward programme: what the customer holds, how to earn more, and what it is good for. */
@Component({ standalone: false, templateUrl: './reward.page.html' })
export class RewardPage {
  readonly rewards = inject(RewardProgramsService);
  private readonly id: string = inject(ActivatedRoute).snapshot.params['reward'];
  readonly ruleSentence = ruleSentence;
  readonly standing = standing;

  get program(): RewardProgram | null {
    return this.rewards.returnProgramFromId([this.id]);
  }

  get units(): number {
    return this.rewards.returnAccumulatedStamps(this.id);
  }
}
