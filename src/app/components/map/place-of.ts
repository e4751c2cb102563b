import { environment } from '../../../environments/environment';
import { kilometres, type Position } from '../../../rules/locations';
import { addressOf, type FoundAddress } from '../../../rules/set-up';
import { zoneNames } from '../../../rules/time';
import { providerScript } from './surface';

const ZONES = 'https://maps.googleapis.com/maps/api/timezone/json';
/** Zones are asked for by a moment; any will do for their name. */
const SOME_TIME = '1331161200';

/** The time zone of a point: from the maps provider, or without a key for it that of the nearest city. */
export async function zoneAt(point: Position): Promise<string> {
  const key = environment.googleMapsApiKey;
  if (!key) return nearestZone(point);
  const location = [point.lat, point.lng].map((degrees) => degrees.toFixed(8)).join();
  const query = new URLSearchParams({ location, timestamp: SOME_TIME, key });
  const answer = await fetch(`${ZONES}?${query.toString()}`, { credentials: 'omit' });
  const { timeZoneId } = (await answer.json()) as { timeZoneId?: string };
  if (!timeZoneId) throw new Error('The maps provider knows no time zone there.');
  return timeZoneId;
}

/** Null without the maps provider: nobody else knows streets. */
export async function addressAt(location: Position): Promise<FoundAddress | null> {
  const key = environment.googleMapsApiKey;
  if (!key) return null;
  const { Geocoder } = await providerScript(key);
  return new Promise((found, failed) =>
    new Geocoder().geocode({ location }, (places, status) => {
      if (status === 'OK') found(addressOf((places ?? []).flatMap((place) => place.address_components)));
      else failed(new Error('geocoding failed'));
    }),
  );
}

/** The cities of the plain map are those that zones are named after. */
async function nearestZone(point: Position): Promise<string> {
  const { cities } = (await import('./world.json')).default;
  const distance = ([, [lat, lng]]: [string, number[]]) => kilometres(point, { lat, lng });
  const [city] = Object.entries(cities).reduce((nearest, other) => (distance(other) < distance(nearest) ? other : nearest));
  const name = `/${city.replaceAll(' ', '_')}`;
  return zoneNames().find((zone) => zone.endsWith(name)) ?? city; // a few cities are zones themselves
}
