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
import { modalResult } from '../../services/overlays/modal-result';
import { Overlays } from '../../services/overlays/overlays.service';
import { UiFeedbackService } from '../../services/uiFeedback/uiFeedback.service';

/** What earns units of a reward programme, and what they pay for. Nothing is stored before staff save. */
@Component({
  standalone: false,
  template: `
    @let inner = !!program && !!programs;
    <app-modal-page [title]="title" [inner]="inner" [result]="inner ? list : result" [loading]="!program && !programs">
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
      } @else {
        <div class="column">
          <p>Select a reward program to setup 'earners' and 'claimers'.</p>
          <div class="panel">
            @for (it of programs; track it.id) {
              <ion-item button [detail]="true" (click)="choose(it)">
                <ion-label>{{ it.name | lowercase }}</ion-label>
              </ion-item>
            }
          </div>
        </div>
      }
    </app-modal-page>
  `,
})
export class StaffControlsRewardQuickConfigManagerComponent implements OnInit {
  private readonly database = inject(Database);
  private readonly overlays = inject(Overlays);
  private readonly ui = inject(UiFeedbackService);
  private readonly destroyed = inject(DestroyRef);

  /** Without one staff choose among the programmes, unless there is only one. */
  readonly programId = input<string | null>(null);
  /** The record from whose editor staff come. */
  readonly assetType = input<RewardAssetKind | null>(null);
  readonly assetId = input<string | null>(null);
  readonly assetName = input<string | null>(null);
  readonly result = modalResult<RewardProgramAssetConfig[]>();

  /** Those to choose from. */
  programs: RewardProgram[] | null = null;
  /** The way back from a chosen one. */
  readonly list = { close: () => (this.program = null) };
  program: RewardProgram | null = null;
  configs: RewardProgramAssetConfig[] = [];
  private autoAdded = false;
  readonly ruleSentence = ruleSentence;

  ngOnInit(): void {
    const id = this.programId();
    if (id)
      this.database
        .live<RewardProgram>(`${REWARD_PROGRAM.path}/${id}`)
        .pipe(takeUntilDestroyed(this.destroyed))
        .subscribe((program) => program && this.choose(program));
    else
      this.database
        .liveList<RewardProgram>(REWARD_PROGRAM.path)
        .pipe(takeUntilDestroyed(this.destroyed))
        .subscribe((programs) => this.offer(programs));
  }

  private offer(programs: RewardProgram[]): void {
    const only = !this.programs && programs.length === 1 ? programs[0] : null;
    const chosen = this.program ?? only;
    if (this.programs || !chosen) this.programs = programs;
    const now = programs.find(({ id }) => id === chosen?.id);
    if (now) this.choose(now);
  }

  get title(): string {
    return `Setup ${this.program ? `"${this.program.name}"` : ''} Rewards?`;
  }

  /** Of one that is chosen already, only other rules take the place of those on screen, not another name or position. */
  choose(program: RewardProgram): void {
    const { program: before } = this;
    const rules = program.rewardProgramAssetConfigs ?? [];
    if (before?.id !== program.id || !same(rules, before.rewardProgramAssetConfigs ?? [])) this.configs = structuredClone(rules);
    this.program = program;
    if (!this.autoAdded) void this.addAutoEarnerClaimerPassed();
    this.autoAdded = true;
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
    const { configs, program } = this;
    const work = this.database.update(`${REWARD_PROGRAM.path}/${program?.id}`, { rewardProgramAssetConfigs: configs });
    if (!(await this.ui.report(this.ui.busy(work)))) return;
    if (this.programs) this.list.close();
    else await this.result.close('save', configs);
  }
}

const editor = () =>
  import('../staff-controls-reward-quick-config-manager-crud/staff-controls-reward-quick-config-manager-crud.component').then(
    (file) => file.StaffControlsRewardQuickConfigManagerCrudComponent,
  );
