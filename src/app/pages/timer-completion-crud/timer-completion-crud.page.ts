import { Component, inject, input, OnInit } from '@angular/core';

import type { CustomerNote } from '../../../records/customer-note';
import type { Sequence } from '../../../records/sequence';
import { type SequenceCompletion, sequenceCompletionsPath } from '../../../records/sequence-completion';
import { loggedRun, newCompletion, noteFields } from '../../../rules/completions';
import { MINUTE } from '../../../rules/duration';
import { FITTING, typedNumber } from '../../../rules/typed-number';
import { AuthService } from '../../services/auth/auth.service';
import { Database } from '../../services/database/database.service';
import { oneAtATime } from '../../services/one-at-a-time';
import { modalResult } from '../../services/overlays/modal-result';
import { Overlays } from '../../services/overlays/overlays.service';
import { TimerService } from '../../services/timer/timer.service';
import { UiFeedbackService } from '../../services/uiFeedback/uiFeedback.service';

/** Customers log a run by hand, or change one. It answers once a run has been deleted. */
@Component({ standalone: false, templateUrl: './timer-completion-crud.page.html' })
export class TimerCompletionCrudPage implements OnInit {
  private readonly auth = inject(AuthService);
  private readonly database = inject(Database);
  private readonly overlays = inject(Overlays);
  private readonly timer = inject(TimerService);
  private readonly ui = inject(UiFeedbackService);
  private readonly once = oneAtATime();

  readonly mode = input<'add' | 'edit'>('add');
  /** What was run. */
  readonly sequence = input<Sequence | null>(null);
  readonly completion = input<SequenceCompletion | null>(null);
  readonly result = modalResult<null, 'delete'>();

  subjectSequenceCompletion!: SequenceCompletion;
  /** As it is typed, in minutes. */
  duration = '60';
  /** NaN when that is no number. */
  private minutes = 60;

  ngOnInit(): void {
    const [sequence, completion] = [this.sequence(), this.completion()];
    if (completion) {
      this.subjectSequenceCompletion = structuredClone(completion);
      this.minutes = (+completion.end - +completion.start) / MINUTE;
      this.duration = String(Math.round(this.minutes * 100) / 100);
    } else if (sequence) {
      const start = new Date(Date.now() - this.minutes * MINUTE);
      this.subjectSequenceCompletion = loggedRun(newCompletion(structuredClone(sequence), start, start), start, this.minutes);
    }
  }

  get startRef(): Date {
    return this.subjectSequenceCompletion.start;
  }

  set startRef(start: Date) {
    this.setStartEnd(start);
  }

  get allowed(): boolean {
    return FITTING.duration(this.minutes);
  }

  setDuration(): void {
    this.minutes = typedNumber(this.duration);
    this.setStartEnd(this.subjectSequenceCompletion.start);
  }

  /** The intervals are spread anew. Until the duration is a number again the last times stay. */
  private setStartEnd(start: Date): void {
    if (this.allowed) this.subjectSequenceCompletion = loggedRun(this.subjectSequenceCompletion, start, this.minutes);
  }

  async associateNote(event: Event): Promise<void> {
    const load = () => import('../timer-note-associate/timer-note-associate.page').then((file) => file.TimerNoteAssociatePage);
    const { noteCollection: collection } = this.subjectSequenceCompletion.sequence;
    const answer = await this.overlays.openPopover(load, { collection }, event);
    if (answer) this.setNote(answer.data);
  }

  setNote(note: CustomerNote | null): void {
    Object.assign(this.subjectSequenceCompletion, noteFields(note));
  }

  add = (): Promise<void> => this.store((run) => this.timer.keepCompletion(run));
  edit = (): Promise<void> => this.store((run) => this.database.replace(this.path, run));

  async delete(): Promise<void> {
    await this.once(async () => {
      if (!(await this.ui.confirmDelete('record'))) return;
      if (await this.ui.report(this.database.remove(this.path))) await this.result.close('delete', null);
    });
  }

  private get path(): string {
    return `${sequenceCompletionsPath(this.auth.uid ?? '')}/${this.subjectSequenceCompletion.id}`;
  }

  private async store(write: (run: SequenceCompletion) => Promise<void>): Promise<void> {
    await this.once(async () => {
      const run = this.subjectSequenceCompletion;
      if (run.sequence.addCompletionToCalendar) await this.timer.addToCalendar(run);
      if (await this.ui.report(this.ui.busyIfSlow(write(run)))) await this.result.close();
    });
  }
}
