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
  viewChild,
} from '@angular/core';

import { MapSurface, openMap } from './surface';

/** A map with one marker. Pressing it, or dragging the marker, picks a point; without a key or a network a plain grid serves as well. */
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
  readonly pick = output<{ lat: number; lng: number }>();
  private readonly element = viewChild.required<ElementRef<HTMLElement>>('surface');
  private surface: MapSurface | undefined;

  constructor() {
    let ended = false;
    afterNextRender(async () => {
      const surface = await openMap(
        this.element().nativeElement,
        { lat: this.lat(), lng: this.lng() },
        this.zoom(),
        this.fixed() ? null : (point) => this.pick.emit(point),
      );
      if (ended) surface.close();
      else this.surface = surface;
    });
    effect(() => {
      const point = { lat: this.lat(), lng: this.lng() };
      this.surface?.show(point);
    });
    inject(DestroyRef).onDestroy(() => {
      ended = true;
      this.surface?.close();
    });
  }
}
