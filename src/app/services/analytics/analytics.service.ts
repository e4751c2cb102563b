import { DestroyRef, inject, Injectable } from '@angular/core';
import { takeUntilDestroyed } from '@angular/core/rxjs-interop';
import { NavigationEnd, Router } from '@angular/router';
import { Platform } from '@ionic/angular/platform';
import { filter, firstValueFrom } from 'rxjs';

import { environment } from '../../../environments/environment';
import { ANALYTICS_PATH, type AnalyticsConfig, type LogEntry, type SessionLog, sessionLogsPath } from '../../../records/session-log';
import { inOrder, logText, newestThatFit } from '../../../rules/session-log';
import { Database } from '../database/database.service';
import { Device } from '../device/device.service';
import { SignInService } from '../firebase/sign-in.service';
import { logged } from '../logged';
import { Overlays } from '../overlays/overlays.service';
import { sessionLog } from '../overlays/windows';
import type { Counter } from './web-analytics';

/** A run may last for weeks: of each kind only so many of the newest entries are kept. */
const MOST = 1_000;

/** What the app tells about its use, and the log of the present run. */
@Injectable({ providedIn: 'root' })
export class AnalyticsService {
  private readonly database = inject(Database);
  private readonly signIn = inject(SignInService);
  private readonly device = inject(Device);
  private readonly overlays = inject(Overlays);
  private readonly platform = inject(Platform);
  private readonly router = inject(Router);
  private readonly destroyed = inject(DestroyRef);

  readonly logs: LogEntry[] = [];
  readonly errors: LogEntry[] = [];
  readonly warns: LogEntry[] = [];
  readonly debugs: LogEntry[] = [];
  readonly routes: LogEntry[] = [];
  readonly events: LogEntry[] = [];

  trackingId: string | null = null;
  /** Counts visits and events on the web, once staff have set that up. */
  private count: Counter | null = null;

  get gaActive(): boolean {
    return this.count !== null;
  }

  initialize(window: Window): void {
    this.captureConsole();
    this.database
      .live<AnalyticsConfig>(ANALYTICS_PATH)
      .pipe(takeUntilDestroyed(this.destroyed))
      .subscribe((config) => config?.trackingId && void this.startCounting(window, config.trackingId));
    void this.onPhone((phone) => phone.start());
    this.router.events
      .pipe(
        filter((event) => event instanceof NavigationEnd),
        takeUntilDestroyed(this.destroyed),
      )
      .subscribe(({ urlAfterRedirects }) => this.follow(urlAfterRedirects));
    this.subscribeToClose();
  }

  setUser(uid: string): void {
    void this.onPhone((phone) => phone.setUser(uid));
  }

  sendEvent(
    eventCategory: string,
    eventAction: string | null,
    eventLabel: string | null = null,
    eventValue: number | null = null,
    firebaseData?: Record<string, unknown>,
  ): void {
    this.count?.('send', 'event', { eventCategory, eventAction, eventLabel, eventValue });
    void this.onPhone((phone) => phone.event(eventCategory, firebaseData));
    this.keep(this.events, 'event', [eventCategory, eventAction, eventLabel, eventValue].map(String).join(' '));
  }

  sendError(errorMessage: string): void {
    this.count?.('send', 'event', { eventCategory: 'error', eventAction: errorMessage, eventLabel: null, eventValue: 0 });
    void this.onPhone((phone) => phone.error(errorMessage));
  }

  /** The whole run, oldest entry first. */
  returnLogs(): LogEntry[] {
    return inOrder([this.logs, this.errors, this.warns, this.debugs, this.routes, this.events].flat());
  }

  async displayLogs(): Promise<void> {
    await this.overlays.openModal(sessionLog, { display: 'mylogs' });
  }

  /** Stores entries with the signed-in user, where staff find them; those of a visitor go nowhere. */
  async store(entries: readonly LogEntry[]): Promise<void> {
    const account = await firstValueFrom(this.signIn.account);
    if (!account) return;
    const log: SessionLog = {
      logs: newestThatFit(entries),
      platforms: this.platform.platforms(),
      time: new Date(),
      id: null,
      type: 'analytics',
      version: environment.version,
    };
    await this.database.add(sessionLogsPath(account.uid), log);
  }

  private captureConsole(): void {
    const levels = { log: this.logs, error: this.errors, warn: this.warns, debug: this.debugs } as const;
    for (const level of ['log', 'error', 'warn', 'debug'] as const) {
      const write = console[level];
      console[level] = (...parts: unknown[]) => {
        write.apply(console, parts);
        this.keep(levels[level], level === 'error' ? 'err' : level, logText(parts));
      };
      this.destroyed.onDestroy(() => (console[level] = write));
    }
  }

  private keep(list: LogEntry[], type: LogEntry['type'], log: string): void {
    list.push({ log, time: new Date(), type });
    if (list.length > MOST) list.shift();
  }

  private follow(address: string): void {
    void this.onPhone((phone) => phone.screen(address));
    this.count?.('set', 'page', address);
    this.count?.('send', 'pageview');
    this.keep(this.routes, 'route', address || 'undefined route');
  }

  private async startCounting(window: Window, trackingId: string): Promise<void> {
    this.trackingId = trackingId;
    const { startWebAnalytics } = await import('./web-analytics');
    this.count = startWebAnalytics(window, trackingId);
  }

  /** A phone may end the app in the background at any time, so its log is stored before. */
  private subscribeToClose(): void {
    console.debug(this.platform.platforms());
    if (!this.device.isPhone) return;
    this.platform.pause.pipe(takeUntilDestroyed(this.destroyed)).subscribe(() => {
      console.debug('pausing application');
      void logged(this.store(this.returnLogs()));
    });
  }

  private async onPhone(tell: (phone: typeof import('./phone-analytics')) => Promise<unknown>): Promise<void> {
    if (!this.device.isPhone) return;
    try {
      await tell(await import('./phone-analytics'));
    } catch (error) {
      console.error(error);
    }
  }
}
