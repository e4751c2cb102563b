import type { ContentEngagement } from '../records/content';
import type { ContentContainer } from '../records/content-container';
import { byIndex } from './by-index';

/** Whether the customer has finished it: only a button says so, however long it was read. */
export const isCompleted = (engagement: readonly ContentEngagement[], id: string | null): boolean =>
  engagement.some((each) => each.id === id && each.complete);

/** The address of an item: within its topic if it has one. */
export const contentRoute = ({ id, topicId }: { id: string | null; topicId: string | null }): string =>
  topicId ? `content/${topicId}/${id}` : `contentdetail/${id}`;

export const topicsOf = (containers: readonly ContentContainer[]): ContentContainer[] =>
  byIndex(containers.filter(({ type }) => type === 'topic'));

/** The newest issue first; one without a date stands last. */
export const publicationsOf = (containers: readonly ContentContainer[]): ContentContainer[] =>
  containers
    .filter(({ type }) => type === 'publication')
    .sort((one, other) => (other.publicationDate?.getTime() ?? -Infinity) - (one.publicationDate?.getTime() ?? -Infinity) || 0);

/** Where a button leads. "http" anywhere makes it a link to the web; an address of the app that holds it opens there as well. */
export function ctaTarget(route: string | null, origin: string): { web: string } | { app: string } | null {
  if (!route) return null;
  if (!route.includes('http')) return { app: route };
  const url = URL.canParse(route, origin) ? new URL(route, origin) : null;
  return url && /^https?:$/.test(url.protocol) ? { web: url.href } : null;
}
