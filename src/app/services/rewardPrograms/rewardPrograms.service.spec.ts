import { TestBed } from '@angular/core/testing';

import {
  leaderboardPath,
  newLevel,
  newRewardRule,
  REWARD_PROGRAM,
  rewardCountsPath,
  type RewardProgram,
} from '../../../records/reward-program';
import { blankUser, userPath } from '../../../records/user';
import { type Options, setScene, settled, type Stored } from '../../testing';
import { Database, OWN_SOURCE } from '../database/database.service';
import { emptyLeaderboard, setCounts } from './every-customer';
import { RewardProgramsService } from './rewardPrograms.service';

const rule = newRewardRule({
  type: 'earner',
  earnerAssetType: 'form',
  selectedAssetId: 'f',
  earns: 2,
  ui: 'alert',
  uiMessage: 'Two more.',
});
const program = (more: Partial<RewardProgram> = {}) => ({ ...REWARD_PROGRAM.blank(), rewardProgramAssetConfigs: [rule], ...more });
const user = (uid: string) => ({ [userPath(uid)]: { ...blankUser(uid, `${uid}@quellon.test`, new Date(0)), firstName: uid } });

async function open(stored: Stored = {}, options: Options = {}) {
  const levels = [newLevel({ name: 'new', upperNumber: 9 }), newLevel({ name: 'regular', lowerNumber: 10, upperNumber: 99 })];
  const programs = {
    [`${REWARD_PROGRAM.path}/card`]: program(),
    [`${REWARD_PROGRAM.path}/club`]: program({ leaderboard: true, levels }),
  };
  const scene = await setScene({ ...user('anna'), ...user('ben'), ...programs, ...stored }, options);
  const rewards = TestBed.inject(RewardProgramsService);
  await settled();
  const counts = (uid: string) => {
    const { id: _, ...found } = scene.database.read(rewardCountsPath(uid)) ?? { id: null };
    return found;
  };
  const ranks = () =>
    scene.database.readList<{ id: string; number: number }>(leaderboardPath('club')).map(({ id, number }) => [id, number]);
  return { ...scene, rewards, counts, ranks };
}

test('units add up whoever adds them when, and show on the leaderboard as they are stored', async () => {
  const { rewards, counts, ranks, said } = await open({ [rewardCountsPath('anna')]: { club: 100 } });
  rewards.checkEarners('form', 'f');
  rewards.checkEarners('form', 'f', null, 3);
  await Promise.all([rewards.addStamps(['club'], 'anna', -10), rewards.addStamps(['club', 'card'], 'ben', 1)]);
  await settled();
  expect([counts('anna'), counts('ben')]).toEqual([
    { card: 8, club: 98 },
    { card: 1, club: 1 },
  ]);
  expect([ranks(), said, rewards.returnLevel('club')]).toEqual([[['anna', 98]], Array(4).fill('Two more.'), 'regular']);
  await rewards.clearStamps('card', 10);
  for (const nothing of [0, NaN, undefined as never]) {
    await rewards.clearStamps('card', nothing);
    await rewards.addStamps(['card'], 'anna', nothing);
  }
  expect(counts('anna')).toEqual({ card: -2, club: 98 });
});

test('a purchase shows on the leaderboard before this device has heard of its units', async () => {
  const { rewards, ranks } = await open({ [rewardCountsPath('anna')]: { club: 100 } });
  vi.spyOn(TestBed.inject(OWN_SOURCE), 'read').mockResolvedValue({ club: 100 });
  const changes = [{ program: 'club', units: 2 }];
  await TestBed.inject(Database).transaction((transaction) => rewards.settle(transaction, 'anna', changes));
  rewards.showEarned(changes);
  await settled();
  expect(ranks()).toEqual([['anna', 102]]);
});

test('a visitor earns nothing and is told nothing', async () => {
  const { rewards, said, ranks } = await open({}, { user: null });
  rewards.checkEarners('form', 'f');
  await settled();
  expect([said, ranks(), rewards.myRewardsLoading]).toEqual([[], [], false]);
});

test('staff give everybody the same, and empty the leaderboard', async () => {
  const { counts, ranks } = await open({
    [rewardCountsPath('anna')]: { club: 5, card: 3 },
    [`${leaderboardPath('club')}/anna`]: { number: 5 },
  });
  const database = TestBed.inject(Database);
  await setCounts(database, ['anna', 'ben'], 'club', 0);
  await emptyLeaderboard(database, 'club');
  expect([counts('anna'), counts('ben'), ranks()]).toEqual([{ club: 0, card: 3 }, { club: 0 }, []]);
});
