import type { ContentEngagement } from '../records/content';
import type { ContentContainer } from '../records/content-container';
import { byIndex } from './by-index';
import { timeIn } from './untrusted';

/** Whether the customer has finished it: only a button says so, however long it was read. */
export const isCompleted = (engagement: readonly ContentEngagement[], id: string | null): boolean =>
  engagement.some((each) => each.id === id && each.complete);

/** The address of an item: within its topic if it has one. */
export const contentRoute = ({ id, topicId }: { id: string | null; topicId: string | null }): string =>
  topicId ? `content/${topicId}/${id}` : `contentdetail/${id}`;

/** The address of a topic's items, or of the topics of an issue. */
export const containerRoute = ({ id, type }: Pick<ContentContainer, 'id' | 'type'>): string =>
  type === 'publication' ? `/content/publication/${id}` : `/content/${id}`;

export const topicsOf = (containers: readonly ContentContainer[]): ContentContainer[] =>
  byIndex(containers.filter(({ type }) => type === 'topic'));

/** The newest issue first; one without a date stands last, also when the app that it was imported from has stored something else there. */
export function publicationsOf(containers: readonly ContentContainer[]): ContentContainer[] {
  const released = ({ publicationDate }: ContentContainer) => timeIn(publicationDate)?.getTime() ?? -Infinity;
  return containers.filter(({ type }) => type === 'publication').sort((one, other) => released(other) - released(one) || 0);
}
