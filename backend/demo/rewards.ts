import { newRewardRule, REWARD_PROGRAM, rewardCountsPath, type RewardProgramAssetConfig } from '../../src/records/reward-program';
import { add, type Seed } from './seed';

const rule = (type: 'earner' | 'claimer', product: string, name: string, more: Partial<RewardProgramAssetConfig>) =>
  newRewardRule({
    type,
    earnerAssetType: 'product',
    claimerAssetType: 'product',
    selectedAssetId: product,
    selectedAssetName: name,
    ...more,
  });

/** Ten shakes at the bar, and the next one is on the house. */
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
  });
  await own.replace(rewardCountsPath('demo-customer'), { bar: 12 });
};
