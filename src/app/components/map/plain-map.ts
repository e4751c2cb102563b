import * as leaflet from 'leaflet';

import type { Position } from '../../../rules/locations';
import type { MapSurface, Picked } from './surface';
import world from './world.json';

// Bundlers hand out the library in two shapes.
const L = 'default' in leaflet ? (leaflet.default as typeof leaflet) : leaflet;

const COLOURS = { sea: '#d9e6ec', land: '#f5f2ea', coast: '#a9bac2', text: '#55626a' };
const STILL = { zoomControl: false, dragging: false, scrollWheelZoom: false, doubleClickZoom: false, touchZoom: false, keyboard: false };

/** Coasts (Natural Earth, public domain) and the cities that time zones are named after: enough to find a place without a network. */
export function plainMap(element: HTMLElement, centre: Position, zoom: number, picked: Picked): MapSurface {
  element.style.background = COLOURS.sea;
  const map = L.map(element, { attributionControl: false, worldCopyJump: true, ...(picked ? {} : STILL) }).setView(centre, zoom);
  L.polygon(world.land as [number, number][][][], {
    interactive: false,
    renderer: L.canvas({ padding: 0.5 }),
    color: COLOURS.coast,
    weight: 1,
    fillColor: COLOURS.land,
    fillOpacity: 1,
  }).addTo(map);
  // Pressed, the map takes the focus. Moved into sight for that, it would lie where its buttons were: the next press would set the pin.
  element.focus = () => HTMLElement.prototype.focus.call(element, { preventScroll: true });
  const labels = L.gridLayer({ pane: 'shadowPane' }); // over the land
  Object.assign(labels, { createTile: names }).addTo(map);
  const icon = L.divIcon({
    className: '',
    html: '<ion-icon aria-hidden="true" name="location" style="font-size: 34px; color: var(--warning)"></ion-icon>',
    iconSize: [34, 34],
    iconAnchor: [17, 32],
  });
  const marker = L.marker(centre, { icon, draggable: picked !== null, keyboard: false });
  const take = ({ lat, lng }: Position) => picked?.({ lat, lng: L.latLng(lat, lng).wrap().lng });
  map.on('click', ({ latlng }) => take(latlng));
  marker.on('dragend', () => take(marker.getLatLng()));
  const sized = new ResizeObserver(() => map.invalidateSize());
  sized.observe(element);
  return {
    show: (point) => {
      marker.setLatLng(point).addTo(map);
      map.setView(point, map.getZoom(), { animate: false }); // to the point itself, which zooming in would else lose
    },
    close: () => {
      sized.disconnect();
      map.remove();
    },
  };
}

/** The cities of one square, without those that would cover another's name; close up, where there is none, its coordinates. */
function names({ x, y, z }: { x: number; y: number; z: number }): HTMLElement {
  const square = document.createElement('div');
  square.style.cssText = `color: ${COLOURS.text}; font: 11px system-ui; white-space: nowrap`;
  const drawn: L.Point[] = [];
  const write = (text: string, at: L.Point) => {
    const label = document.createElement('span');
    label.textContent = text;
    label.style.cssText = `position: absolute; left: ${at.x}px; top: ${at.y}px; transform: translate(-3px, -50%)`;
    square.append(label);
  };
  const width = 2 ** z;
  const corner = L.point(((x % width) + width) % width, y).multiplyBy(256);
  for (const [city, [lat, lng]] of Object.entries(world.cities)) {
    const at = L.CRS.EPSG3857.latLngToPoint(L.latLng(lat, lng), z).subtract(corner);
    const free = drawn.every((other) => Math.abs(other.y - at.y) > 14 || Math.abs(other.x - at.x) > 90);
    if (at.x < 0 || at.y < 0 || at.x >= 256 || at.y >= 256 || !free) continue;
    drawn.push(at);
    write(`• ${city}`, at);
  }
  if (!drawn.length && z > 7) {
    const { lat, lng } = L.CRS.EPSG3857.pointToLatLng(corner, z);
    square.style.border = `1px solid ${COLOURS.coast}33`;
    write(`${lat.toFixed(2)}, ${lng.toFixed(2)}`, L.point(8, 12));
  }
  return square;
}
