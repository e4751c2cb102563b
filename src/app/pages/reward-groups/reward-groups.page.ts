import { Component } from '@angular/core';

import { REWARD_PROGRAM_GROUP } from '../../../records/reward-program-group';
import { visibleRecords } from '../../components/cards/visible-records';

@Component({ standalone: false, template: `<app-group-list address="/reward-groups" [groups]="groups" />` })
export class RewardGroupsPage {
  readonly groups = visibleRecords(REWARD_PROGRAM_GROUP);
}
