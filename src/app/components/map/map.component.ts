import {
  afterNextRender,
  booleanAttribute,
  Component,
  computed,
  DestroyRef,
  effect,
  ElementRef,
  inject,
  input,
  output,
  signal,
  viewChild,
} from '@angular/core';

import { isChosen, type Position } from '../../../rules/locations';
import { type MapSurface, openMap } from './surface';

const WORLD = { lat: 0, lng: 0 };
/** Shows a city and its surroundings. */
const NEAR = 7;

/**
 * A map with one marker, once there is a point. Pressing the map, or dragging the marker, picks a point;
 * without a key or a network a plain world map serves as well.
 */
@Component({
  selector: 'app-map',
  standalone: false,
  template: `<div #surface class="map" aria-label="Map" [attr.role]="fixed() ? 'img' : 'application'"></div>`,
  styles: `
    :host {
      display: block;
      height: 300px;
    }
    .map {
      height: 100%;
      border-radius: inherit;
      overflow: hidden;
      background: #e8edf0;
      z-index: 0;
      position: relative;
    }
  `,
})
export class MapComponent {
  readonly lat = input.required<number>();
  readonly lng = input.required<number>();
  readonly zoom = input(5);
  /** Where to begin while there is no point. */
  readonly near = input<Position | null>(null);
  /** Only to be looked at. */
  readonly fixed = input(false, { transform: booleanAttribute });
  /** The marker stands also where both numbers are 0, which elsewhere means that no point was chosen. */
  readonly marked = input(false, { transform: booleanAttribute });
  readonly pick = output<Position>();
  private readonly element = viewChild.required<ElementRef<HTMLElement>>('surface');
  private readonly surface = signal<MapSurface | null>(null);
  private readonly point = computed(() => {
    const point = { lat: this.lat(), lng: this.lng() };
    return this.marked() || isChosen(point) ? point : null;
  });
  private ended = false;

  constructor() {
    // In a folded section nobody sees the map yet.
    const seen = new ResizeObserver(([{ contentRect }]) => {
      if (!contentRect.width) return;
      seen.disconnect();
      void this.open();
    });
    afterNextRender(() => seen.observe(this.element().nativeElement));
    effect(() => {
      const point = this.point();
      if (point) this.surface()?.show(point);
    });
    inject(DestroyRef).onDestroy(() => {
      this.ended = true;
      seen.disconnect();
      this.surface()?.close();
    });
  }

  private async open(): Promise<void> {
    const near = this.near();
    const centre = this.point() ?? near ?? WORLD;
    const zoom = !this.point() && near ? NEAR : this.zoom();
    const picked = this.fixed() ? null : (point: Position) => this.pick.emit(point);
    const surface = await openMap(this.element().nativeElement, centre, zoom, picked);
    if (this.ended) surface.close();
    else this.surface.set(surface);
  }
}
