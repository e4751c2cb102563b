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

  /** What else the programme shows, under the titles that staff have given it. */
  linksOf(it: RewardProgram): { to: string; title: string; line: string | null }[] {
    const links = [
      { shown: it.leaderboard, to: 'leaderboard', title: it.leaderboardTitle || 'Leaderboard', line: it.leaderboardDescription },
      { shown: it.badges, to: 'badges', title: it.badgesTitle || 'Badges', line: it.badgesDescription },
      {
        shown: it.displayLevels && it.levels.length > 0,
        to: it.displayLevelSlides ? 'slides' : 'levels',
        title: it.levelSystemName || 'Levels',
        line: it.levelSystemDescription,
      },
    ];
    return links.filter(({ shown }) => shown);
  }
}
