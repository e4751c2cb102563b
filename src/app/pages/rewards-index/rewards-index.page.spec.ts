import { TestBed } from '@angular/core/testing';

import { newLevel, REWARD_PROGRAM, rewardCountsPath, type RewardProgram } from '../../../records/reward-program';
import { THEME } from '../../../records/theme';
import { settled, showPage } from '../../testing';
import { AuthService } from '../../services/auth/auth.service';
import { RewardsIndexPageModule } from './rewards-index.module';
import { RewardsIndexPage } from './rewards-index.page';

const program = (id: string, more: Partial<RewardProgram>) => ({
  [`${REWARD_PROGRAM.path}/${id}`]: { ...REWARD_PROGRAM.blank(), name: id, ...more },
});
const stored = {
  ...program('club', {
    index: 2,
    groupId: 'gym',
    displayLevelIndex: true,
    levels: [newLevel({ name: 'Regular' })],
    routeFromIndex: 'badges',
  }),
  ...program('card', { index: 1, displayRequiredStamps: true, requiredStamps: 10 }),
  ...program('secret', { requiredGroups: ['vip'] }),
  [rewardCountsPath('anna')]: { card: 9 },
};

test.each([
  [{}, 'list', ['card (9/10)', 'club (0)Regular'], '/rewards/card'],
  [{ gid: 'gym' }, 'list', ['club (0)Regular'], '/rewards/club/badges'],
  [{}, 'grid', ['Card', 'Club'], '/rewards/card'],
])('the programmes at %o as a %s', async (params: Record<string, string>, display, cards, address) => {
  const theme = { [THEME.path]: { theme: { selectrewarddisplay: display } } };
  const { element, went } = await showPage(RewardsIndexPageModule, RewardsIndexPage, params, { ...stored, ...theme });
  const found = [...element.querySelectorAll<HTMLElement>('app-record-card')];
  expect(found.map(({ textContent }) => textContent!.replace(/\s+/g, ' ').trim())).toEqual(cards);
  found[0].querySelector<HTMLElement>('.tile, ion-item')!.click();
  await settled();
  expect(went).toEqual([address]);
});

test('a list says nothing before the memberships of its reader are known', async () => {
  const { text } = await showPage(RewardsIndexPageModule, RewardsIndexPage, {}, program('secret', { requiredGroups: ['vip'] }));
  expect(text()).toContain('None');
  TestBed.inject(AuthService).loadingGroups = true;
  expect(text()).not.toContain('None');
});
