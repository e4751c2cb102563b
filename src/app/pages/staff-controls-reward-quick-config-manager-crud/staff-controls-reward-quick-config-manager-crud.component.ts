import { Component, inject, input, linkedSignal } from '@angular/core';

import { titleOf } from '../../../records/kind';
import { REWARD_ASSETS } from '../../../records/reward-assets';
import { newRewardRule, type RewardAssetKind, type RewardProgramAssetConfig } from '../../../records/reward-program';
import type { Stored } from '../../../records/stored';
import { partsOf } from '../../../rules/rewards';
import { AuthService } from '../../services/auth/auth.service';
import { Database } from '../../services/database/database.service';
import { modalResult } from '../../services/overlays/modal-result';
import type { Option } from '../../services/uiFeedback/uiFeedback.service';

const choices = <T extends string>(names: readonly T[]): Option<T>[] => names.map((name) => ({ value: name, label: name }));

/** Builds a new rule of a reward programme step by step, or changes the numbers of an existing one. */
@Component({
  standalone: false,
  templateUrl: './staff-controls-reward-quick-config-manager-crud.component.html',
})
export class StaffControlsRewardQuickConfigManagerCrudComponent {
  private readonly auth = inject(AuthService);
  private readonly database = inject(Database);

  readonly mode = input<'add' | 'edit'>('add');
  /** The rule to edit. It is changed at once, whether it is saved here or not. */
  readonly config = input<RewardProgramAssetConfig>();
  readonly result = modalResult<RewardProgramAssetConfig>();
  readonly subjectRewardConfig = linkedSignal(() => this.config() ?? newRewardRule());

  step = 0;
  readonly types = choices(['earner', 'claimer']);
  assets: Option<string>[] = [];
  private found: Stored[] = [];
  /** What of the chosen asset the rule can be meant for alone. */
  subassets: Option<string>[] = [];

  get last(): number {
    return this.subassets.length ? 5 : 4;
  }

  kinds({ type }: RewardProgramAssetConfig): Option<RewardAssetKind>[] {
    const all = Object.keys(REWARD_ASSETS) as RewardAssetKind[];
    return choices(all.filter((kind) => REWARD_ASSETS[kind].claimable || (type === 'earner' && this.auth.developer)));
  }

  /** What belongs to the choice before goes with it. */
  chooseType(rule: RewardProgramAssetConfig, type: RewardProgramAssetConfig['type']): void {
    rule.type = type;
    const { earnerAssetType: kind } = rule;
    if (kind && type && !this.kinds(rule).some(({ value }) => value === kind)) void this.chooseKind(rule, null);
  }

  async chooseKind(rule: RewardProgramAssetConfig, kind: RewardAssetKind | null): Promise<void> {
    rule.earnerAssetType = rule.claimerAssetType = kind;
    [this.found, this.assets, this.subassets] = [[], [], []];
    if (!kind) return;
    const { kind: stored, offers } = REWARD_ASSETS[kind];
    const found = await this.database.readList(stored.path);
    if (rule.earnerAssetType !== kind) return;
    this.found = found.filter((asset) => offers?.(asset) ?? true);
    this.assets = this.found.map((asset) => ({ value: asset.id ?? '', label: titleOf(asset, stored) }));
    if (!this.assets.some(({ value }) => value === rule.selectedAssetId)) this.chooseAsset(rule, null);
  }

  chooseAsset(rule: RewardProgramAssetConfig, id: string | null): void {
    rule.selectedAssetId = id;
    rule.selectedAssetName = this.assets.find(({ value }) => value === id)?.label ?? null;
    const asset = this.found.find((one) => one.id === id);
    const parts = asset && rule.earnerAssetType ? partsOf(rule.earnerAssetType, asset) : [];
    this.subassets = parts.map((part) => ({ value: part.id ?? '', label: part.name ?? '' }));
    if (asset && !this.subassets.some(({ value }) => value === rule.selectedSubAssetId)) this.chooseSubAsset(rule, null);
  }

  chooseSubAsset(rule: RewardProgramAssetConfig, id: string | null): void {
    rule.selectedSubAssetId = id;
    rule.selectedSubAssetName = this.subassets.find(({ value }) => value === id)?.label ?? null;
  }
}
