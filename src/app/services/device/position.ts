import type { Position } from '../../../rules/locations';

/** Where the device is. Fails when it does not tell. */
export async function devicePosition(options: { timeout?: number } = {}): Promise<Position> {
  const { Geolocation } = await import('@capacitor/geolocation');
  const { coords } = await Geolocation.getCurrentPosition(options);
  return { lat: coords.latitude, lng: coords.longitude };
}
