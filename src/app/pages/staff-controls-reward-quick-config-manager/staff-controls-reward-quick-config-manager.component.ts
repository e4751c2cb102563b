import { Component, DestroyRef, inject, input, OnInit } from '@angular/core';
import { takeUntilDestroyed } from '@angular/core/rxjs-interop';

import { REWARD_PROGRAM, type RewardAssetKind, type RewardProgram, type RewardProgramAssetConfig } from '../../../records/reward-program';
import { Database } from '../../services/database/database.service';
import { modalResult } from '../../services/overlays/modal-result';

/** The rules of a reward programme. Without one staff choose first, unless there is only one. */
@Component({
  standalone: false,
  template: `
    @if (programId() ?? chosen; as id) {
      <app-reward-rules
        [programId]="id"
        [assetType]="assetType()"
        [assetId]="assetId()"
        [assetName]="assetName()"
        [inner]="!!programs"
        [result]="programs ? list : result"
      />
    } @else {
      <app-modal-page title="Setup Rewards?" [result]="result" [loading]="!programs">
        <div class="column">
          <p>Select a reward program to setup 'earners' and 'claimers'.</p>
          <div class="panel">
            @for (it of programs; track it.id) {
              <ion-item button [detail]="true" (click)="chosen = it.id">
                <ion-label>{{ it.name | lowercase }}</ion-label>
              </ion-item>
            }
          </div>
        </div>
      </app-modal-page>
    }
  `,
})
export class StaffControlsRewardQuickConfigManagerComponent implements OnInit {
  private readonly database = inject(Database);
  private readonly destroyed = inject(DestroyRef);

  readonly programId = input<string | null>(null);
  /** The record from whose editor staff come. */
  readonly assetType = input<RewardAssetKind | null>(null);
  readonly assetId = input<string | null>(null);
  readonly assetName = input<string | null>(null);
  readonly result = modalResult<RewardProgramAssetConfig[]>();

  /** Those to choose from. */
  programs: RewardProgram[] | null = null;
  chosen: string | null = null;
  /** The way back from a chosen one. */
  readonly list = { close: () => (this.chosen = null) };

  ngOnInit(): void {
    if (this.programId()) return;
    const programs = this.database.liveList<RewardProgram>(REWARD_PROGRAM.path).pipe(takeUntilDestroyed(this.destroyed));
    programs.subscribe((found) => {
      if (this.programs || found.length !== 1) this.programs = found;
      else this.chosen = found[0].id;
    });
  }
}
