import { Component, effect, ElementRef, inject, input, Pipe, type PipeTransform, viewChild } from '@angular/core';

const FIRST = 40;
/** Few enough for one frame. */
const STEP = 8;

export const LONG_LIST = `
  <ng-content />
  @if (total > drawn) {
    <div class="listend"><i #end></i></div>
  }
`;

/** Rows of a long list, of which only those near the screen are drawn: `@for (row of rows | inSteps; track row.id)` inside it. */
@Component({ selector: 'app-long-list', standalone: false, template: LONG_LIST })
export class LongListComponent {
  /** Told by the loop inside. */
  total = 0;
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

/** As many rows as the list around the loop draws by now. */
@Pipe({ name: 'inSteps', standalone: false, pure: false })
export class InStepsPipe implements PipeTransform {
  private readonly list = inject(LongListComponent);

  transform<Rows extends readonly unknown[]>(rows: Rows | null | undefined): readonly Rows[number][] {
    this.list.total = rows?.length ?? 0;
    return rows?.slice(0, this.list.drawn) ?? [];
  }
}
