import { engagementPath } from '../../../records/content';
import { type Lesson, LESSONS } from '../../../records/maker-app';
import { settled, showPage } from '../../testing';
import { PellionLessonsPageModule } from './pellion-lessons.module';
import { PellionLessonsPage } from './pellion-lessons.page';

const lessons: Partial<Lesson>[] = [
  { title: 'Sell a product', folder: 'shop', tags: ['products', 'store'] },
  { title: 'First steps', folder: 'fundamentals', tags: ['products'] },
  { title: 'Say hello' },
];

test('opens with the topic of a help button, and finds lessons by their words, folder and topic', async () => {
  const { page, maker, database, query, text, element, fixture } = await showPage(PellionLessonsPageModule, PellionLessonsPage, {
    tags: 'products',
  });
  for (const [index, lesson] of lessons.entries()) await maker.replace(`${LESSONS}/${index}`, { ...lesson, index });
  page.zuvo.loadingLessons = true; // as if they had been there from the start
  await page.zuvo.getLessons();
  const found = () => page.returnLessons().map(({ id }) => id);
  expect(found()).toEqual(['0', '1']);
  await query({ folder: 'fundamentals' });
  expect(found()).toEqual(['1']);
  await query({});
  page.focusTag = null;
  expect(found()).toEqual(['0', '1', '2']);
  page.focusSearch = 'PRODUCTS,st';
  expect(found()).toEqual(['0']);
  page.focusSearch = 'nothing';
  expect(text()).toMatch(/None$/);

  page.focusSearch = '';
  await database.replace(`${engagementPath('anna')}/0`, { complete: true });
  await settled();
  fixture.detectChanges();
  expect(element.querySelectorAll('[aria-label="Complete"]').length).toBe(1);
});
