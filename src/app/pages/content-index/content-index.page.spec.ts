import { TestBed } from '@angular/core/testing';

import { CONTENT, CONTENT_SETTINGS, type ContentEngagement, engagementPath } from '../../../records/content';
import { CONTENT_CONTAINER } from '../../../records/content-container';
import { AuthService } from '../../services/auth/auth.service';
import { ContentService } from '../../services/content/content.service';
import { settled, showPage } from '../../testing';
import { ContentIndexPageModule } from './content-index.module';
import { ContentIndexPage } from './content-index.page';

const item = (id: string, topicId: string | null, index: number) => ({
  [`${CONTENT.path}/${id}`]: { ...CONTENT.blank(), heading: id, topicId, index },
});
const read = (id: string, complete: boolean) => ({ [`${engagementPath('anna')}/${id}`]: { id, complete } as ContentEngagement });
const stored = {
  [`${CONTENT_CONTAINER.path}/start`]: { ...CONTENT_CONTAINER.blank(), title: 'First steps' },
  ...{ ...item('squat', 'start', 2), ...item('warmup', 'start', 1), ...item('sleep', null, 3) },
  ...{ ...read('warmup', true), ...read('squat', false) },
};
const settings = { [CONTENT_SETTINGS.path]: {} };

test('lists a topic with what is finished, also after another page has listed something else', async () => {
  const { page, element, text, went } = await showPage(
    ContentIndexPageModule,
    ContentIndexPage,
    { ccid: 'start' },
    { ...stored, ...settings },
  );
  const rows = () => [...element.querySelectorAll('app-record-card')].map((row) => [row.textContent?.trim(), !!row.querySelector('.ok')]);
  expect([text(), rows()]).toEqual([
    expect.stringContaining('First Steps'),
    [
      ['warmup', true],
      ['squat', false],
    ],
  ]);

  element.dispatchEvent(new CustomEvent('ionViewWillLeave'));
  const content = TestBed.inject(ContentService);
  content.topicIdFilter.next(null);
  await settled();
  expect(page.records).toHaveLength(3);
  element.dispatchEvent(new CustomEvent('ionViewWillEnter'));
  expect(page.records).toBeNull(); // nothing of the other list under this heading
  await settled();
  expect(page.records?.map(({ id }) => id)).toEqual(['warmup', 'squat']);

  element.querySelector<HTMLElement>('app-record-card ion-item')?.click();
  await settled();
  expect([went, content.contentDetail?.id]).toEqual([['/content/start/warmup'], 'warmup']);

  TestBed.inject(AuthService).loadingGroups = true;
  expect(page.records).toBeNull(); // members would read that there is nothing for them
});

test('a link to an issue leads on to its topics', async () => {
  const letter = { [`${CONTENT_CONTAINER.path}/letter`]: { ...CONTENT_CONTAINER.blank(), type: 'publication' } };
  const { went } = await showPage(ContentIndexPageModule, ContentIndexPage, { ccid: 'letter' }, letter);
  expect(went).toEqual(['/content/publication/letter']);
});

test.each([
  ['all of it without a topic', settings, /Topic ?warmup ?squat ?sleep$/],
  ['nothing while the business has no settings for it', {}, /Topic$/],
])('shows %s', async (_, more, shown) => {
  const { text } = await showPage(ContentIndexPageModule, ContentIndexPage, {}, { ...stored, ...more });
  expect(text()).toMatch(shown);
});
