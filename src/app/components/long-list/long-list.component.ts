import { Component, input } from '@angular/core';

const STEP = 40;

/**
 * Rows of a long list, of which only those near the screen are drawn: `<app-long-list #list [total]="all.length">` around
 * `@for (row of all.slice(0, list.drawn); ...)`.
 */
@Component({
  selector: 'app-long-list',
  standalone: false,
  template: `
    <ng-content />
    @if (total() > drawn) {
      <ion-infinite-scroll (ionInfinite)="drawn = drawn + step; $event.target.complete()"
        ><ion-infinite-scroll-content
      /></ion-infinite-scroll>
    }
  `,
})
export class LongListComponent {
  readonly total = input.required<number>();
  readonly step = STEP;
  drawn = STEP;
}
