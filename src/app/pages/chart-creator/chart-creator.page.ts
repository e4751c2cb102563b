import { Component, inject } from '@angular/core';
import { takeUntilDestroyed } from '@angular/core/rxjs-interop';
import { ActivatedRoute } from '@angular/router';
import { NavController } from '@ionic/angular/nav-controller';

import { FORM } from '../../../records/form';
import { NOTE_COLLECTION } from '../../../records/note-collection';
import { SEQUENCE } from '../../../records/sequence';
import type { Stored } from '../../../records/stored';
import { type ChartInterval, CHART_INTERVALS } from '../../../rules/chart-buckets';
import { chartLink, type ChartSettings, chartTexts, type Dataset, type DatasetKind, isDatasetKind } from '../../../rules/chart-link';
import { titleCase } from '../../components/pipes/capitals';
import { whileShown } from '../../components/while-shown';
import { Database } from '../../services/database/database.service';
import { type Option, UiFeedbackService } from '../../services/uiFeedback/uiFeedback.service';

interface Countable extends Stored {
  name: string | null;
  /** Forms only: what they take is kept elsewhere. */
  object?: boolean;
}

const KINDS: Record<'Sequence' | 'Form' | 'Note', { kind: DatasetKind; path: string }> = {
  Sequence: { kind: 'sequence', path: SEQUENCE.path },
  Form: { kind: 'form', path: FORM.path },
  Note: { kind: 'note', path: NOTE_COLLECTION.path },
};

/** Staff put a chart together here, and paste its link where customers shall find it. */
@Component({
  standalone: false,
  templateUrl: './chart-creator.page.html',
  styles: '.link { font-size: 0.7em; text-align: center; overflow-wrap: anywhere; margin: 0; user-select: text; }',
})
export class ChartCreatorPage implements ChartSettings {
  private readonly ui = inject(UiFeedbackService);
  private readonly nav = inject(NavController);

  datasets: (Dataset & { name: string })[] = [];
  type: 'line' | 'bar' = 'line';
  interval: ChartInterval = 'week';
  timeframe = 90;
  goal: number | null = 0;
  chip = false;
  heading: string | null = null;
  subheading: string | null = null;
  message: string | null = null;
  simpleMode = false;
  /** What can be counted. */
  private readonly found: Partial<Record<DatasetKind, Countable[]>> = {};

  readonly types: Option<'line' | 'bar'>[] = [
    { value: 'line', label: 'Line' },
    { value: 'bar', label: 'Bar' },
  ];
  readonly intervals = CHART_INTERVALS.map((value) => ({ value, label: titleCase(value) }));

  constructor() {
    const database = inject(Database);
    for (const { kind, path } of Object.values(KINDS))
      whileShown(() => database.liveList<Countable>(path).subscribe((records) => (this.found[kind] = records)));
    inject(ActivatedRoute)
      .queryParamMap.pipe(takeUntilDestroyed())
      .subscribe((link) => {
        const [id, kind, name] = ['datasetId', 'datasetType', 'datasetName'].map((field) => link.get(field));
        if (link.has('simpleMode')) this.simpleMode = link.get('simpleMode') === 'true';
        if (!id || !name || !isDatasetKind(kind)) return;
        this.datasets = [{ kind, id, name }];
        this.autogenerateMessages();
      });
  }

  get returnUrl(): string {
    return chartLink(this);
  }

  async addHandler(): Promise<void> {
    const answers = ['Cancel', 'Sequence', 'Form', 'Note'] as const;
    const answer = await this.ui.ask('Add data', null, answers, 'Select a datatype.');
    if (answer && answer !== 'Cancel') await this.addDataset(KINDS[answer].kind);
  }

  async addDataset(kind: DatasetKind): Promise<void> {
    const records = this.found[kind]?.filter(({ object }) => !object) ?? [];
    const options = records.map((record) => ({ value: record, label: record.name ?? '' }));
    const chosen = await this.ui.choose('Add Data', options, null, 'Add');
    if (chosen) this.datasets.push({ kind, id: chosen.id as string, name: chosen.name ?? '' });
  }

  autogenerateMessages(): void {
    const [first] = this.datasets;
    if (first) Object.assign(this, chartTexts(first, this));
  }

  /** Where the texts can't be seen, they follow by themselves. */
  autoRefresh(): void {
    if (this.simpleMode) this.autogenerateMessages();
  }

  preview(): void {
    void this.nav.navigateForward(this.returnUrl);
  }
}
