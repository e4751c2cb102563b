import { REWARD_ASSETS } from '../records/reward-assets';
import type { RewardProgram, RewardProgramAssetConfig } from '../records/reward-program';

/** The word for so many units. */
export const unitsOf = ({ rewardUnit }: Pick<RewardProgram, 'rewardUnit'>, number: number): string =>
  number > 1 ? `${rewardUnit}s` : rewardUnit;

/** What a rule says, such as: on purchasing "yoga mat" earn 2 stamps. */
export function ruleSentence(rule: RewardProgramAssetConfig, program: Pick<RewardProgram, 'rewardUnit'>): string {
  const claimer = rule.type === 'claimer';
  const kind = claimer ? rule.claimerAssetType : rule.earnerAssetType;
  const assets = kind && rule.type ? REWARD_ASSETS[kind] : null;
  const act = assets && (assets.claimable || !claimer) ? `on ${assets.act} ` : '';
  const part = rule.selectedSubAssetId ? ` (${rule.selectedSubAssetName})` : '';
  const { earns, claimCost, claimDiscount } = rule;
  const effect =
    rule.type === 'earner'
      ? `earn ${earns} ${unitsOf(program, earns)}`
      : `recieve ${claimDiscount}% discount for ${claimCost} ${unitsOf(program, claimCost)}`;
  return `${act}"${rule.selectedAssetName ?? ''}${part}" ${effect}`.toLowerCase();
}

/** How many rules name an asset, in words. */
export function ruleSummary(programs: readonly RewardProgram[], assetId: string, claimers = true): string {
  const rules = programs.map((program) => (program.rewardProgramAssetConfigs ?? []).filter((rule) => rule.selectedAssetId === assetId));
  const count = (type: string) => rules.flat().filter((rule) => rule.type === type).length;
  const [earning, claiming] = [count('earner'), count('claimer')];
  const naming = rules.filter((found) => found.some(({ type }) => type)).length;
  return `includes ${earning} earners ${claimers ? `& ${claiming} claimers ` : ''}accross ${naming} programs`;
}
