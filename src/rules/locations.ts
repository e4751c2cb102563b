import type { LocationAddress, LocationRecord } from '../records/location';
import type { ShippingAddress } from '../records/order';
import { deviceZone } from './time';
import { textIn } from './untrusted';

export interface Position {
  lat: number;
  lng: number;
}

/** Whether a point was ever chosen: a new one is 0, 0. */
export const isChosen = ({ lat, lng }: Position): boolean => !!lat || !!lng;

/** Kilometres over the ground between two points. */
export function kilometres(from: Position, to: Position): number {
  const radians = Math.PI / 180;
  const bow = (degrees: number) => (1 - Math.cos(degrees * radians)) / 2;
  const a = bow(to.lat - from.lat) + Math.cos(from.lat * radians) * Math.cos(to.lat * radians) * bow(to.lng - from.lng);
  return 12742 * Math.asin(Math.sqrt(Math.min(1, a)));
}

/** The locations with their distance in whole kilometres, nearest first; without a position as they came. */
export function byDistance(locations: LocationRecord[], position: Position | null): LocationRecord[] {
  if (!position) return locations.map((location) => ({ ...location, distance: null }));
  return locations
    .map((location) => ({ ...location, distance: Math.ceil(kilometres(position, location)) }))
    .sort((a, b) => a.distance - b.distance);
}

/** Closer than a threshold; a distance that is not known never is. */
const within = (location: LocationRecord, kms: number): boolean => location.distance !== null && location.distance < kms;

/** The location that becomes the user's by itself: the nearest, if its own rule wants it. Takes locations in order of distance. */
export function automaticLocation(locations: LocationRecord[]): LocationRecord | null {
  const nearest = locations[0];
  if (locations.length < 2 || nearest.distance === null) return null;
  const only = () => locations.filter((location) => within(location, nearest.autoSetIfOnlyWithinXKms)).length === 1;
  const wanted = nearest.autoSet === 'ifGeolocateAndClosest' || (nearest.autoSet === 'ifGeolocateAndOnlyLocationWithinXKms' && only());
  return wanted ? nearest : null;
}

/** Whether a signed-in customer may choose a location by hand. */
export function mayChoose(location: LocationRecord, positionKnown: boolean): boolean {
  switch (location.manualSelect) {
    case 'always':
      return true;
    case 'geolocateUnavailable':
      return !positionKnown;
    case 'geolocateAndWithinXKms':
      return positionKnown && within(location, location.allowManualSelectOnlyWithinXKms);
    default:
      return false;
  }
}

/**
 * The location that serves somebody: his own while it exists, else the first one, so that whatever he sends reaches staff. His own also while the
 * locations are not known yet.
 */
export const servingLocation = (locations: LocationRecord[], own: string | null | undefined): string | null =>
  locations.some(({ id }) => id === own) ? (own as string) : (locations[0]?.id ?? own ?? null);

/** The zone of a location; the device's for one that is not known. */
export const zoneOf = (locations: LocationRecord[], id: string | null | undefined): string =>
  locations.find((location) => location.id === id)?.openingHoursTz || deviceZone();

/** A postcode as it is stored: text where a number would lose a leading zero or letters. */
export function postcode(typed: string | number | null): string | number {
  const text = String(typed ?? '').trim();
  return /^(0|[1-9]\d*)$/.test(text) ? Number(text) : text;
}

/** One line, without a postcode of 0, which a new location has. Customers store addresses as well, so a part may be anything. */
export const addressLine = ({ streetAddress, city, state, postcode, country }: LocationAddress | ShippingAddress): string =>
  [streetAddress, city, state, postcode, textIn(country)?.toUpperCase()]
    .filter((part) => textIn(part) || (typeof part === 'number' && part))
    .join(' ');
