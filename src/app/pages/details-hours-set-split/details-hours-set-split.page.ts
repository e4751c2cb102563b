import { Component, input, linkedSignal } from '@angular/core';

import type { OpeningHoursSplit } from '../../../records/opening-hours';
import { withoutZeros } from '../../../rules/time';
import { modalResult } from '../../services/overlays/modal-result';

/** The break of one weekday. */
@Component({ standalone: false, templateUrl: './details-hours-set-split.page.html' })
export class DetailsHoursSetSplitPage {
  readonly existingSplit = input<OpeningHoursSplit | null>(null);
  readonly timezone = input<string>();
  readonly result = modalResult<OpeningHoursSplit, 'save' | 'delete'>();
  readonly draft = linkedSignal(() => ({ start: null, end: null, ...this.existingSplit() }) as OpeningHoursSplit);

  save(): void {
    const { start, end } = this.draft();
    this.result.close('save', { start: withoutZeros(start), end: withoutZeros(end) });
  }
}
