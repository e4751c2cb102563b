import { Component, inject, input } from '@angular/core';

import { titleOf } from '../../../records/kind';
import { REWARD_ASSETS } from '../../../records/reward-assets';
import type { RewardAssetKind } from '../../../records/reward-program';
import type { Stored } from '../../../records/stored';
import { AuthService } from '../../services/auth/auth.service';
import { hasPage } from '../../services/has-page';
import { oneAtATime } from '../../services/one-at-a-time';
import { RewardProgramsService } from '../../services/rewardPrograms/rewardPrograms.service';
import { UiFeedbackService } from '../../services/uiFeedback/uiFeedback.service';
import type { RecordEditor } from '../record-editor/record-editor';

/**
 * In the editor of a record that can earn or cost reward units: takes a reward programme, a new one by its typed name, and sets up its rules,
 * on request with one for the record. A new record is stored for that.
 */
@Component({
  selector: 'app-quick-rewards',
  standalone: false,
  template: `
    @let it = editor();
    <app-new-or-existing-row
      [label]="it.mode === 'add' ? label() : 'Setup Rewards'"
      [options]="rewards.programs | choices: 'name' : 'small' : 'none'"
      [(value)]="chosen"
      [(newName)]="newName"
    />
    @if (program; as name) {
      <ion-item>
        <ion-label>{{ name | capitals }}</ion-label>
        <ion-button
          slot="end"
          icon="link"
          aria-label="Setup program"
          [disabled]="!it.allowed"
          (click)="quickCreateOrConfigRewards(false)"
        />
        <ion-button
          slot="end"
          icon="add-circle"
          [attr.aria-label]="'Add ' + kind() + ' to program'"
          [disabled]="!it.allowed"
          (click)="quickCreateOrConfigRewards(true)"
        />
      </ion-item>
    }
    @if (it.mode === 'edit' && rewards.programs.length) {
      <ion-item>
        <ion-label>
          <p>(currently {{ kind() }} "{{ name }}" {{ rewards.returnTextSummaryByAsset(it.record.id ?? '', !assets[kind()].claimable) }})</p>
        </ion-label>
      </ion-item>
    }
  `,
})
export class QuickRewardsComponent {
  readonly rewards = inject(RewardProgramsService);
  readonly assets = REWARD_ASSETS;
  private readonly auth = inject(AuthService);
  private readonly ui = inject(UiFeedbackService);
  private readonly once = oneAtATime();
  private readonly showsPrograms = hasPage('rewards');

  /** What is typed or chosen here is no programme for the next record: the service learns of it when it sets the programme up. */
  newName = '';
  chosen: string | null = null;

  readonly kind = input.required<RewardAssetKind>();
  /** What the row asks about a new record. */
  readonly label = input.required<string>();
  readonly editor = input.required<
    Pick<RecordEditor<Stored & { icon: string | null }>, 'mode' | 'allowed' | 'record' | 'keep'> & { kind: { title: string } }
  >();

  get name(): string {
    return titleOf(this.editor().record, this.editor().kind);
  }

  get program(): string {
    return this.newName || (this.chosen && this.rewards.returnProgramFromId([this.chosen])?.name) || '';
  }

  async quickCreateOrConfigRewards(autoadd: boolean): Promise<void> {
    await this.once(async () => {
      const isNew = this.editor().mode === 'add';
      const id = await this.editor().keep();
      if (id) await this.ui.report(this.configure(id, autoadd, isNew));
    });
  }

  /** Whoever adds the record and a programme together is offered a link to the programme. */
  private async configure(id: string, autoadd: boolean, isNew: boolean): Promise<void> {
    const { rewards } = this;
    Object.assign(rewards, { quickAddProgramNewName: this.newName || null, quickAddProgramSelected: this.chosen });
    const program = await (autoadd ? rewards.quickAddProgram(this.kind(), id, this.name) : rewards.quickAddProgram());
    this.newName = '';
    this.chosen = null;
    if (!program?.id || !isNew || !this.showsPrograms) return;
    const record = {
      kind: 'Reward Programs' as const,
      id: program.id,
      name: program.name,
      containerId: program.groupId,
      containerName: null,
    };
    await this.auth.addToMenu(record, this.editor().record.icon, true, program);
  }
}
