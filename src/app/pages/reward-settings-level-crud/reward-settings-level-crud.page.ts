import { Component, input, linkedSignal } from '@angular/core';

import { newLevel, type RewardLevel } from '../../../records/reward-program';
import { seriesSize } from '../../../rules/rewards';
import { modalResult } from '../../services/overlays/modal-result';

/** Levels that shall follow one another from the given one on. */
export interface LevelSeries {
  level: RewardLevel;
  upperLimit: number | null;
}

/** A level of a reward programme, or the first of a series. A given one is changed itself: the list behind the modal follows. */
@Component({
  standalone: false,
  template: `
    @let it = subjectLevel();
    <app-modal-page [title]="mode() + ' Level' | capitals" [result]="result" [draft]="mode() === 'add' && it">
      @if (showSeriesControls) {
        <ion-button end icon="repeat" aria-label="Add series" (click)="result.close('addSeries', { level: it, upperLimit })" />
      } @else {
        <app-entry-buttons end [mode]="mode()" [deletes]="false" (add)="result.close('add', it)" (save)="result.close('edit', it)" />
      }
      <div class="column">
        <app-section title="">
          <app-text-row label="Name" placeholder="level" [(value)]="it.name" />
          <app-area-row label="Description" placeholder="description" [rows]="3" [(value)]="it.description" />
          <div class="pair">
            <app-number-row label="Lower Number" placeholder="0" [empty]="null" [(value)]="it.lowerNumber" />
            <app-number-row label="Upper Number" placeholder="1" [empty]="null" [(value)]="it.upperNumber" />
          </div>
        </app-section>
        <app-section title="Display" [folds]="true" [open]="false">
          <app-text-row label="Color" placeholder="#535353" [(value)]="it.color" />
          <app-icon-row [(value)]="it.icon" />
        </app-section>
        @if (mode() === 'add') {
          <app-section title="Series" [folds]="true" [(open)]="showSeriesControls">
            @let series = seriesSize(it, upperLimit);
            <app-number-row label="Upper Limit" placeholder="number" [empty]="null" [(value)]="upperLimit" />
            <ion-item>
              <ion-label>
                <p>
                  This will create {{ series.count }} levels of {{ series.range }} points each. The name and description of the subject
                  level will substitute the terms '#index', '#upperNumber' & '#lowerNumber' with that levels value during creation.
                </p>
              </ion-label>
            </ion-item>
          </app-section>
        }
      </div>
    </app-modal-page>
  `,
})
export class RewardSettingsLevelCrudPage {
  readonly mode = input<'add' | 'edit'>('add');
  readonly level = input<RewardLevel>();
  readonly result = modalResult<RewardLevel | LevelSeries, 'add' | 'addSeries' | 'edit'>();
  readonly subjectLevel = linkedSignal(() => this.level() ?? newLevel());
  upperLimit: number | null = 10;
  showSeriesControls = false;
  readonly seriesSize = seriesSize;
}
