import { newLevel, newRewardRule, REWARD_PROGRAM, type RewardProgram, type RewardProgramAssetConfig } from '../records/reward-program';
import {
  affords,
  badgesOf,
  inLevel,
  leaderboardLimit,
  levelName,
  levelRange,
  levelSeries,
  partsOf,
  rankText,
  rulesFor,
  ruleSentence,
  ruleCounts,
  ruleSummary,
  seriesSize,
  stampCard,
  stampedBy,
  standing,
  unitsLabel,
} from './rewards';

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
  expect(ruleSummary(ruleCounts(programs, 'mat'))).toBe('includes 2 earners & 1 claimers accross 2 programs');
  expect(ruleSummary(ruleCounts(programs, 'gone'), false)).toBe('includes 0 earners accross 0 programs');
});

it.each([
  ['bookable', 'am', ['am', 'any']],
  ['bookable', 'pm', ['any']],
  ['bookable', undefined, ['any']],
  ['content', 'am', ['am', 'any']],
  ['form', undefined, ['am', 'any']],
  ['product', 'am', []],
] as const)('finds the rules for a %s, part %s', (kind, part, found) => {
  const kinds = ['bookable', 'content', 'form'] as const;
  const rules = kinds.flatMap((earnerAssetType) =>
    [{ selectedSubAssetId: 'am', uiMessage: 'am' }, { uiMessage: 'any' }].map((more) =>
      newRewardRule({ type: 'earner', earnerAssetType, selectedAssetId: 'yoga', ...more }),
    ),
  );
  const programs = [
    { ...REWARD_PROGRAM.blank(), id: 'card', rewardProgramAssetConfigs: rules },
    { ...REWARD_PROGRAM.blank(), id: 'old', rewardProgramAssetConfigs: undefined as never },
  ];
  const result = rulesFor(programs, 'earner', kind, 'yoga', part);
  expect(result.map(({ uiMessage }) => uiMessage)).toEqual(found);
  expect(result.every(({ rewardProgramId }) => rewardProgramId === 'card')).toBe(true);
  expect(rulesFor(programs, 'claimer', kind, 'yoga', part)).toEqual([]);
});

it('offers the parts that a rule can be meant for', () => {
  const items = [{ id: 'am', name: 'Morning' }];
  expect(partsOf('bookable', { type: 'event', eventOptions: { bookableItems: items } })).toEqual(items);
  expect(partsOf('bookable', { type: 'calendar', eventOptions: { bookableItems: items } })).toEqual([]);
  expect(partsOf('content', { ctas: [{ cta: 'Old' }, { id: 'c', cta: 'Book now' }] })).toEqual([{ id: 'c', name: 'Book now' }]);
  expect(partsOf('product', { ctas: [] })).toEqual([]);
});

it.each([
  [{ requiredStamps: 10 }, 9, 8, true],
  [{ requiredStamps: 10 }, 9, 0, false],
  [{ requiredStamps: 10 }, 10, NaN, true],
  [{ requiredStamps: null }, 0, null, true],
  [{ requiredStamps: null }, -1, null, false],
  [{} as RewardProgram, 50, null, false],
])('%o: with %i units a claim for %s: %s', (program, units, cost, enough) => {
  expect(affords(program, units, cost)).toBe(enough);
});

it.each([
  // units, level, badges that are earned one by one, those that stay
  [-1, '', '', ''],
  [0, 'bronze', 'bronze', 'bronze'],
  [10, 'silver', 'bronze silver', 'bronze silver'],
  [25, '', '', 'bronze silver'],
  [30, 'gold', 'gold', 'bronze silver gold'],
])('%i units are level "%s"', (units, name, single, multiple) => {
  const levels = [newLevel({ name: 'bronze', upperNumber: 10 }), newLevel({ name: 'silver', lowerNumber: 10, upperNumber: 20 })];
  const program = { levels: [...levels, newLevel({ name: 'gold', lowerNumber: 30, upperNumber: 99 })], badgesDisplayUnearnt: false };
  const badges = (badgeMode: RewardProgram['badgeMode'], more = {}) => badgesOf({ ...program, badgeMode, ...more }, units);
  const names = (mode: RewardProgram['badgeMode']) => badges(mode).map(({ level }) => level.name);
  expect([levelName(program, units), names('single').join(' '), names('multiple').join(' ')]).toEqual([name, single, multiple]);
  const all = badges('single', { badgesDisplayUnearnt: true });
  expect([all.length, all.filter(({ earnt }) => earnt).length]).toEqual([3, names('single').length]);
});

