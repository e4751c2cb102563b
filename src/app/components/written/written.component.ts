import { Component, input, signal } from '@angular/core';

import { brief } from '../../../rules/glance';
import { textIn } from '../../../rules/untrusted';

const FIRST = 2000;

/** What somebody has written who may have written without end: the beginning, and the rest on request. */
@Component({
  selector: 'app-written',
  standalone: false,
  // Kerning a word without end takes seconds.
  styles: `
    .whole {
      font-kerning: none;
    }
    button {
      display: block;
      min-height: 44px;
      padding: 0;
      border: 0;
      background: none;
      color: inherit;
      font: inherit;
      text-decoration: underline;
      cursor: pointer;
    }
  `,
  template: `
    <span [class.whole]="whole()">{{ whole() ? text() : brief(text(), FIRST) }}</span>
    @if (!whole() && text().length > FIRST) {
      <button type="button" (click)="showAll($event)">Show More</button>
    }
  `,
})
export class WrittenComponent {
  readonly text = input.required({ transform: (text: unknown) => textIn(text) ?? '' });
  readonly whole = signal(false);
  readonly brief = brief;
  readonly FIRST = FIRST;

  showAll(event: Event): void {
    event.stopPropagation(); // the row around it leads elsewhere
    this.whole.set(true);
  }
}
