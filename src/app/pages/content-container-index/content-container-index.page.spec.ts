import { TestBed } from '@angular/core/testing';

import { CONTENT_CONTAINER, CONTENT_CONTAINER_SETTINGS } from '../../../records/content-container';
import { AuthService } from '../../services/auth/auth.service';
import { ContentService } from '../../services/content/content.service';
import { settled, showPage } from '../../testing';
import { ContentContainerIndexPageModule } from './content-container-index.module';
import { ContentContainerIndexPage } from './content-container-index.page';

const container = (title: string, more: object = {}) => ({
  [`${CONTENT_CONTAINER.path}/${title}`]: { ...CONTENT_CONTAINER.blank(), title, ...more },
});
const stored = {
  ...container('Strength', { index: 1 }),
  ...container('Food'),
  ...container('Secret', { requiredGroups: ['gold'] }),
  ...container('Letter 7', { type: 'publication' }),
};
const show = (groups: string) =>
  showPage(ContentContainerIndexPageModule, ContentContainerIndexPage, {}, { ...stored, [CONTENT_CONTAINER_SETTINGS.path]: { groups } });

test.each([
  ['topic', /Content ?Food ?Strength$/],
  ['publication', /Content ?Letter 7$/],
  ['either', /Content ?Food ?Strength ?Letter 7$/],
  ['neither', /Content$/],
])('customers begin with the containers that the settings name: %s', async (groups, shown) => {
  expect((await show(groups)).text()).toMatch(shown);
});

test('nobody reads "None" while his memberships are on their way', async () => {
  const settings = { [CONTENT_CONTAINER_SETTINGS.path]: { groups: 'topic' } };
  const { text } = await showPage(ContentContainerIndexPageModule, ContentContainerIndexPage, {}, settings);
  expect(text()).toMatch(/None$/);
  TestBed.inject(AuthService).loadingGroups = true;
  expect(text()).not.toContain('None');
});

test('a publication narrows what is listed after it, until a topic is opened', async () => {
  const { element, went } = await show('either');
  const content = TestBed.inject(ContentService);
  const open = async (place: number) => {
    element.querySelectorAll<HTMLElement>('app-record-card ion-item')[place].click();
    await settled();
    return [went.at(-1), content.contentPublication?.title, content.contentTopic?.title];
  };
  expect(await open(2)).toEqual(['/content/publication/Letter%207', 'Letter 7', undefined]);
  expect(await open(0)).toEqual(['/content/Food', undefined, 'Food']);
});
