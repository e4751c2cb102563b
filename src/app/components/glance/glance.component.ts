import { Component, computed, input, Pipe, PipeTransform } from '@angular/core';

import { brief, glance } from '../../../rules/glance';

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

@Pipe({ name: 'brief', standalone: false })
export class BriefPipe implements PipeTransform {
  transform = (text: string): string => brief(text);
}
