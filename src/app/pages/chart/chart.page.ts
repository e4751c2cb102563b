import { Component, inject } from '@angular/core';
import { takeUntilDestroyed } from '@angular/core/rxjs-interop';
import { ActivatedRoute, type ParamMap } from '@angular/router';
import { combineLatest, EMPTY, from, switchMap } from 'rxjs';

import { type ChartInterval, chartIntervals, chartStart, countIn, intervalLabel, isChartInterval } from '../../../rules/chart-buckets';
import type { ChartSeries } from '../../components/chart/chart.component';
import { AuthService } from '../../services/auth/auth.service';
import { Database } from '../../services/database/database.service';
import { reasonOf, UiFeedbackService } from '../../services/uiFeedback/uiFeedback.service';
import { readDataset } from './datasets';

const WEEK = 7;
const STAFF = ['staff', 'manager', 'director'];

interface Drawn {
  chartLabels: string[];
  chartDatasets: ChartSeries[];
}

/** How often somebody did something: all about the chart stands in its link. */
@Component({ standalone: false, templateUrl: './chart.page.html', styleUrl: './chart.page.scss' })
export class ChartPage {
  readonly auth = inject(AuthService);
  private readonly database = inject(Database);
  private readonly ui = inject(UiFeedbackService);

  heading: string | null = null;
  subheading: string | null = null;
  message: string | null = null;
  interval: ChartInterval = 'day';
  /** In days; a week without it. */
  timeframe: number | null = null;
  chartType: 'bar' | 'line' = 'bar';
  asChip = false;
  /** Records wanted in each interval; 0 is no goal. */
  goal = 0;
  loading = true;
  chartLabels: string[] = [];
  chartDatasets: ChartSeries[] = [];

  constructor() {
    combineLatest([this.auth.account, inject(ActivatedRoute).queryParamMap])
      .pipe(
        switchMap(([uid, link]) => {
          Object.assign(this, { loading: true, chartLabels: [], chartDatasets: [] });
          return uid ? from(this.build(uid, link)) : EMPTY;
        }),
        takeUntilDestroyed(),
      )
      .subscribe((drawn) => Object.assign(this, drawn, { loading: false }));
  }

  /** Nothing of the chart before stays: the page may be open already when somebody follows another link. */
  private read(link: ParamMap): void {
    const interval = link.get('interval');
    const timeframe = parseFloat(link.get('timeframe') ?? '');
    this.interval = isChartInterval(interval) ? interval : 'day';
    this.timeframe = Number.isFinite(timeframe) ? timeframe : null;
    this.chartType = link.get('type') === 'line' ? 'line' : 'bar';
    this.goal = Math.max(0, parseInt(link.get('goal') ?? '', 10) || 0);
    this.asChip = link.get('chip') === 'true';
    for (const text of ['heading', 'subheading', 'message'] as const) this[text] = link.get(text);
  }

  private async build(me: string, link: ParamMap): Promise<Drawn> {
    this.read(link);
    const { interval, timeframe, goal } = this;
    const now = new Date();
    const since = chartStart(now, timeframe ?? WEEK);
    const starts = chartIntervals(interval, since, now);
    const chartDatasets: ChartSeries[] = [];
    try {
      const uid = await this.whose(me, link.get('uid'));
      for (const dataset of link.getAll('dataset')) {
        const found = await readDataset(this.database, uid, dataset, since);
        if (found) chartDatasets.push({ label: found.name, values: countIn(starts, interval, found.times) });
      }
    } catch (error) {
      console.error(error);
      void this.ui.presentAlert('Error', null, reasonOf(error));
    }
    if (!link.has('dataset')) console.log('no valid dataset');
    const chartLabels = chartDatasets.length || goal ? starts.map((start) => intervalLabel(start, interval, timeframe ?? 0)) : [];
    if (goal) chartDatasets.push({ label: 'Goal', values: starts.map(() => goal), goal: true });
    return { chartLabels, chartDatasets };
  }

  /** Only staff see the chart of somebody else. */
  private async whose(me: string, wanted: string | null): Promise<string> {
    if (!wanted || wanted === me) return me;
    const groups = await this.auth.checkMyGroups(me);
    return STAFF.some((role) => groups.includes(role)) ? wanted : me;
  }

  /** For whoever looks into the numbers. */
  logPoint(place: number): void {
    for (const { label, values } of this.chartDatasets)
      if (values[place] > 0) console.log(`${label}, ${this.chartLabels[place]}: ${values[place]}`);
  }
}
