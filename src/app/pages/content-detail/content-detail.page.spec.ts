import { TestBed } from '@angular/core/testing';

import { CONTENT, type ContentEngagement, type ContentItem, engagementPath, newCta } from '../../../records/content';
import { newMarkdownItem } from '../../../records/markdown-item';
import { membershipsPath } from '../../../records/user';
import { AuthService } from '../../services/auth/auth.service';
import { ContentService } from '../../services/content/content.service';
import { settled, showPage } from '../../testing';
import { ContentDetailPageModule } from './content-detail.module';
import { ContentDetailPage } from './content-detail.page';

const PATH = `${CONTENT.path}/squat`;
const done = { ...newCta('done'), cta: 'Done it', showCompleteOnCtaClicked: true };
const lesson = (more: Partial<ContentItem> = {}) => ({
  ...CONTENT.blank(),
  heading: 'The squat',
  content: [newMarkdownItem({ markdown: 'Sit *back*.' })],
  ctas: [done, { ...newCta('next'), cta: 'Book a class', position: 'footer' }],
  ...more,
});
const show = (item: Partial<ContentItem>, params = { cid: 'squat' }) =>
  showPage(ContentDetailPageModule, ContentDetailPage, params, { [PATH]: lesson(item) });

test('is read to its end and finished, whatever staff and other pages do meanwhile', async () => {
  const { element, text, database } = await show({});
  const shown = expect.stringMatching(/The Squat ?The squat ?Sit back\. ?Done it ?Book a class$/);
  expect(text()).toEqual(shown);
  TestBed.inject(ContentService).contentDetail = { ...CONTENT.blank(), id: 'other' };
  await database.remove(PATH);
  await settled();
  expect(text()).toEqual(shown);

  element.querySelector<HTMLElement>('article ion-button')?.click();
  element.dispatchEvent(new CustomEvent('ionViewWillLeave'));
  await settled();
  expect(database.read<ContentEngagement>(`${engagementPath('anna')}/squat`)).toMatchObject({ title: 'The squat', complete: true });

  element.dispatchEvent(new CustomEvent('ionViewWillEnter'));
  await settled();
  expect(text()).toMatch(/None$/);
});

test('is for members, who may turn out to be some only later; nothing is kept of others', async () => {
  const { element, text, database } = await show({ requiredGroups: ['gold'], restrictedMessage: 'Gold members only.' });
  const auth = TestBed.inject(AuthService);
  auth.loadingGroups = true;
  expect(text()).not.toContain('Restricted');
  auth.loadingGroups = false;
  expect(text()).toMatch(/Restricted ?Gold members only\.$/);
  element.dispatchEvent(new CustomEvent('ionViewWillLeave'));
  await settled();
  expect(database.readList(engagementPath('anna'))).toEqual([]);

  await database.replace(`${membershipsPath('anna')}/gold`, {});
  await settled();
  expect(text()).toContain('Sit back.');
});
