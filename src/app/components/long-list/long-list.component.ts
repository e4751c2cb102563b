import { Component, effect, ElementRef, input, viewChild } from '@angular/core';

const FIRST = 40;
/** Few enough for one frame. */
const STEP = 8;

export const LONG_LIST = `
  <ng-content />
  @if (total() > drawn) {
    <div class="listend"><i #end></i></div>
  }
`;

/**
 * Rows of a long list, of which only those near the screen are drawn: `<app-long-list #list [total]="all.length">` around
 * `@for (row of all.slice(0, list.drawn); ...)`.
 */
@Component({ selector: 'app-long-list', standalone: false, template: LONG_LIST })
export class LongListComponent {
  readonly total = input.required<number>();
  /** High rows need fewer to fill a screen. */
  readonly first = input(FIRST);
  private more = 0;
  /** Reaches from the end of the list over the last rows, so that the next ones are there before anybody scrolls to them. */
  private readonly end = viewChild<ElementRef<HTMLElement>>('end');

  get drawn(): number {
    return this.first() + this.more;
  }

  constructor() {
    effect((ended) => {
      const end = this.end()?.nativeElement;
      if (!end) return;
      const watch = new IntersectionObserver(([{ isIntersecting }]) => {
        if (!isIntersecting) return;
        this.more += STEP;
        watch.unobserve(end);
        watch.observe(end); // tells once more, for screens that hold more than this
      });
      watch.observe(end);
      ended(() => watch.disconnect());
    });
  }
}
