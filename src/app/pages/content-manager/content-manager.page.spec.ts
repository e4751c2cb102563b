import { CONTENT } from '../../../records/content';
import { CONTENT_CONTAINER } from '../../../records/content-container';
import { settled, showPage } from '../../testing';
import { ContentManagerPageModule } from './content-manager.module';
import { ContentManagerPage } from './content-manager.page';

const item = (heading: string, known: object) => ({ [`${CONTENT.path}/${heading}`]: { ...CONTENT.blank(), heading, ...known } });

test.each([
  ['start', ['Squat', 'Sleep']],
  ['letter', ['Sleep']],
])('staff see what stands in a topic or in an issue: %s', async (chosen, headings) => {
  const stored = {
    [`${CONTENT_CONTAINER.path}/${chosen}`]: CONTENT_CONTAINER.blank(),
    ...item('Squat', { index: 1, topicId: 'start' }),
    ...item('Sleep', { index: 2, topicId: 'start', publicationId: 'letter' }),
    ...item('Shoes', { index: 3 }),
  };
  const { page } = await showPage(ContentManagerPageModule, ContentManagerPage, {}, stored, { answers: { Containers: chosen } });
  expect(page.list.shown).toHaveLength(3);
  await page.list.chooseContainer();
  expect(page.list.shown.map(({ heading }) => heading)).toEqual(headings);
});

test('staff go on from an item to its readers', async () => {
  const { element, went } = await showPage(ContentManagerPageModule, ContentManagerPage, {}, item('Squat', { index: 1 }));
  element.querySelector<HTMLElement>('[icon=people]')!.click();
  await settled();
  expect(went).toEqual(['/contentEngagement/Squat']);
});
