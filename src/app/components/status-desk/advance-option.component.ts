import { Component, input } from '@angular/core';

import type { DeskRecord, StatusDesk } from './status-desk';

/** Moves a record of a desk to its next status, or after the last one into the archive. */
@Component({
  selector: 'app-advance-option',
  standalone: false,
  styles: ':host { display: contents; }',
  template: `
    @let last = desk().next(record()) === 'archive';
    <app-swipe-option
      [label]="last ? 'Archive' : 'Advance'"
      [icon]="last ? 'archive' : 'arrow-forward'"
      (press)="desk().advance(record())"
    />
  `,
})
export class AdvanceOptionComponent<T extends DeskRecord> {
  readonly desk = input.required<StatusDesk<T>>();
  readonly record = input.required<T>();
}
