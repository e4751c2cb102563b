import type { LocationAddress } from '../records/location';
import type { OpeningHoursDay } from '../records/opening-hours';

/** The share of the wizard's steps that a location has behind it, from 0 to 1. Its record may lack some of them. */
export function setUpProgress(record: object | null): number {
  const steps = Object.entries(record ?? {}).filter(([field]) => field.includes('wizard'));
  return steps.length ? steps.filter(([, done]) => done).length / steps.length : 0;
}

/** The same hours on every chosen day; on the others the place never opens. */
export const weekWith = (week: readonly OpeningHoursDay[], chosen: readonly boolean[], open: string, close: string): OpeningHoursDay[] =>
  week.map((day, place) => (chosen[place] ? { ...day, open, close } : { ...day, open: '12:00', close: '12:00' }));

/** The end of a short address that an app proposes for itself. */
export const linkIdOf = (appName: string): string => appName.toLowerCase().replace(/[^a-z0-9-]/g, '');

/** Such an address is read out and typed, so it holds no other signs. */
export const isLinkId = (text: string | null): boolean => /^[a-z0-9-]+$/i.test(text ?? '');

/** One line of an address, as maps services tell it. */
export interface AddressPart {
  long_name: string;
  types: string[];
}

export type FoundAddress = { [field in keyof LocationAddress]: string | null };

/** Several answers may describe one point, the best first: each part is taken from the first that knows it. */
export function addressOf(parts: readonly AddressPart[]): FoundAddress {
  const kinds = ['street_number', 'route', 'locality', 'administrative_area_level_1', 'postal_code', 'country'];
  const found = new Map<string, string>();
  for (const { types, long_name } of parts) {
    const kind = kinds.find((each) => types.includes(each));
    if (kind && !found.has(kind)) found.set(kind, long_name);
  }
  const [number, street, city, state, postcode, country] = kinds.map((kind) => found.get(kind) ?? null);
  return { streetAddress: [number, street].filter(Boolean).join(' ') || null, city, state, postcode, country };
}

export const currencyOf = (country: string | null): string => (country === 'New Zealand' ? 'nzd' : 'aud');
