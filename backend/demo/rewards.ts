/*
 * Sets up two reward programmes, a stamp card and a points programme with levels, and then fills
 * in the demo customer's counts and the leaderboard. Groups are written before the programmes that
 * name them. Product, class and session names are read from the business's own records, and so is
 * the customer, so those must be seeded earlier.
 */
import { BOOKABLE, type Bookable } from '../../src/records/bookable';
import { PRODUCT, type Product } from '../../src/records/product';
import {
  leaderboardPath,
  newLevel,
  newRewardRule,
  REWARD_PROGRAM,
  rewardCountsPath,
  type LeaderboardEntry,
  type RewardAssetKind,
  type RewardProgramAssetConfig,
} from '../../src/records/reward-program';
import { REWARD_PROGRAM_GROUP } from '../../src/records/reward-program-group';
import { SEQUENCE, type Sequence } from '../../src/records/sequence';
import { userPath, type UserRecord } from '../../src/records/user';
import { HOUR } from '../../src/rules/duration';
import { drawRegulars } from './regulars';
import { add, type Seed } from './seed';

/**
 * Both ends of a level belong to it, and each begins one above the last: 49 is still Warm, 50 is
 * Steady. Keep whole numbers without gaps or overlaps when changing them.
 */
const LEVELS = [
  newLevel({ name: 'Warm', description: 'You know where the towels are.', upperNumber: 49, icon: 'walk' }),
  newLevel({ name: 'Steady', description: 'Your coach knows your name.', lowerNumber: 50, upperNumber: 149, icon: 'bicycle' }),
  newLevel({
    name: 'Strong',
    description: 'You carry your own shopping, and that of your neighbour.',
    lowerNumber: 150,
    upperNumber: 299,
    icon: 'fitness',
  }),
  newLevel({ name: 'Legend', description: 'There is a photo of you at the desk.', lowerNumber: 300, upperNumber: 9_999, icon: 'trophy' }),
];

/** The regulars' points, from the first of them on. */
const POINTS = [412, 268, 231, 187, 160, 154, 122, 98, 76, 41, 33, 12];
/**
 * The demo customer's points: Steady, 12 short of Strong, and seventh on the board between 154 and
 * 122.
 */
const MIA = 138;

/** Ten shakes at the bar, the next one is on the house; and points for everything that makes you sweat. */
export const seedRewards: Seed = async ({ own, clock }, files) => {
  // The kind is set for earner and claimer alike, whichever the rule is. What is passed as more
  // comes last and wins.
  const rule = (type: 'earner' | 'claimer', kind: RewardAssetKind, asset: string, name: string, more: Partial<RewardProgramAssetConfig>) =>
    newRewardRule({ type, earnerAssetType: kind, claimerAssetType: kind, selectedAssetId: asset, selectedAssetName: name, ...more });
  // A missing record does not stop the seed: the id then stands in for the name, here and in the
  // two below.
  const product = (id: string) => own.read<Product>(`${PRODUCT.path}/${id}`)?.title ?? id;
  const bookable = (id: string) => own.read<Bookable>(`${BOOKABLE.path}/${id}`)?.name ?? id;
  const session = (id: string) => own.read<Sequence>(`${SEQUENCE.path}/${id}`)?.name ?? id;
  const points = (earns: number) => ({ earns, ui: 'toast' as const, uiMessage: `${earns} points for you.` });

  await add(own, REWARD_PROGRAM_GROUP, {
    bar: { name: 'at the bar', icon: 'cafe', description: 'For those who stay for a drink.' },
    training: { name: 'on the floor', icon: 'fitness', description: 'For those who come to train.' },
  });
  await add(own, REWARD_PROGRAM, {
    bar: {
      name: 'Shake card',
      groupId: 'bar',
      rewardUnit: 'stamp',
      requiredStamps: 10,
      displayRequiredStamps: true,
      description: 'One stamp for each shake. Ten stamps are a free one.',
      icon: 'nutrition',
      showQr: true,
      rewardProgramAssetConfigs: [
        rule('earner', 'product', 'shake', product('shake'), { earns: 1, ui: 'toast', uiMessage: 'A stamp for your shake card.' }),
        rule('claimer', 'product', 'shake', product('shake'), { claimCost: 10 }),
      ],
    },
    miles: {
      name: 'Quellon miles',
      groupId: 'training',
      rewardUnit: 'mile',
      description: 'Every class, every run and every session at home counts.',
      icon: 'speedometer',
      displayLevelIndex: true,
      levelSystemName: 'How far you have come',
      levelSystemDescription: 'Nobody is ever sent back to the start.',
      levels: LEVELS,
      displayLevels: true,
      badges: true,
      badgeMode: 'multiple',
      badgesDisplayUnearnt: true,
      badgesTitle: 'Your badges',
      badgesDescription: 'What you have earned stays yours.',
      leaderboard: true,
      leaderboardTitle: 'Who is ahead',
      leaderboardDescription: 'First names only. The first of each month drinks free.',
      rewardProgramAssetConfigs: [
        rule('earner', 'bookable', 'reformer', bookable('reformer'), points(10)),
        rule('earner', 'bookable', 'run', bookable('run'), points(8)),
        rule('earner', 'sequence', 'twenty', session('twenty'), points(5)),
        rule('earner', 'sequence', 'firstrun', session('firstrun'), points(6)),
        rule('claimer', 'bookable', 'massage', bookable('massage'), { claimCost: 200, claimDiscount: 50 }),
      ],
    },
  });

  // Unlike the names above, this record has no fallback: without it the next line throws, after
  // the programmes are written.
  const mia = own.read<UserRecord>(userPath('demo-customer')) as UserRecord;
  // Nine stamps leave one shake to go before the ten that a free one costs.
  await own.replace(rewardCountsPath(mia.uid), { bar: 9, miles: MIA });
  const regulars = await drawRegulars(files);
  const ahead = POINTS.map((number, index): Omit<LeaderboardEntry, 'time'> => {
    const { firstName = null, photo = null } = regulars[index];
    // Regulars have no uid, so the first name makes one. It is also the key on the board, where
    // two equal names would overwrite each other. There must be no more points than regulars.
    return { uid: `demo-${firstName}`, name: firstName, image: photo, number };
  });
  const all = [...ahead, { uid: mia.uid, name: mia.firstName, image: mia.photo, number: MIA }];
  await own.batch((batch) =>
    all.forEach((entry, index) => {
      // Spreads the entries over the past: the first lies 3 times HOUR back, the second 20, and
      // the customer's, at index 12, 207.
      const time = new Date(clock.now().getTime() - (index * 17 + 3) * HOUR);
      batch.replace(`${leaderboardPath('miles')}/${entry.uid}`, { ...entry, time } satisfies LeaderboardEntry);
    }),
  );
};