it.each([
  [{ lowerNumber: null, upperNumber: 15 }, '0 - 15', [0, 9, 15]],
  [{ lowerNumber: 10, upperNumber: null }, '10 or more', [15, 16]],
])('a level of which an end was emptied: %o', (ends, range, units) => {
  const level = newLevel(ends);
  expect([levelRange(level), [0, 9, 15, 16].filter((number) => inLevel(level, number))]).toEqual([range, units]);
});

it.each([
  [{ lowerNumber: 0, upperNumber: 10 }, 50, ['0-10', '11-20', '21-30', '31-40', '41-50']],
  [{ lowerNumber: 5, upperNumber: 10 }, 12, ['6-10', '11-15']],
  [{}, 10, []],
  [{ lowerNumber: 10, upperNumber: 0 }, 50, []],
  [{ lowerNumber: 7, upperNumber: 7 }, 50, []],
  [{ upperNumber: 10 }, null, []],
])('makes a series of levels of %o up to %s', (level, limit, ends) => {
  const series = levelSeries(newLevel({ name: '#index #index: #lowerNumber-#upperNumber', ...level }), limit);
  expect(series.map(({ name }) => name)).toEqual(ends.map((range, index) => `${index + 1} #index: ${range}`));
});

it('limits what a slip of the finger asks for', () => {
  expect(seriesSize(newLevel({ upperNumber: 1 }), 1e9).count).toBe(100);
  expect([5, null, 0, 2.5].map((leaderboardLength) => leaderboardLimit({ leaderboardLength }, false))).toEqual([5, 10, 10, 10]);
  expect([leaderboardLimit({ leaderboardLength: 5 }, true), leaderboardLimit(null, false)]).toEqual([500, 10]);
});

it('writes the units behind a name', () => {
  const label = (more: Partial<RewardProgram>) => unitsLabel({ ...REWARD_PROGRAM.blank(), ...more }, 3);
  expect([label({}), label({ displayRequiredStamps: true, requiredStamps: 10 }), label({ displayRequiredStamps: true })]).toEqual([
    '(3)',
    '(3/10)',
    '(3/)',
  ]);
  expect(label({ displayStampNumber: false })).toBe('');
  const program = { ...REWARD_PROGRAM.blank(), name: 'Card', levels: [newLevel({ name: 'Regular' })] };
  const titles = [standing(program, 3), standing({ ...program, displayStampNumber: false, displayLevelIndex: true }, 3, 'Badges')];
  expect(titles).toEqual(['Card (3)', 'Badges - Regular']);
});

it.each([
  [10, 0, { stamps: 0, full: 0 }],
  [10, 9, { stamps: 9, full: 0 }],
  [10, 10, { stamps: 10, full: 0 }],
  [10, 21, { stamps: 1, full: 2 }],
  [10, -3, { stamps: 0, full: 0 }],
  [8, 2.5, { stamps: 2, full: 0 }],
  [500, 3, null],
  [null, 3, null],
])('a card of %s places with %s units', (requiredStamps, units, card) => {
  const found = stampCard({ displayRequiredStamps: true, requiredStamps }, units);
  expect(found).toEqual(card && { places: requiredStamps, ...card });
});

it.each([
  [{ name: 'mia', number: 1 }, 'mia - 1 stamps'],
  [{ name: { toString: null }, number: 'many' }, '0 stamps'],
  [{ name: 'x'.repeat(200), number: undefined }, `${'x'.repeat(100)}… - 0 stamps`],
])('names a rank whatever a customer has stored', (entry, text) => {
  expect(rankText(entry as never, { displayStampNumber: true, rewardUnit: 'stamp' })).toBe(text);
});

it.each([
  ['Stamp', ['card', 'twin']],
  ['stamp', []],
  [' Stamp', []],
  ['hidden', []],
  ['', []],
])('stamps by the code "%s"', (code, stamped) => {
  const program = (id: string, password: string, showQr = true) => ({ ...REWARD_PROGRAM.blank(), id, password, showQr });
  const programs = [program('card', 'Stamp'), program('off', 'hidden', false), program('twin', 'Stamp'), program('none', '')];
  expect(stampedBy(programs, code).map(({ id }) => id)).toEqual(stamped);
});

it('gives each new programme a code of its own', () => {
  const codes = [1, 2, 3].map(() => REWARD_PROGRAM.blank().password);
  expect(new Set(codes.filter(({ length }) => length === 10)).size).toBe(3);
});
