import { leaderboardPath, REWARD_PROGRAM, rewardCountsPath } from '../../../records/reward-program';
import { settled, showPage } from '../../testing';
import { RewardLeaderboardPageModule } from './reward-leaderboard.module';
import { RewardLeaderboardPage } from './reward-leaderboard.page';

const PROGRAM = `${REWARD_PROGRAM.path}/club`;
const nonsense = { of: null };
const entry = (uid: string, number: unknown, more = {}) => ({
  [`${leaderboardPath('club')}/${uid}`]: { uid, name: uid, image: null, time: new Date(2027, 0, 5, 15, 4, 5), number, ...more },
});
const stored = {
  [PROGRAM]: { ...REWARD_PROGRAM.blank(), leaderboardLength: 2 },
  [rewardCountsPath('anna')]: { club: 7 },
  ...entry('ben', 5),
  ...entry('carl', 9, { name: nonsense, image: nonsense, time: nonsense }),
  ...entry('dora', 1),
};
const open = (roles: 'staff'[] = []) => showPage(RewardLeaderboardPageModule, RewardLeaderboardPage, { reward: 'club' }, stored, { roles });

test('customers see who is ahead, whatever somebody has stored there, and may enter themselves', async () => {
  const { page, text, element, database } = await open();
  const send = () => element.querySelector('app-navbar [name=send]');
  expect(text()).toContain('9 PointsBen - 5 Points5 Jan 2027, 3:04:05 PM');
  expect(text()).not.toContain('Dora');
  expect(send()).not.toBeNull();
  await page.submitToLeaderboard();
  await settled();
  expect(text()).toContain('9 PointsAnna - 7 Points');
  await database.update(PROGRAM, { leaderboardLength: 3 });
  await settled();
  expect(text()).toContain('Ben - 5 Points');
  await database.remove(PROGRAM);
  await settled();
  await page.submitToLeaderboard();
  expect(text()).not.toContain('Points');
  expect(send()).toBeNull(); // nor before the programme has arrived
});

test('staff see everybody', async () => {
  expect((await open(['staff'])).text()).toContain('Dora - 1 Points');
});
