import type { ContentEngagement } from '../records/content';
import { CONTENT_CONTAINER, type ContentContainer } from '../records/content-container';
import { isCompleted, publicationsOf, topicsOf } from './content';

it('is completed by a button, not by reading', () => {
  const read = (id: string, complete: boolean): ContentEngagement => ({ id, title: '', time: 900, complete, ctaClicked: null, date: null });
  const engagement = [read('a', true), read('b', false)];
  expect(['a', 'b', 'c'].map((id) => isCompleted(engagement, id))).toEqual([true, false, false]);
});

it('puts topics in the order of the staff, publications by date', () => {
  const container = (id: string, type: string, index: number, day?: number) =>
    ({ ...CONTENT_CONTAINER.blank(), id, type, index, publicationDate: day ? new Date(2026, 1, day) : null }) as ContentContainer;
  const all = [
    container('a', 'topic', 4),
    container('b', 'publication', 0, 1),
    container('c', 'topic', 1),
    container('d', 'publication', 1),
    container('e', 'publication', 9, 5),
    container('f', 'other', 0),
    { ...container('g', 'publication', 0), publicationDate: '2026-02-09' as unknown as Date },
  ];
  expect([topicsOf(all), publicationsOf(all)].map((found) => found.map(({ id }) => id).join(''))).toEqual(['ca', 'ebdg']);
});
