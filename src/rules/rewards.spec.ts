import { newRewardRule, REWARD_PROGRAM, type RewardProgramAssetConfig } from '../records/reward-program';
import { ruleSentence, ruleSummary } from './rewards';

const rule = (type: 'earner' | 'claimer' | null, kind: 'product' | 'form' | 'bookable', more: Partial<RewardProgramAssetConfig> = {}) =>
  newRewardRule({ type, earnerAssetType: kind, claimerAssetType: kind, selectedAssetId: 'mat', selectedAssetName: 'Yoga Mat', ...more });

it.each([
  [rule('earner', 'product', { earns: 1 }), 'on purchasing "yoga mat" earn 1 stamp'],
  [rule('earner', 'form', { earns: 3 }), 'on submitting form "yoga mat" earn 3 stamps'],
  [
    rule('claimer', 'bookable', { claimCost: 10, selectedSubAssetId: 'am', selectedSubAssetName: 'Morning' }),
    'on booking "yoga mat (morning)" recieve 100% discount for 10 stamps',
  ],
  [rule('claimer', 'form'), '"yoga mat" recieve 100% discount for 1 stamp'],
])('says what a rule does', (config, sentence) => {
  expect(ruleSentence(config, { rewardUnit: 'Stamp' })).toBe(sentence);
});

it('sums up the rules for a record over all programmes that have some', () => {
  const program = (...rewardProgramAssetConfigs: RewardProgramAssetConfig[]) => ({ ...REWARD_PROGRAM.blank(), rewardProgramAssetConfigs });
  const other = rule('earner', 'product', { selectedAssetId: 'rope' });
  const programs = [
    program(rule('earner', 'product'), rule('claimer', 'product'), other),
    program(rule('earner', 'product')),
    program(other),
  ];
  expect(ruleSummary(programs, 'mat')).toBe('includes 2 earners & 1 claimers accross 2 programs');
  expect(ruleSummary(programs, 'gone', false)).toBe('includes 0 earners accross 0 programs');
});
