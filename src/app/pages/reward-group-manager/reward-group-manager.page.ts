import { Component } from '@angular/core';

import { REWARD_PROGRAM_GROUP } from '../../../records/reward-program-group';
import { recordList } from '../../components/record-list/record-list';

@Component({
  standalone: false,
  template: `
    <app-record-list
      [list]="list"
      title="Reward Program Groups"
      back="rewardprogram/manager"
      empty='"Reward Program Groups" are used to organise "Reward Programs". You currently have no "Reward Program Groups".'
    />
  `,
})
export class RewardGroupManagerPage {
  readonly list = recordList(REWARD_PROGRAM_GROUP, { reordered: ['Groups Reordered', 'The groups are shown in has been saved.'] });
}
