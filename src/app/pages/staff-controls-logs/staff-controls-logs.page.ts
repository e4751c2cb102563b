import { Component, inject, input, OnInit } from '@angular/core';
import { NavController } from '@ionic/angular/nav-controller';

import { LOG_TYPES, type LogEntry, type LogType, type SessionLog } from '../../../records/session-log';
import { inOrder } from '../../../rules/session-log';
import { AnalyticsService } from '../../services/analytics/analytics.service';
import { logged } from '../../services/logged';
import { modalResult } from '../../services/overlays/modal-result';
import { UiFeedbackService } from '../../services/uiFeedback/uiFeedback.service';

interface Look {
  icon: string;
  color?: string;
}

/** How a kind of line looks among all the others, and in a list of its own. */
const LOOKS: Record<LogType, { label: string; among: Look; alone: Look }> = {
  log: { label: 'Logs', among: { icon: 'arrow-dropright', color: 'medium' }, alone: { icon: 'arrow-dropright' } },
  err: { label: 'Errs', among: { icon: 'remove-circle', color: 'danger' }, alone: { icon: 'close-circle', color: 'danger' } },
  warn: { label: 'Warns', among: { icon: 'warning', color: 'warning' }, alone: { icon: 'warning', color: 'warning' } },
  debug: { label: 'Debugs', among: { icon: 'code', color: 'medium' }, alone: { icon: 'code' } },
  route: { label: 'Routes', among: { icon: 'pin', color: 'primary' }, alone: { icon: 'pin', color: 'primary' } },
  event: { label: 'Events', among: { icon: 'bulb', color: 'success' }, alone: { icon: 'bulb', color: 'success' } },
};

/** The lines that one run of the app has left: of the present one ("mylogs"), or a stored one. */
@Component({ standalone: false, templateUrl: './staff-controls-logs.page.html' })
export class StaffControlsLogsPage implements OnInit {
  private readonly analytics = inject(AnalyticsService);
  private readonly ui = inject(UiFeedbackService);
  private readonly nav = inject(NavController);
  readonly display = input('mylogs');
  readonly logRecord = input<SessionLog | null>(null);
  readonly result = modalResult();

  readonly types = LOG_TYPES;
  readonly looks = LOOKS;
  mode: LogType | 'all' = 'all';
  /** Rows show their whole text with its time. */
  wrap = false;
  /** As it was when the viewer opened: this is what can be sent. The lists of one kind grow on. */
  all: LogEntry[] = [];
  private lists!: Record<LogType, LogEntry[]>;

  ngOnInit(): void {
    const { logs, errors, warns, debugs, routes, events } = this.analytics;
    const stored = (type: LogType) => this.logRecord()?.logs.filter((entry) => entry.type === type) ?? [];
    this.lists = this.live
      ? { log: logs, err: errors, warn: warns, debug: debugs, route: routes, event: events }
      : (Object.fromEntries(LOG_TYPES.map((type) => [type, stored(type)])) as Record<LogType, LogEntry[]>);
    this.all = inOrder(Object.values(this.lists).flat());
  }

  get live(): boolean {
    return this.display() === 'mylogs';
  }

  get shown(): LogEntry[] {
    return this.mode === 'all' ? this.all : this.lists[this.mode];
  }

  look({ type }: LogEntry): Look {
    return this.mode === 'all' ? LOOKS[type].among : LOOKS[type].alone;
  }

  toggle(): void {
    if (this.mode !== 'all') this.wrap = !this.wrap;
  }

  async sendMyLogs(): Promise<void> {
    const message = 'Force send logs to staff? This will not notify staff. If you want to notify staff send through feedback system.';
    const act = await this.ui.ask('Send Debug Logs', null, ['Cancel', 'Feedback', 'Send'], message);
    if (act === 'Send') void logged(this.analytics.store(this.all));
    if (act === 'Send' || act === 'Feedback') await this.result.close();
    if (act === 'Feedback') await this.nav.navigateForward('/feedback/add');
  }
}
