import { inject, Injectable } from '@angular/core';
import { of, Subject, switchMap, tap } from 'rxjs';

import {
  type LeaderboardEntry,
  leaderboardPath,
  REWARD_PROGRAM,
  rewardCountsPath,
  type RewardAssetKind,
  type RewardCounts,
  type RewardProgram,
  type RewardProgramAssetConfig,
} from '../../../records/reward-program';
import { byIndex } from '../../../rules/by-index';
import {
  affords,
  earnedWith,
  levelName,
  type RuleCount,
  ruleCounts,
  rulesFor,
  ruleSummary,
  sumOf,
  type UnitChange,
  unitsOf,
} from '../../../rules/rewards';
import { AuthService } from '../auth/auth.service';
import { Database } from '../database/database.service';
import { Raise } from '../database/raise';
import type { Transaction } from '../database/source';
import { logged } from '../logged';
import { Overlays } from '../overlays/overlays.service';
import { quickRewards } from '../overlays/windows';
import { UiFeedbackService } from '../uiFeedback/uiFeedback.service';

/** Stored programmes may lack them. */
const NO_LISTS = { levels: [], rewardProgramAssetConfigs: [] };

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
      this.programs = byIndex(programs).map((program) => ({ ...NO_LISTS, ...program }));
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

  /** How many units the user holds. */
  returnAccumulatedStamps(programId: string): number {
    return this.myRewards[programId] ?? 0;
  }

  /** The name of the level in which the user is; empty in none, and until it is known. */
  returnLevel(programId: string): string {
    const program = this.myRewardsLoading ? null : this.returnProgramFromId([programId]);
    return program ? levelName(program, this.returnAccumulatedStamps(programId)) : '';
  }

  /** Whether the user holds so many units; for 0 the programme's own requirement counts. */
  claimable(programId: string, required?: number): boolean {
    const program = this.returnProgramFromId([programId]);
    return program !== null && affords(program, this.returnAccumulatedStamps(programId), required);
  }

  /** The rules by which the user could pay for an asset with units. */
  checkClaimablesArrayForClaimable(kind: RewardAssetKind, assetId: string, subAssetId?: string | null): RewardProgramAssetConfig[] {
    return rulesFor(this.programs, 'claimer', kind, assetId, subAssetId).filter(({ rewardProgramId, claimCost }) =>
      this.claimable(rewardProgramId as string, claimCost),
    );
  }

  /** Gives what an engagement with an asset earns, and says so where the rule asks for it. Staff may act for a customer. */
  checkEarners(kind: RewardAssetKind, assetId: string, subAssetId?: string | null, multiple?: number | null, uid = this.auth.uid): void {
    if (!uid) return;
    for (const { program, units } of earnedWith(this.programs, kind, assetId, subAssetId, multiple || 1))
      void this.addStamps([program], uid, units);
    if (uid === this.auth.uid) this.tellEarned(kind, assetId, subAssetId);
  }

  /** What the rules have to say to the user who has earned something. */
  tellEarned(kind: RewardAssetKind, assetId: string, subAssetId?: string | null): void {
    for (const { ui, uiMessage } of rulesFor(this.programs, 'earner', kind, assetId, subAssetId)) {
      if (ui === 'toast') void this.ui.presentToastWithOptions(uiMessage ?? '', true, '');
      if (ui === 'alert') void this.ui.presentAlert('', null, uiMessage);
    }
  }

  /**
   * Gives and takes what a purchase changes, together with the purchase itself. False when its customer has used his units up since, perhaps in
   * another window.
   */
  async settle(transaction: Transaction, uid: string, changes: readonly UnitChange[]): Promise<boolean> {
    const [costs, sums]: RewardCounts[] = [{}, {}];
    for (const { program, units } of changes.filter((change) => change.units)) {
      sums[program] = (sums[program] ?? 0) + units;
      if (units < 0) costs[program] = (costs[program] ?? 0) - units;
    }
    const path = rewardCountsPath(uid);
    const spent = Object.entries(costs);
    const held = spent.length ? await transaction.read<RewardCounts>(path) : null;
    if (spent.some(([program, cost]) => (held?.[program] ?? 0) < cost)) return false;
    const raised = Object.entries(sums).map(([program, units]) => [program, new Raise(units)]);
    if (raised.length) transaction.merge(path, Object.fromEntries(raised));
    return true;
  }

  /** The user's new place on the leaderboards of what he has earned. Nobody waits for it. Of a transaction this device may not have heard yet. */
  showEarned(changes: readonly UnitChange[]): void {
    const earned = new Set(changes.filter(({ units }) => units > 0).map(({ program }) => program));
    for (const id of earned)
      if (this.returnProgramFromId([id])?.leaderboard)
        void logged(this.database.transaction((transaction) => this.enterLeaderboard(id, transaction)));
  }

  /** Never fails: what cannot be written is logged, and the next programme gets its turn. */
  async addStamps(programIds: readonly string[] | null, uid: string | null, amount: number): Promise<null> {
    if (!amount || !uid || !programIds) return null;
    for (const id of programIds) {
      try {
        await this.database.merge(rewardCountsPath(uid), { [id]: new Raise(amount) });
        if (uid === this.auth.uid && this.returnProgramFromId([id])?.leaderboard) await this.enterLeaderboard(id);
      } catch (error) {
        console.error(error);
      }
    }
    return null;
  }

  /** What the scan of a programme's code brings the user. His place on the leaderboard stays. */
  async addScannedStamp({ id, qrAddStamps }: RewardProgram): Promise<void> {
    await this.database.merge(rewardCountsPath(this.auth.uid ?? ''), { [id as string]: new Raise(qrAddStamps || 1) });
  }

  /** Enters the user with what he holds by now, in place of his entry before. */
  async enterLeaderboard(programId: string, database: Pick<Transaction, 'read' | 'replace'> = this.database): Promise<void> {
    const user = await this.auth.getCurrentUser();
    if (!user) return;
    const counts = await database.read<RewardCounts>(rewardCountsPath(user.uid));
    const entry: LeaderboardEntry = {
      uid: user.uid,
      name: user.firstName ?? null,
      image: user.photo ?? null,
      number: counts?.[programId] ?? 0,
      time: new Date(),
    };
    return database.replace(`${leaderboardPath(programId)}/${user.uid}`, entry);
  }

  // ---- For staff, in the editors of other records ----

  returnEarnerClaimerSummaryArray(assetId: string): RuleCount[] {
    return ruleCounts(this.programs, assetId);
  }

  returnTextSummaryByAsset(assetId: string, omitClaimers = false): string {
    return ruleSummary(this.returnEarnerClaimerSummaryArray(assetId), !omitClaimers);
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

  /** The rules of a programme, which staff choose when none is given. With an asset, they are first asked whether it gets one. */
  async openRewardConfigManager(
    programId: string | null = null,
    assetType: RewardAssetKind | null = null,
    assetId: string | null = null,
    assetName: string | null = null,
  ): Promise<null> {
    await this.overlays.openModal(quickRewards, { programId, assetType, assetId, assetName });
    return null;
  }

  // ---- @public: agreed names that no screen asks for yet ----

  /** Spends the user's units; whoever never had any spends none. */
  async clearStamps(programId: string, amount: number): Promise<null> {
    const { uid } = this.auth;
    if (uid && amount && programId in this.myRewards)
      await this.database.update(rewardCountsPath(uid), { [programId]: new Raise(-amount) });
    return null;
  }

  returnEarnerNoFromSummary = (summary: readonly RuleCount[]): number => sumOf(summary, 'res');
  returnClaimerNoFromSummary = (summary: readonly RuleCount[]): number => sumOf(summary, 'rcs');
}
