import { inject, Injectable } from '@angular/core';
import { of, Subject, switchMap, tap } from 'rxjs';

import {
  leaderboardPath,
  REWARD_PROGRAM,
  rewardCountsPath,
  type RewardAssetKind,
  type RewardCounts,
  type RewardProgram,
  type RewardProgramAssetConfig,
} from '../../../records/reward-program';
import { byIndex } from '../../../rules/by-index';
import { ruleSummary, unitsOf } from '../../../rules/rewards';
import { AuthService } from '../auth/auth.service';
import { Database } from '../database/database.service';
import { Raise } from '../database/raise';
import { Overlays } from '../overlays/overlays.service';
import { UiFeedbackService } from '../uiFeedback/uiFeedback.service';

/** The reward programmes, and what the signed-in user holds of each. Units are added and spent here alone. */
@Injectable({ providedIn: 'root' })
export class RewardProgramsService {
  private readonly database = inject(Database);
  private readonly auth = inject(AuthService);
  private readonly overlays = inject(Overlays);
  private readonly ui = inject(UiFeedbackService);

  programs: RewardProgram[] = [];
  loading = true;
  myRewards: RewardCounts = {};
  myRewardsLoading = true;
  /** What staff type or choose in the editor of a record that shall earn or cost units: a new programme, or an existing one. */
  quickAddProgramNewName: string | null = null;
  quickAddProgramSelected: string | null = null;
  /** Tells when the programmes or the user's units are others than before. */
  readonly changed = new Subject<void>();

  constructor() {
    this.database.liveList<RewardProgram>(REWARD_PROGRAM.path).subscribe((programs) => {
      this.programs = byIndex(programs);
      this.loading = false;
      this.changed.next();
    });
    this.auth.account
      .pipe(
        tap((uid) => Object.assign(this, { myRewards: {}, myRewardsLoading: uid !== null })),
        switchMap((uid) => (uid ? this.database.live<RewardCounts>(rewardCountsPath(uid)) : of(null))),
      )
      .subscribe((counts) => {
        this.myRewards = counts ?? {};
        this.myRewardsLoading = false;
        this.changed.next();
      });
  }

  returnProgramFromId([id]: readonly string[]): RewardProgram | null {
    return this.programs.find((program) => program.id === id) ?? null;
  }

  returnProgramUnit(programId: string, number: number): string {
    const program = this.returnProgramFromId([programId]);
    return program ? unitsOf(program, number) : '';
  }

  /** Whether the user holds so many units; for 0 the programme's own requirement counts. */
  claimable(programId: string, required = 0): boolean {
    const program = this.returnProgramFromId([programId]);
    return program !== null && (this.myRewards[programId] ?? 0) >= (required || (program.requiredStamps ?? 0));
  }

  /** The rules by which the user could pay for an asset with units. */
  checkClaimablesArrayForClaimable(kind: RewardAssetKind, assetId: string, subAssetId?: string | null): RewardProgramAssetConfig[] {
    return this.rules('claimer', kind, assetId, subAssetId).filter(({ rewardProgramId, claimCost }) =>
      this.claimable(rewardProgramId as string, claimCost),
    );
  }

  /** Gives what an engagement with an asset earns, and says so where the rule asks for it. Staff may act for a customer. */
  checkEarners(kind: RewardAssetKind, assetId: string, subAssetId?: string | null, multiple?: number | null, uid = this.auth.uid): void {
    for (const { rewardProgramId, earns, ui, uiMessage } of this.rules('earner', kind, assetId, subAssetId)) {
      void this.addStamps([rewardProgramId as string], uid, earns * (multiple || 1));
      if (uid !== this.auth.uid) continue;
      if (ui === 'toast') void this.ui.presentToastWithOptions(uiMessage ?? '', true, '');
      if (ui === 'alert') void this.ui.presentAlert('', null, uiMessage);
    }
  }

  /** Never fails: what cannot be written is logged, and the next programme gets its turn. */
  async addStamps(programIds: readonly string[] | null, uid: string | null, amount: number): Promise<null> {
    if (!amount || !uid || !programIds) return null;
    const before = this.myRewards;
    for (const id of programIds) {
      try {
        await this.database.merge(rewardCountsPath(uid), { [id]: new Raise(amount) });
        if (uid === this.auth.uid && this.returnProgramFromId([id])?.leaderboard) await this.rank(id, (before[id] ?? 0) + amount);
      } catch (error) {
        console.error(error);
      }
    }
    return null;
  }

  /** Spends the user's units; whoever never had any spends none. */
  async clearStamps(programId: string, amount: number): Promise<null> {
    const { uid } = this.auth;
    if (uid && programId in this.myRewards) await this.database.update(rewardCountsPath(uid), { [programId]: new Raise(-amount) });
    return null;
  }

  // ---- For staff, in the editors of other records ----

  returnTextSummaryByAsset(assetId: string, omitClaimers = false): string {
    return ruleSummary(this.programs, assetId, !omitClaimers);
  }

  /** Creates the programme with the typed name, which it answers, or takes the chosen one. Done when its rules have been set up. */
  async quickAddProgram(kind: RewardAssetKind | null = null, id: string | null = null, name: string | null = null) {
    const { quickAddProgramNewName: typed, quickAddProgramSelected: chosen } = this;
    if (typed) {
      const program = { ...REWARD_PROGRAM.blank(), name: typed };
      program.id = await this.database.add(REWARD_PROGRAM.path, program);
      this.quickAddProgramNewName = null;
      await this.openRewardConfigManager(program.id, kind, id, name);
      return program;
    }
    if (chosen) await this.openRewardConfigManager(chosen, kind, id, name);
    this.quickAddProgramSelected = null;
    return null;
  }

  /** The rules of a programme. With an asset, staff are first asked whether it gets one. */
  async openRewardConfigManager(
    programId: string,
    assetType: RewardAssetKind | null = null,
    assetId: string | null = null,
    assetName: string | null = null,
  ): Promise<null> {
    const load = () =>
      import('../../pages/staff-controls-reward-quick-config-manager/staff-controls-reward-quick-config-manager.component').then(
        (file) => file.StaffControlsRewardQuickConfigManagerComponent,
      );
    await this.overlays.openModal(load, { programId, assetType, assetId, assetName });
    return null;
  }

  private async rank(programId: string, number: number): Promise<void> {
    const user = this.auth.userObject;
    if (!user) return;
    const entry = { uid: user.uid, name: user.firstName, image: user.photo, number, time: new Date() };
    await this.database.replace(`${leaderboardPath(programId)}/${user.uid}`, entry);
  }

  /** A rule for a part of an asset applies to that part alone; whoever names no part gets all of them. */
  private rules(
    type: 'earner' | 'claimer',
    kind: RewardAssetKind,
    assetId: string,
    subAssetId?: string | null,
  ): RewardProgramAssetConfig[] {
    return this.programs.flatMap(({ id, rewardProgramAssetConfigs }) =>
      (rewardProgramAssetConfigs ?? [])
        .filter(
          (rule) =>
            rule.type === type &&
            rule[`${type}AssetType`] === kind &&
            rule.selectedAssetId === assetId &&
            (!subAssetId || rule.selectedSubAssetId === subAssetId),
        )
        .map((rule) => ({ ...rule, rewardProgramId: id })),
    );
  }
}
