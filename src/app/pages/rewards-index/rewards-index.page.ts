import { Component, inject } from '@angular/core';
import { ActivatedRoute } from '@angular/router';

import { REWARD_PROGRAM, type RewardProgram } from '../../../records/reward-program';
import { unitsLabel } from '../../../rules/rewards';
import { visibleRecords } from '../../components/cards/visible-records';
import { RewardProgramsService } from '../../services/rewardPrograms/rewardPrograms.service';
import { ThemeService } from '../../services/theme/theme.service';

/** The reward programmes of one group, or all of them, with what the customer holds of each. */
@Component({
  standalone: false,
  template: `
    <app-customer-page heading="Programs" icon="trophy" back="reward-groups" tabs [list]="programs">
      <app-card-list #list [display]="theme.defaults.selectrewarddisplay" [small]="2">
        @for (program of programs.records | inSteps; track program.id) {
          <app-record-card
            [title]="list.display() === 'grid' ? (program.name | capitals) : program.name + ' ' + countOf(program)"
            [line]="program.displayLevelIndex ? rewards.returnLevel(program.id!) : null"
            [picture]="program.photo"
            [icon]="program.icon"
            [link]="linkTo(program)"
          />
        }
      </app-card-list>
      @if (rewards.myRewardsLoading) {
        <app-loading />
      }
    </app-customer-page>
  `,
})
export class RewardsIndexPage {
  readonly rewards = inject(RewardProgramsService);
  readonly theme = inject(ThemeService);
  private readonly group: string | undefined = inject(ActivatedRoute).snapshot.params['gid'];
  readonly programs = visibleRecords(REWARD_PROGRAM, this.group ? [['groupId', '==', this.group]] : []);

  countOf(program: RewardProgram): string {
    return this.rewards.myRewardsLoading ? '' : unitsLabel(program, this.rewards.returnAccumulatedStamps(program.id!));
  }

  linkTo({ id, routeFromIndex }: RewardProgram): (string | null)[] {
    return ['/rewards', id, ...(routeFromIndex ? [routeFromIndex] : [])];
  }
}
