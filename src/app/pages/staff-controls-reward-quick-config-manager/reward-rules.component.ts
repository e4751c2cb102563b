import { Component, DestroyRef, inject, input, OnInit } from '@angular/core';
import { takeUntilDestroyed } from '@angular/core/rxjs-interop';

import { REWARD_ASSETS } from '../../../records/reward-assets';
import {
  newRewardRule,
  REWARD_PROGRAM,
  type RewardAssetKind,
  type RewardProgram,
  type RewardProgramAssetConfig,
} from '../../../records/reward-program';
import { ruleSentence } from '../../../rules/rewards';
import { same } from '../../../rules/same';
import { Database } from '../../services/database/database.service';
import { Overlays } from '../../services/overlays/overlays.service';
import { UiFeedbackService } from '../../services/uiFeedback/uiFeedback.service';

/** What earns units of a reward programme, and what they pay for. Nothing is stored before staff save. */
@Component({
  selector: 'app-reward-rules',
  standalone: false,
  template: `
    <app-modal-page [title]="title" [inner]="inner()" [result]="result()" [loading]="!program">
      <ion-button start icon="save" aria-label="Save" [disabled]="!program" (click)="save()" />
      <ion-button end icon="add-circle" aria-label="Add" [disabled]="!program" (click)="add($event)" />
      @if (program; as program) {
        <div class="column">
          <div class="panel">
            @for (config of configs; track $index) {
              <ion-item>
                <ion-label>{{ ruleSentence(config, program) }}</ion-label>
                <ion-button slot="end" icon="brush" aria-label="Edit" (click)="edit(config, $event)" />
                <ion-button slot="end" icon="trash" aria-label="Delete" (click)="configs.splice($index, 1)" />
              </ion-item>
            } @empty {
              <ion-item lines="none">
                <ion-label>Currently no earners or claimers setup on the "{{ program.name }}" program.</ion-label>
              </ion-item>
            }
          </div>
        </div>
      }
    </app-modal-page>
  `,
})
export class RewardRulesComponent implements OnInit {
  private readonly database = inject(Database);
  private readonly overlays = inject(Overlays);
  private readonly ui = inject(UiFeedbackService);
  private readonly destroyed = inject(DestroyRef);

  readonly programId = input.required<string>();
  /** The record from whose editor staff come. */
  readonly assetType = input<RewardAssetKind | null>(null);
  readonly assetId = input<string | null>(null);
  readonly assetName = input<string | null>(null);
  /** Staff have chosen the programme from a list, to which `result` leads back. */
  readonly inner = input(false);
  readonly result = input.required<{ close(role?: 'save', rules?: RewardProgramAssetConfig[]): unknown }>();

  program: RewardProgram | null = null;
  configs: RewardProgramAssetConfig[] = [];
  readonly ruleSentence = ruleSentence;

  ngOnInit(): void {
    this.database
      .live<RewardProgram>(this.path)
      .pipe(takeUntilDestroyed(this.destroyed))
      .subscribe((program) => program && this.receive(program));
  }

  private get path(): string {
    return `${REWARD_PROGRAM.path}/${this.programId()}`;
  }

  get title(): string {
    return `Setup ${this.program ? `"${this.program.name}"` : ''} Rewards?`;
  }

  /** Only other rules take the place of those on screen, not another name or position of the programme. */
  private receive(program: RewardProgram): void {
    const { program: before } = this;
    const rules = program.rewardProgramAssetConfigs ?? [];
    if (!before || !same(rules, before.rewardProgramAssetConfigs ?? [])) this.configs = structuredClone(rules);
    this.program = program;
    if (!before) void this.addAutoEarnerClaimerPassed();
  }

  private async addAutoEarnerClaimerPassed(): Promise<void> {
    const [kind, id, name] = [this.assetType(), this.assetId(), this.assetName()];
    if (!kind || !id || !name) return;
    const { claimable } = REWARD_ASSETS[kind];
    const question = `Do you want to add a new reward earner${claimable ? ' or claimer' : ''} for "${kind}" "${name}"?`;
    const types = { Earner: 'earner', Claimer: 'claimer' } as const;
    const answer = await this.ui.ask(
      `Add ${kind} reward?`,
      null,
      ['Cancel', 'Earner', ...(claimable ? ['Claimer' as const] : [])],
      question,
    );
    if (!answer || answer === 'Cancel') return;
    const asset = { earnerAssetType: kind, claimerAssetType: kind, selectedAssetId: id, selectedAssetName: name };
    const config = newRewardRule({ type: types[answer], ...asset });
    this.configs.push(config);
    await this.edit(config);
  }

  async add(event: Event): Promise<void> {
    const answer = await this.overlays.openPopover(editor, { mode: 'add' }, event);
    if (answer) this.configs.push(answer.data);
  }

  /** Changes the rule itself, so that its sentence follows what is typed. */
  async edit(config: RewardProgramAssetConfig, event?: Event): Promise<void> {
    await this.overlays.openPopover(editor, { mode: 'edit', config }, event);
  }

  async save(): Promise<void> {
    const { configs } = this;
    const work = this.database.update(this.path, { rewardProgramAssetConfigs: configs });
    if (await this.ui.report(this.ui.busy(work))) await this.result().close('save', configs);
  }
}

const editor = () =>
  import('../staff-controls-reward-quick-config-manager-crud/staff-controls-reward-quick-config-manager-crud.component').then(
    (file) => file.StaffControlsRewardQuickConfigManagerCrudComponent,
  );
