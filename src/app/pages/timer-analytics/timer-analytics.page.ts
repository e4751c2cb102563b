import { Component, computed, input } from '@angular/core';

import type { SequenceCompletion } from '../../../records/sequence-completion';
import { sumCompletions } from '../../../rules/completions';
import { modalResult } from '../../services/overlays/modal-result';

/** What the selected runs come to, altogether and by their notes. */
@Component({ standalone: false, templateUrl: './timer-analytics.page.html' })
export class TimerAnalyticsPage {
  readonly selected = input<SequenceCompletion[]>([]);
  readonly result = modalResult();
  readonly sums = computed(() => sumCompletions(this.selected()));

  readonly shares = computed(() => {
    const { notes, noNote } = this.sums();
    return [...notes.map((share) => ({ ...share, title: share.note.title ?? '' })), { ...noNote, title: 'Undefined' }];
  });
  readonly titles = computed(() => this.shares().map(({ title }) => title));
  readonly series = computed(() => [
    { label: 'Number', values: this.shares().map(({ numberShare }) => numberShare) },
    { label: 'Length', values: this.shares().map(({ lengthShare }) => lengthShare) },
  ]);
}
