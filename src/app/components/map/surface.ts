import { environment } from '../../../environments/environment';

export interface Point {
  lat: number;
  lng: number;
}

export interface MapSurface {
  show(point: Point): void;
  close(): void;
}

type Picked = ((point: Point) => void) | null;

/** How long the provider's script may take before the plain map takes its place. */
const PATIENCE = 8_000;

/** The maps provider's own map when there is a key and it can be reached, else a plain one that needs neither. */
export async function openMap(element: HTMLElement, centre: Point, zoom: number, picked: Picked): Promise<MapSurface> {
  const key = environment.googleMapsApiKey;
  if (key) {
    try {
      return providerMap(await providerScript(key), element, centre, zoom, picked);
    } catch (error) {
      console.info('The plain map is shown.', error);
    }
  }
  return plainMap(element, centre, zoom, picked);
}

interface LatLng {
  lat(): number;
  lng(): number;
}
interface ProviderMarker {
  setPosition(point: Point): void;
  addListener(event: string, handler: (event: { latLng: LatLng }) => void): void;
}
interface ProviderMap {
  panTo(point: Point): void;
  addListener(event: string, handler: (event: { latLng: LatLng }) => void): void;
}
interface Provider {
  Map: new (element: HTMLElement, options: object) => ProviderMap;
  Marker: new (options: object) => ProviderMarker;
}

let script: Promise<Provider> | undefined;

function providerScript(key: string): Promise<Provider> {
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

function providerMap({ Map, Marker }: Provider, element: HTMLElement, centre: Point, zoom: number, picked: Picked): MapSurface {
  const map = new Map(element, {
    center: centre,
    zoom,
    streetViewControl: false,
    mapTypeControl: false,
    ...(picked ? {} : { disableDefaultUI: true, gestureHandling: 'none' }),
  });
  const marker = new Marker({ position: centre, map, draggable: picked !== null });
  const take = ({ latLng }: { latLng: LatLng }) => picked?.({ lat: latLng.lat(), lng: latLng.lng() });
  map.addListener('click', take);
  marker.addListener('dragend', take);
  return {
    show: (point) => {
      marker.setPosition(point);
      map.panTo(point);
    },
    close: () => element.replaceChildren(),
  };
}

async function plainMap(element: HTMLElement, centre: Point, zoom: number, picked: Picked): Promise<MapSurface> {
  const leaflet = await import('leaflet');
  const L = 'default' in leaflet ? (leaflet.default as typeof leaflet) : leaflet;
  const still = picked ? {} : { zoomControl: false, dragging: false, scrollWheelZoom: false, doubleClickZoom: false, touchZoom: false };
  const map = L.map(element, { attributionControl: false, keyboard: !!picked, ...still }).setView(centre, zoom);
  new (L.GridLayer.extend({ createTile: (at: { x: number; y: number; z: number }) => tile(L, at) }))().addTo(map);
  const icon = L.divIcon({
    className: '',
    html: '<ion-icon name="pin" style="font-size: 34px; color: #c62828"></ion-icon>',
    iconSize: [34, 34],
    iconAnchor: [17, 32],
  });
  const marker = L.marker(centre, { icon, draggable: picked !== null }).addTo(map);
  map.on('click', ({ latlng }) => picked?.({ lat: latlng.lat, lng: latlng.wrap().lng }));
  marker.on('dragend', () => picked?.({ lat: marker.getLatLng().lat, lng: marker.getLatLng().wrap().lng }));
  const sized = new ResizeObserver(() => map.invalidateSize());
  sized.observe(element);
  return {
    show: (point) => {
      marker.setLatLng(point);
      map.panTo(point);
    },
    close: () => {
      sized.disconnect();
      map.remove();
    },
  };
}

/** A square of the plain map: its edges and the coordinates of its corner. */
function tile(L: typeof import('leaflet'), at: { x: number; y: number; z: number }): HTMLElement {
  const corner = L.CRS.EPSG3857.pointToLatLng(L.point(at.x * 256, at.y * 256), at.z);
  const element = document.createElement('div');
  element.style.cssText = 'box-sizing: border-box; border: 1px solid #cfd8dc; color: #78909c; font: 11px system-ui; padding: 4px';
  element.textContent = `${corner.lat.toFixed(2)}, ${corner.wrap().lng.toFixed(2)}`;
  return element;
}
