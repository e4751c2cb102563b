import { TestBed } from '@angular/core/testing';

import { CONTENT, type ContentCta, type ContentEngagement, engagementPath, newCta } from '../../../records/content';
import { newRewardRule, REWARD_PROGRAM, rewardCountsPath } from '../../../records/reward-program';
import { membershipsPath } from '../../../records/user';
import { USER_GROUP } from '../../../records/user-group';
import { setScene, settled } from '../../testing';
import { ContentService } from './content.service';
import { CtaService } from './cta.service';
import { engagementTracker } from './engagement-tracker';

const earner = (selectedSubAssetId: string, earns: number) =>
  newRewardRule({ type: 'earner', earnerAssetType: 'content', selectedAssetId: 'squat', selectedSubAssetId, earns });

test('a button earns what is meant for it, lets its user join, completes the content and leads on', async () => {
  const { database, said, went } = await setScene({
    [`${USER_GROUP.path}/readers`]: { ...USER_GROUP.blank(), name: 'readers' },
    [`${REWARD_PROGRAM.path}/points`]: { ...REWARD_PROGRAM.blank(), rewardProgramAssetConfigs: [earner('done', 2), earner('other', 5)] },
  });
  const ctas = TestBed.inject(CtaService);
  const engagement = TestBed.runInInjectionContext(engagementTracker);
  const shown = engagement.follow(() => ({ id: 'squat', title: 'Squat' }));
  await settled();
  const cta: ContentCta = {
    ...newCta('done'),
    ...{ route: '/content', addToGroup: 'readers', showCompleteOnCtaClicked: true, alertMessage: 'Well done.' },
  };
  ctas.press(cta, 'squat', engagement);
  shown.unsubscribe();
  await settled();
  expect(database.read(rewardCountsPath('anna'))).toMatchObject({ points: 2 });
  expect(database.readList(membershipsPath('anna')).map(({ id }) => id)).toEqual(['readers']);
  expect(database.read<ContentEngagement>(`${engagementPath('anna')}/squat`)).toMatchObject({ complete: true, ctaClicked: '/content' });
  expect([said, went]).toEqual([['Complete: Well done.'], ['/content']]);
});

test('lists hold the content of a topic that is for this user, of the open publication if there is one', async () => {
  const item = (index: number, known: object) => ({ ...CONTENT.blank(), index, topicId: 'start', ...known });
  await setScene({
    'content/a': item(2, { publicationId: 'letter' }),
    'content/b': item(1, {}),
    'content/c': item(0, { requiredGroups: ['gold'], publicationId: 'letter' }),
    'content/d': item(0, { topicId: 'other' }),
  });
  const content = TestBed.inject(ContentService);
  content.topicIdFilter.next('start');
  await settled();
  const listed = () => content.filterContentToGroupPublicationAndLocation(content.content).map(({ id }) => id);
  expect([content.content.length, listed()]).toEqual([3, ['b', 'a']]);
  content.contentPublication = { id: 'letter' } as never;
  expect(listed()).toEqual(['a']);
});
