import { Component, type DoCheck, inject } from '@angular/core';
import { ActivatedRoute } from '@angular/router';

import { type LeaderboardEntry, leaderboardPath, type RewardProgram } from '../../../records/reward-program';
import type { Stored } from '../../../records/stored';
import { leaderboardLimit, rankText } from '../../../rules/rewards';
import { whileShown } from '../../components/while-shown';
import { AuthService } from '../../services/auth/auth.service';
import { Database } from '../../services/database/database.service';
import { RewardProgramsService } from '../../services/rewardPrograms/rewardPrograms.service';
import { UiFeedbackService } from '../../services/uiFeedback/uiFeedback.service';

/** Who is ahead in a reward programme. Customers may enter themselves. */
@Component({
  standalone: false,
  template: `
    @let it = program;
    @let entries = leaderboard ?? [];
    <app-customer-page
      heading="Leaderboard"
      icon="albums"
      back="rewards"
      [utilityIcon]="it ? 'send' : null"
      utilityLabel="Submit"
      [loading]="!leaderboard || rewards.loading"
      [record]="it"
      (utilityPress)="submitToLeaderboard()"
    >
      <div class="column">
        <app-record-card icon="podium" [title]="it?.leaderboardTitle || 'Leaderboard'" [line]="it?.leaderboardDescription ?? null" />
        <app-long-list>
          @for (entry of entries | inSteps; track entry.id) {
            <ion-card class="displayItem">
              <ion-item lines="none">
                <app-face slot="start" [photo]="entry.image" />
                <ion-label>
                  <h2 class="header">{{ (it ? rankText(entry, it) : '') | capitals }}</h2>
                  <p class="subheader">{{ entry.time | when: 'logged' }}</p>
                </ion-label>
              </ion-item>
            </ion-card>
          } @empty {
            <app-notice-card />
          }
        </app-long-list>
      </div>
    </app-customer-page>
  `,
})
export class RewardLeaderboardPage implements DoCheck {
  private readonly auth = inject(AuthService);
  private readonly database = inject(Database);
  readonly rewards = inject(RewardProgramsService);
  private readonly ui = inject(UiFeedbackService);
  private readonly id: string = inject(ActivatedRoute).snapshot.params['reward'];
  readonly rankText = rankText;

  /** Null until it has been read. */
  leaderboard: (LeaderboardEntry & Stored)[] | null = null;
  private limit = 0;
  private readonly read = whileShown(() =>
    this.database
      .liveList<LeaderboardEntry & Stored>(leaderboardPath(this.id), { orderBy: ['-number'], limit: this.limit })
      .subscribe((entries) => (this.leaderboard = entries)),
  );

  get program(): RewardProgram | null {
    return this.rewards.returnProgramFromId([this.id]);
  }

  /** Staff see more, and their role arrives after the page; they may also change how much customers see. */
  ngDoCheck(): void {
    const limit = leaderboardLimit(this.program, this.auth.staff);
    if (limit === this.limit) return;
    this.limit = limit;
    this.read();
  }

  async submitToLeaderboard(): Promise<void> {
    const question =
      'Are you sure you want to submit to the leaderboard? Other users will be able to see your first name, profile image & the number of points you have accumulated.';
    if (this.program && (await this.ui.confirm('Submit', question, 'Submit'))) await this.ui.report(this.rewards.enterLeaderboard(this.id));
  }
}
