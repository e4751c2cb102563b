import {
  afterNextRender,
  booleanAttribute,
  Component,
  DestroyRef,
  effect,
  ElementRef,
  inject,
  input,
  output,
  signal,
  viewChild,
} from '@angular/core';

import { type MapSurface, openMap, type Point } from './surface';

/** A map with one marker. Pressing it, or dragging the marker, picks a point; without a key or a network a plain world map serves as well. */
@Component({
  selector: 'app-map',
  standalone: false,
  template: '<div #surface class="map" role="application" aria-label="Map"></div>',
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
  /** Only to be looked at. */
  readonly fixed = input(false, { transform: booleanAttribute });
  readonly pick = output<Point>();
  private readonly element = viewChild.required<ElementRef<HTMLElement>>('surface');
  private readonly surface = signal<MapSurface | null>(null);
  private ended = false;

  constructor() {
    // In a folded section nobody sees the map yet.
    const seen = new ResizeObserver(([{ contentRect }]) => {
      if (!contentRect.width) return;
      seen.disconnect();
      void this.open();
    });
    afterNextRender(() => seen.observe(this.element().nativeElement));
    effect(() => this.surface()?.show({ lat: this.lat(), lng: this.lng() }));
    inject(DestroyRef).onDestroy(() => {
      this.ended = true;
      seen.disconnect();
      this.surface()?.close();
    });
  }

  private async open(): Promise<void> {
    const centre = { lat: this.lat(), lng: this.lng() };
    const picked = this.fixed() ? null : (point: Point) => this.pick.emit(point);
    const surface = await openMap(this.element().nativeElement, centre, this.zoom(), picked);
    if (this.ended) surface.close();
    else this.surface.set(surface);
  }
}
