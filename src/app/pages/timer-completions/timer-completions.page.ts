import { Component, inject } from '@angular/core';
import { ActivatedRoute } from '@angular/router';
import { NavController } from '@ionic/angular/nav-controller';
import { map } from 'rxjs';

import { SEQUENCE, type Sequence } from '../../../records/sequence';
import { type SequenceCompletion, sequenceCompletionsPath } from '../../../records/sequence-completion';
import type { Query } from '../../../records/stored';
import { byIndex } from '../../../rules/by-index';
import { minutesBetween, readRun } from '../../../rules/completions';
import { type Latest, latest } from '../../components/latest/latest';
import { whileShown } from '../../components/while-shown';
import { AuthService } from '../../services/auth/auth.service';
import { Database } from '../../services/database/database.service';
import { Overlays } from '../../services/overlays/overlays.service';
import { UiFeedbackService } from '../../services/uiFeedback/uiFeedback.service';

/** What the parameters of the page's addresses stand for. */
const FILTERS = { scsid: 'sequenceId', scsgid: 'sequenceGroupId', ncid: 'noteCollectionId', nid: 'noteId' };
const LIMIT = 50;
const HELP =
  'Swipe left and press the check to select 1 completion at a time for analysis. To start multi-selection swipe right and press the tick on the first desired item, then do the same on the last desired item. Then press here for analytics options.';

/** The customer's latest runs: all, or those of one session, group, note collection or note. Those he selects are summed up. */
@Component({ standalone: false, templateUrl: './timer-completions.page.html' })
export class TimerCompletionsPage {
  private readonly nav = inject(NavController);
  private readonly overlays = inject(Overlays);
  private readonly ui = inject(UiFeedbackService);
  private readonly params = inject(ActivatedRoute).snapshot.params;

  readonly sequenceId = this.params['scsid'] as string | undefined;
  /** The session whose runs are listed. */
  sequence: Sequence | null = null;
  /** Those that the whole list can be narrowed to. */
  sequences: Sequence[] | null = null;
  readonly list: Latest<SequenceCompletion>;
  selectedCompletions: SequenceCompletion[] = [];
  /** Where a range begins whose end is not marked yet. */
  private startSelectIndex: number | null = null;
  readonly returnTimeBetween = minutesBetween;

  constructor() {
    const [auth, database] = [inject(AuthService), inject(Database)];
    const where = Object.entries(FILTERS).flatMap(([name, field]): NonNullable<Query['where']> =>
      name in this.params ? [[field, '==', this.params[name]]] : [],
    );
    this.list = latest<SequenceCompletion>(
      auth.account.pipe(map((uid) => (uid ? { path: sequenceCompletionsPath(uid), where, orderBy: ['-start'], limit: LIMIT } : null))),
      (found) => found.map(readRun),
    );
    if (this.sequenceId)
      whileShown(() => database.live<Sequence>(`${SEQUENCE.path}/${this.sequenceId}`).subscribe((found) => (this.sequence = found)));
    else if (!where.length)
      whileShown(() => database.liveList<Sequence>(SEQUENCE.path).subscribe((found) => (this.sequences = byIndex(found))));
  }

  get sequenceCompletions(): SequenceCompletion[] | null {
    return this.list.records;
  }

  get optionIcon(): string | null {
    if (this.sequence?.analysisUrls?.length) return 'flag';
    return this.sequences && 'search';
  }

  async handleOption(): Promise<void> {
    if (this.sequence) await this.ui.analysisLaunch(this.sequence.analysisUrls);
    else await this.filter();
  }

  private async filter(): Promise<void> {
    const entry = ({ id, name }: Sequence) => ({
      text: name ?? '',
      icon: 'play',
      run: () => void this.nav.navigateForward(`/mysequencecompletions/sequence/${id}`),
    });
    await this.ui.actions('Filter', (this.sequences ?? []).map(entry));
  }

  isInSelectedCompletions({ id }: SequenceCompletion): boolean {
    return this.selectedCompletions.some((selected) => selected.id === id);
  }

  toggleSelectedCompletions(completion: SequenceCompletion): void {
    this.selectedCompletions = this.isInSelectedCompletions(completion)
      ? this.selectedCompletions.filter(({ id }) => id !== completion.id)
      : [...this.selectedCompletions, completion];
  }

  /** The first mark begins a range, the second one selects it, unless it stands above. */
  addSelectedCompletionIndex(list: readonly SequenceCompletion[], place: number): void {
    const first = this.startSelectIndex;
    this.selectedCompletions = first === null ? [] : list.slice(first, place + 1);
    this.startSelectIndex = first === null ? place : null;
  }

  async pressedHeading(): Promise<void> {
    if (!this.selectedCompletions.length) return void (await this.ui.ask('Options', null, ['Cancel'], HELP));
    const chosen = await this.ui.ask('Options', null, ['Cancel', 'Clear Selected', 'Analytics'], 'Here are your analysis options.');
    if (chosen === 'Clear Selected') this.selectedCompletions = [];
    if (chosen === 'Analytics') await this.overlays.openModal(analytics, { selected: this.selectedCompletions });
  }
}

const analytics = () => import('../timer-analytics/timer-analytics.page').then((file) => file.TimerAnalyticsPage);
