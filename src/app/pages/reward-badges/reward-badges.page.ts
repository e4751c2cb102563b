import { Component, inject } from '@angular/core';
import { ActivatedRoute } from '@angular/router';

import type { RewardLevel, RewardProgram } from '../../../records/reward-program';
import { type Badge, badgesOf, levelRange, standing } from '../../../rules/rewards';
import { RewardProgramsService } from '../../services/rewardPrograms/rewardPrograms.service';
import { UiFeedbackService } from '../../services/uiFeedback/uiFeedback.service';

/** The levels as badges, earned or not: of one programme, or of all that have badges. */
@Component({ standalone: false, templateUrl: './reward-badges.page.html', styleUrl: './reward-badges.page.scss' })
export class RewardBadgesPage {
  readonly rewards = inject(RewardProgramsService);
  private readonly ui = inject(UiFeedbackService);
  readonly showId: string | undefined = inject(ActivatedRoute).snapshot.params['rpid'];
  readonly standing = standing;

  get programs(): RewardProgram[] {
    return this.rewards.programs.filter(({ id, badges }) => badges && (!this.showId || id === this.showId));
  }

  unitsOf = ({ id }: RewardProgram): number => this.rewards.returnAccumulatedStamps(id!);

  badgesOf(program: RewardProgram): Badge[] {
    return badgesOf(program, this.unitsOf(program));
  }

  showLevel({ name }: RewardProgram, level: RewardLevel): void {
    void this.ui.presentAlert(name, level.name, `${levelRange(level)}. ${level.description ?? ''}`.trim());
  }
}
