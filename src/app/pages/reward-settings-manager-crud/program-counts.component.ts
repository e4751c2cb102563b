import { Component, DestroyRef, inject, input } from '@angular/core';
import { takeUntilDestroyed } from '@angular/core/rxjs-interop';
import { Subscription } from 'rxjs';

import { type LeaderboardEntry, leaderboardPath, type RewardProgram } from '../../../records/reward-program';
import type { Stored } from '../../../records/stored';
import { rankText } from '../../../rules/rewards';
import { Database } from '../../services/database/database.service';
import { PaymentService } from '../../services/payment/payment.service';
import { emptyLeaderboard, setCounts } from '../../services/rewardPrograms/every-customer';
import { UiFeedbackService } from '../../services/uiFeedback/uiFeedback.service';

/** What customers hold of a stored programme: one number for all of them, and their leaderboard. */
@Component({
  selector: 'app-program-counts',
  standalone: false,
  template: `
    @let it = program();
    <app-number-row [label]="'Set AllUser ' + it.rewardUnit + 's'" placeholder="0" [empty]="null" [(value)]="setStampNumber">
      @if (setStampNumber !== null) {
        <ion-button end slot="end" icon="save" aria-label="Set for all users" (click)="clearAllUserStampsConfim(setStampNumber)" />
      }
    </app-number-row>
    @if (it.leaderboard) {
      <ion-item>
        <ion-label>Leaderboard</ion-label>
        @if (leaderboardList) {
          <ion-button slot="end" icon="trash" aria-label="Delete leaderboard" (click)="deleteLeaderboard()" />
        }
        <ion-button
          slot="end"
          [icon]="leaderboardList ? 'chevron-up' : 'chevron-down'"
          aria-label="Show leaderboard"
          [aria-expanded]="!!leaderboardList"
          (click)="toggleShowLeaderboardList()"
        />
      </ion-item>
      @if (leaderboardList; as entries) {
        <app-long-list>
          @for (entry of entries | inSteps; track entry.id) {
            <ion-item>
              <ion-label>
                <h2>{{ rankText(entry, it) | capitals }}</h2>
                <p>{{ entry.time | when: 'logged' }}</p>
              </ion-label>
            </ion-item>
          } @empty {
            <ion-item><ion-label>None</ion-label></ion-item>
          }
        </app-long-list>
      }
    }
  `,
})
export class ProgramCountsComponent {
  private readonly database = inject(Database);
  private readonly payment = inject(PaymentService);
  private readonly ui = inject(UiFeedbackService);
  private readonly destroyed = inject(DestroyRef);
  readonly program = input.required<RewardProgram>();

  setStampNumber: number | null = null;
  /** Null while it is closed. */
  leaderboardList: (LeaderboardEntry & Stored)[] | null = null;
  private reading = new Subscription();
  readonly rankText = rankText;

  private get id(): string {
    return this.program().id ?? '';
  }

  async clearAllUserStampsConfim(units: number): Promise<void> {
    const warning = 'Set all stamps from all users for this program? Caution - this cannot be undone! Value will be : ';
    if (await this.ui.confirm('Set Stamps', warning + units, 'Set')) await this.ui.report(this.ui.busy(this.setAll(units)));
  }

  /** The server knows the ids of all: here each customer's whole record would be read for it. */
  private async setAll(units: number): Promise<void> {
    const everybody = await this.payment.getUsersRewards(this.id, -Number.MAX_VALUE, Number.MAX_VALUE);
    await setCounts(this.database, everybody, this.id, units);
  }

  toggleShowLeaderboardList(): void {
    this.reading.unsubscribe();
    if (this.leaderboardList) return void (this.leaderboardList = null);
    this.leaderboardList = [];
    this.reading = this.database
      .liveList<LeaderboardEntry & Stored>(leaderboardPath(this.id), { orderBy: ['-number'] })
      .pipe(takeUntilDestroyed(this.destroyed))
      .subscribe((entries) => (this.leaderboardList = entries));
  }

  async deleteLeaderboard(): Promise<void> {
    if (await this.ui.confirmDelete('leaderboard')) await this.ui.report(this.ui.busy(emptyLeaderboard(this.database, this.id)));
  }
}
