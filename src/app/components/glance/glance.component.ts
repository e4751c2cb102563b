import { Component, computed, input } from '@angular/core';

import { glance } from '../../../rules/glance';

/** What a customer put into a record, in a row among others: the first lines, and how many entries follow. */
@Component({
  selector: 'app-glance',
  standalone: false,
  styles: ':host { display: contents; }',
  template: `
    @let it = view();
    @for (line of it.lines; track $index) {
      <p>{{ line }}</p>
    }
    @if (it.more) {
      <p>and {{ it.more }} more</p>
    }
  `,
})
export class GlanceComponent<T> {
  readonly entries = input.required<readonly T[]>();
  readonly linesOf = input.required<(entry: T) => string[]>();
  readonly view = computed(() => glance(this.entries(), this.linesOf()));
}
