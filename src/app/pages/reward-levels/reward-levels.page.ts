import { Component, inject } from '@angular/core';
import { ActivatedRoute, Router } from '@angular/router';

import type { RewardLevel, RewardProgram } from '../../../records/reward-program';
import { inLevel, levelRange } from '../../../rules/rewards';
import { RewardProgramsService } from '../../services/rewardPrograms/rewardPrograms.service';

/** The levels of a programme, below each other or to swipe through; the customer's own stands out. */
@Component({ standalone: false, templateUrl: './reward-levels.page.html', styleUrl: './reward-levels.page.scss' })
export class RewardLevelsPage {
  readonly rewards = inject(RewardProgramsService);
  private readonly id: string = inject(ActivatedRoute).snapshot.params['rpid'];
  readonly slides = inject(Router).url.split('/').includes('slides');
  readonly levelRange = levelRange;
  /** The slide that was swiped to: the first one tells of the levels. */
  slide: number | null = null;

  get program(): RewardProgram | null {
    return this.rewards.returnProgramFromId([this.id]);
  }

  get heading(): string | null {
    const { program, slide } = this;
    if (!program || slide === null) return program?.name ?? null;
    return slide ? program.levels[slide - 1]?.name : program.levelSystemName || program.name;
  }

  /** Whoever never had a unit is in no level, not even in one that begins at 0. */
  isInLevel(level: RewardLevel): boolean {
    const { [this.id]: units } = this.rewards.myRewards;
    return units !== undefined && inLevel(level, units);
  }
}
