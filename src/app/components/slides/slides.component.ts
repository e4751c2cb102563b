import {
  AfterViewInit,
  booleanAttribute,
  Component,
  DestroyRef,
  Directive,
  effect,
  ElementRef,
  inject,
  input,
  model,
  NgZone,
  OnDestroy,
} from '@angular/core';
import type { SwiperContainer } from 'swiper/element';

/**
 * Once its elements are registered, all slides of a page are empty until they are initialized: they wait for one promise, so that no frame
 * falls between.
 */
let library: ReturnType<typeof fetchLibrary> | undefined;
const fetchLibrary = async () => {
  try {
    const [{ register }, modules] = await Promise.all([import('swiper/element'), import('swiper/modules')]);
    register();
    return modules;
  } catch (error) {
    library = undefined; // the next slides try again
    throw error;
  }
};

/** From here on only the dots around the present one are drawn. */
const MANY = 12;

/** Makes the library's elements known to templates. */
@Directive({ selector: 'swiper-container, swiper-slide', standalone: false })
export class SlideElementDirective {}

/** Slides to swipe through, each a `<swiper-slide>`; the area is as high as the one on show. */
@Component({
  selector: 'app-slides',
  standalone: false,
  host: {
    role: 'group',
    'aria-label': 'Slides',
    '[attr.tabindex]': 'fixed() || last < 1 ? null : 0',
    '(keydown.arrowright)': 'step($event, 1)',
    '(keydown.arrowleft)': 'step($event, -1)',
    '(touchstart)': 'keep($event)',
  },
  template: '<swiper-container init="false"><ng-content /></swiper-container>',
  styles: `
    :host,
    swiper-container {
      display: block;
      --swiper-pagination-color: currentColor; // readable wherever the text is
      --swiper-pagination-bullet-inactive-color: currentColor;
    }
    // 24 px for the finger around a dot of 8
    swiper-container::part(bullet),
    swiper-container::part(bullet-active) {
      box-sizing: content-box;
      margin: 0 !important;
      border: 8px solid transparent;
      background-clip: padding-box;
    }
    :host(:focus-visible) {
      outline-offset: 2px !important; /* around the picture */
    }
  `,
})
export class SlidesComponent implements AfterViewInit, OnDestroy {
  private readonly host = inject<ElementRef<HTMLElement>>(ElementRef).nativeElement;
  private readonly zone = inject(NgZone);
  private readonly life = inject(DestroyRef);
  /** Position of the slide on show. */
  readonly active = model(0);
  readonly dots = input(false, { transform: booleanAttribute });
  /** The slide changes through `active` alone, not by a swipe. */
  readonly fixed = input(false, { transform: booleanAttribute });
  /** The edge of the next slide is in sight. */
  readonly peek = input(false, { transform: booleanAttribute });
  private container: SwiperContainer | undefined;
  private shown: Element | undefined;
  private readonly heights = new ResizeObserver(() => this.container?.swiper?.updateAutoHeight());
  /** Slides may come and go while they are on show. */
  private readonly arrivals = new MutationObserver(() => this.follow());

  constructor() {
    effect(() => {
      const position = this.active();
      this.container?.swiper?.slideTo(position);
      this.close();
    });
  }

  async ngAfterViewInit(): Promise<void> {
    const { A11y, Mousewheel, Pagination } = await (library ??= fetchLibrary());
    if (this.life.destroyed) return; // left before the library came
    const container = this.host.querySelector('swiper-container') as SwiperContainer;
    customElements.upgrade(container); // on a page that still loads it waits outside of the document, where the library finds nothing
    Object.assign(container, {
      modules: [Pagination, A11y, Mousewheel],
      a11y: { enabled: !this.fixed() }, // the keyboard brings what it reaches into view
      initialSlide: this.active(),
      speed: 400,
      longSwipesRatio: 0.2, // a thumb does not reach across half of the screen
      slidesPerView: this.peek() ? 'auto' : 1,
      spaceBetween: this.peek() ? 8 : 0,
      autoHeight: true,
      observer: true,
      allowTouchMove: !this.fixed(),
      grabCursor: !this.fixed(), // a mouse drags them, a touchpad pushes them sideways
      mousewheel: !this.fixed() && { forceToAxis: true },
      pagination: this.dots() && { clickable: !this.fixed(), dynamicBullets: this.last > MANY },
      injectStyles: ['.swiper { overflow: clip; }'], // else browsers scroll to what gets the focus on its way in
      injectStylesUrls: this.dots() ? ['assets/swiper-pagination.css'] : [],
      on: { slideChange: ({ activeIndex }: { activeIndex: number }) => this.show(activeIndex) },
    });
    this.zone.runOutsideAngular(() => container.initialize());
    this.container = container;
    // The dots find their places by their size.
    container.shadowRoot?.querySelector('link')?.addEventListener('load', () => container.swiper.pagination.update());
    this.follow();
    this.arrivals.observe(container, { childList: true });
  }

  private show(position: number): void {
    this.shown = this.container?.children[position];
    this.leave();
    this.zone.run(() => this.active.set(position));
  }

  /** In Safari a press on a button leaves the focus where it was. A dialog that closes later would give it back there, and turn the slides back. */
  private leave(): void {
    const at = document.activeElement as HTMLElement | null;
    const slide = at?.closest('swiper-slide');
    if (slide && slide !== this.shown && slide.parentElement === this.container) at?.blur();
  }

  /** Another slide before the one on show moves it by a place. */
  private follow(): void {
    const slides = [...(this.container?.children ?? [])];
    for (const slide of slides) this.heights.observe(slide);
    const position = this.shown ? slides.indexOf(this.shown) : -1;
    if (position >= 0 && position !== this.active()) {
      this.container?.swiper.update();
      this.container?.swiper.slideTo(position, 0);
    }
    this.shown = slides[this.active()];
    this.close();
  }

  /** Nobody gets to what stands on another slide, by the keyboard either. */
  private close(): void {
    if (this.fixed())
      [...(this.container?.children ?? [])].forEach((slide, place) => slide.toggleAttribute('inert', place !== this.active()));
  }

  get last(): number {
    return this.host.querySelectorAll('swiper-slide').length - 1;
  }

  /** From the edge of the screen a finger draws a side menu in. Where it turns a slide, it must not do both. */
  keep(event: TouchEvent): void {
    const turns = event.touches[0].clientX < innerWidth / 2 ? this.active() > 0 : this.active() < this.last;
    if (turns && !this.fixed()) event.stopPropagation();
  }

  /** The arrow keys lead through them, unless they belong to something on a slide. */
  step(event: Event, by: 1 | -1): void {
    if (event.target === this.host) this.active.update((position) => Math.min(Math.max(position + by, 0), this.last));
  }

  ngOnDestroy(): void {
    this.heights.disconnect();
    this.arrivals.disconnect();
    this.container?.swiper?.destroy();
  }
}
