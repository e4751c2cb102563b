import { brief } from './glance';
import { capitalized, tidy } from './text';

/** People store these themselves, so each may be anything. */
interface Named {
  firstName?: unknown;
  lastName?: unknown;
}

/** A first or last name as it is stored. Staff find people by exactly this. */
export const storedName = (typed: string): string => tidy(typed).toLowerCase();

/** A person's name as it is stored, mostly in small letters. What is no text is passed over, and nobody's name fills a screen. */
export const personName = ({ firstName, lastName }: Named): string =>
  [firstName, lastName]
    .filter((name) => typeof name === 'string')
    .filter(Boolean)
    .map((name) => brief(name))
    .join(' ');

/** The same as in a sentence for other people. */
export const properName = (person: Named): string => personName(person).split(' ').map(capitalized).join(' ') || 'Somebody';

/** Whoever buys at the counter without an account has a row at the desk too. */
export const customerName = (customer: Named): string => personName(customer) || 'guest';

/** The number at which texts reach somebody. Profiles keep it as people dial it at home. */
export const dialled = (phone: string): string => (phone.startsWith('+') ? phone : `+61${phone.replace(/^0/, '')}`);
