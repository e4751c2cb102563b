import { Component, inject } from '@angular/core';

import { REWARD_PROGRAM, type RewardProgram } from '../../../records/reward-program';
import { REWARD_PROGRAM_GROUP } from '../../../records/reward-program-group';
import { recordList } from '../../components/record-list/record-list';
import { Overlays } from '../../services/overlays/overlays.service';

/** The reward programmes, with the way to their customers and to the code that stamps them. */
@Component({
  standalone: false,
  template: `
    <app-record-list
      [list]="list"
      title="Reward Programs"
      empty='"Reward Programs" allow users to collect points while interacting with your app. Points collected can unlock achievements or earn discounts. For example: a loyalty discount program, leaderboard or status level program. You currently have no "Reward Programs".'
    >
      @for (program of list.shown | inSteps; track program.id) {
        <app-record-row [list]="list" [record]="program">
          {{ program.name }}
          <ion-button end icon="contact" aria-label="Members" [routerLink]="['/rewardActivity', program.id]" />
          @if (program.showQr) {
            <ion-button end icon="barcode" aria-label="Show QR code" (click)="showQr(program)" />
          }
        </app-record-row>
      }
    </app-record-list>
  `,
})
export class RewardSettingsPage {
  private readonly overlays = inject(Overlays);

  readonly list = recordList(REWARD_PROGRAM, {
    filter: { field: 'groupId', kind: REWARD_PROGRAM_GROUP, label: 'Group:', header: 'Groups', all: 'All Reward Programs' },
    reordered: ['Reward Programs Reordered', 'Programs reordered.'],
  });

  async showQr(program: RewardProgram): Promise<void> {
    const load = () => import('../reward-setup-qr/reward-setup-qr.page').then((file) => file.RewardSetupQrPage);
    await this.overlays.openModal(load, { program });
  }
}
