import { Component, DestroyRef, inject } from '@angular/core';
import { ActivatedRoute } from '@angular/router';
import { firstValueFrom } from 'rxjs';

import { completed } from '../../../records/kind';
import { newInterval, SEQUENCE, SEQUENCE_SETTINGS, type Sequence, type SequenceSettings } from '../../../records/sequence';
import { LinksService } from '../../services/auth/links.service';
import { Database } from '../../services/database/database.service';
import { Overlays } from '../../services/overlays/overlays.service';
import { SaveItemsService } from '../../services/saveItems/saveItems.service';
import { TimerService } from '../../services/timer/timer.service';

/** A session that customers run, as a list of its intervals or as slides. The run goes on when they leave. */
@Component({ standalone: false, templateUrl: './timer.page.html', styleUrl: './timer.page.scss' })
export class TimerPage {
  readonly timer = inject(TimerService);
  readonly items = inject(SaveItemsService);
  readonly links = inject(LinksService);
  private readonly database = inject(Database);
  private readonly overlays = inject(Overlays);

  sequence: Sequence | null = null;
  loading = true;
  allowSave = false;
  /** The intervals show their texts, all or none. */
  showIntervalDetail = false;
  showDetail = false;
  /** The first slide is the session's own, the others are those of the intervals. */
  slide = 0;
  /** Where the run has led the slides last. */
  private slidInterval: number | null = null;
  private following: ReturnType<typeof setTimeout> | undefined;

  constructor() {
    void this.load(inject(ActivatedRoute).snapshot.params['tid'] as string);
    inject(DestroyRef).onDestroy(() => clearTimeout(this.following));
  }

  private async load(id: string): Promise<void> {
    // These wait for a connection.
    const settings = firstValueFrom(this.database.live<SequenceSettings>(SEQUENCE_SETTINGS.path));
    const stored = await firstValueFrom(this.database.live<Sequence>(`${SEQUENCE.path}/${id}`));
    if (stored) {
      const sequence = completed(SEQUENCE.blank(), stored);
      const intervals = sequence.intervals.map((interval) => completed(newInterval(interval.id), interval));
      this.sequence = { ...sequence, intervals, id };
    }
    this.loading = false;
    this.allowSave = (await settings)?.allowSave === true;
  }

  /** While something runs, whatever it is, the page is called by its interval. */
  get heading(): string {
    return (this.timer.subjectTimer ? this.timer.interval?.name : this.sequence?.name) ?? '';
  }

  play(event: Event, sequence: Sequence): void {
    event.stopPropagation(); // the card under the button opens its text
    this.timer.startTimer(sequence);
    if (sequence.displaySlides) this.follow();
  }

  next(event: Event): void {
    event.stopPropagation();
    this.timer.triggerNext = true;
  }

  async manualLog(sequence: Sequence): Promise<void> {
    const load = () => import('../timer-completion-crud/timer-completion-crud.page').then((file) => file.TimerCompletionCrudPage);
    await this.overlays.openModal(load, { mode: 'add', sequence });
  }

  private follow(): void {
    clearTimeout(this.following);
    this.following = setTimeout(() => this.checkSlide(), 500);
  }

  /** The slides follow the run, but a slide that somebody has turned to stays until the next interval. */
  checkSlide(): void {
    const { subjectTimer, currentIntervalIndex } = this.timer;
    if (subjectTimer) this.follow();
    const target = (currentIntervalIndex ?? 0) + 1;
    if (this.slide === target || this.slidInterval === target) return;
    const isLast = this.slide === this.sequence?.intervals.length;
    const leadsOn = !!this.sequence?.completionRoute;
    if (!isLast || (leadsOn && subjectTimer)) this.slide = this.slidInterval = target;
    else if (!leadsOn) this.slide = 0;
  }
}
