import { brief } from './glance';

/** People store these themselves, so each may be anything. */
interface Named {
  firstName?: unknown;
  lastName?: unknown;
}

/** A person's name as it is stored, mostly in small letters. What is no text is passed over, and nobody's name fills a screen. */
export const personName = ({ firstName, lastName }: Named): string =>
  [firstName, lastName]
    .filter((name) => typeof name === 'string')
    .filter(Boolean)
    .map((name) => brief(name))
    .join(' ');
