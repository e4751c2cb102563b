import {
  newRewardRule,
  REWARD_PROGRAM,
  rewardCountsPath,
  type RewardAssetKind,
  type RewardProgramAssetConfig,
} from '../../src/records/reward-program';
import { add, type Seed } from './seed';

const rule = (
  type: 'earner' | 'claimer',
  asset: string,
  name: string,
  more: Partial<RewardProgramAssetConfig>,
  kind: RewardAssetKind = 'product',
) =>
  newRewardRule({
    type,
    earnerAssetType: kind,
    claimerAssetType: kind,
    selectedAssetId: asset,
    selectedAssetName: name,
    ...more,
  });

/** Ten shakes at the bar, or ten classes, and the next one is on the house. */
export const seedRewards: Seed = async ({ own }) => {
  await add(own, REWARD_PROGRAM, {
    bar: {
      name: 'shake card',
      rewardUnit: 'stamp',
      requiredStamps: 10,
      displayRequiredStamps: true,
      description: 'One stamp for each shake. Ten stamps are a free one.',
      icon: 'nutrition',
      rewardProgramAssetConfigs: [
        rule('earner', 'shake', 'plant protein shake', { earns: 1, ui: 'toast', uiMessage: 'A stamp for your shake card.' }),
        rule('claimer', 'shake', 'plant protein shake', { claimCost: 10 }),
      ],
    },
    classes: {
      name: 'class card',
      rewardUnit: 'stamp',
      requiredStamps: 10,
      displayRequiredStamps: true,
      description: 'One stamp for each reformer class. Ten stamps are a free one.',
      icon: 'body',
      rewardProgramAssetConfigs: [
        rule('earner', 'reformer', 'Reformer pilates', { earns: 1, ui: 'toast', uiMessage: 'A stamp for your class card.' }, 'bookable'),
        rule('claimer', 'reformer', 'Reformer pilates', { claimCost: 10 }, 'bookable'),
      ],
    },
  });
  await own.replace(rewardCountsPath('demo-customer'), { bar: 12, classes: 11 });
};
