import { environment } from '../../../environments/environment';
import type { Position } from '../../../rules/locations';
import type { AddressPart } from '../../../rules/set-up';

export interface MapSurface {
  /** Puts the marker there; before that the map has none. */
  show(point: Position): void;
  close(): void;
}

export type Picked = ((point: Position) => void) | null;

/** How long the provider's script may take before the plain map takes its place. */
const PATIENCE = 8_000;

/** The plain map has no streets: this near it still shows a city to go by. */
const CITIES = 7;

/** The maps provider's own map when there is a key and it can be reached, else a plain one that needs neither. */
export async function openMap(element: HTMLElement, centre: Position, zoom: number, picked: Picked): Promise<MapSurface> {
  const key = environment.googleMapsApiKey;
  if (key) {
    try {
      return providerMap(await providerScript(key), element, centre, zoom, picked);
    } catch (error) {
      console.info('The plain map is shown.', error);
    }
  }
  return (await import('./plain-map')).plainMap(element, centre, Math.min(zoom, CITIES), picked);
}

interface LatLng {
  lat(): number;
  lng(): number;
}
interface ProviderMarker {
  setMap(map: ProviderMap): void;
  setPosition(point: Position): void;
  addListener(event: string, handler: (event: { latLng: LatLng }) => void): void;
}
interface ProviderMap {
  panTo(point: Position): void;
  addListener(event: string, handler: (event: { latLng: LatLng }) => void): void;
}
interface Provider {
  Geocoder: new () => {
    geocode(of: { location: Position }, answer: (places: { address_components: AddressPart[] }[] | null, status: string) => void): void;
  };
  Map: new (element: HTMLElement, options: object) => ProviderMap;
  Marker: new (options: object) => ProviderMarker;
}

let script: Promise<Provider> | undefined;

export function providerScript(key: string): Promise<Provider> {
  return (script ??= new Promise((resolve, reject) => {
    const element = document.createElement('script');
    element.src = `https://maps.googleapis.com/maps/api/js?key=${encodeURIComponent(key)}`;
    element.onload = () => {
      const provider = (globalThis as { google?: { maps?: Provider } }).google?.maps;
      if (provider) resolve(provider);
      else reject(new Error('The maps script brought no map.'));
    };
    element.onerror = () => reject(new Error('The maps script could not be loaded.'));
    setTimeout(() => reject(new Error('The maps script took too long.')), PATIENCE);
    document.head.append(element);
  }));
}

function providerMap({ Map, Marker }: Provider, element: HTMLElement, centre: Position, zoom: number, picked: Picked): MapSurface {
  const map = new Map(element, {
    center: centre,
    zoom,
    streetViewControl: false,
    mapTypeControl: false,
    ...(picked ? {} : { disableDefaultUI: true, gestureHandling: 'none' }),
  });
  const marker = new Marker({ position: centre, draggable: picked !== null });
  const take = ({ latLng }: { latLng: LatLng }) => picked?.({ lat: latLng.lat(), lng: latLng.lng() });
  map.addListener('click', take);
  marker.addListener('dragend', take);
  return {
    show: (point) => {
      marker.setPosition(point);
      marker.setMap(map);
      map.panTo(point);
    },
    close: () => element.replaceChildren(),
  };
}
