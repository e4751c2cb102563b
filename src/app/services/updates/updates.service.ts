import { inject, Injectable, signal } from '@angular/core';
import { NavigationError, Router } from '@angular/router';
import { SwUpdate, type UnrecoverableStateEvent } from '@angular/service-worker';
import { exhaustMap, filter, first, firstValueFrom, fromEvent, map, race, ReplaySubject, switchMap, take, tap, timer } from 'rxjs';

import { MINUTE } from '../../../rules/duration';
import { isStart } from '../../../rules/home-route';
import { losesByClosing } from '../closing';
import { clientMissed } from '../database/fetched-source';
import { Outgoing } from '../database/outgoing.service';
import { DeviceMap } from '../device/device-map';
import { logged } from '../logged';
import { oneAtATime } from '../one-at-a-time';
import { keepFirstVisit } from './first-visit';
import { LOAD_AGAIN, NO_PAGE, rendererMissed, whyMissed } from './missed-part';
import { NO_CONNECTION, UiFeedbackService } from '../uiFeedback/uiFeedback.service';

/** Brings a new build of the app to those who have the old one open. */
@Injectable({ providedIn: 'root' })
export class UpdatesService {
  private readonly worker = inject(SwUpdate);
  private readonly router = inject(Router);
  private readonly ui = inject(UiFeedbackService);
  private readonly outgoing = inject(Outgoing);

  /** When the app was last started again at each address. */
  private readonly restarts = new DeviceMap<number>('restarts');
  private readonly telling = oneAtATime();
  /** What every page needs was missed, and can't be had yet. */
  readonly waiting = signal(false);

  start(): void {
    keepFirstVisit();
    this.worker.versionUpdates.subscribe(({ type }) => type === 'VERSION_READY' && void this.offer());
    this.followMissedPages();
    this.followMissedParts();
  }

  /**
   * Pages are fetched with their first visit. Those of an old build are gone from the server: the app starts anew at the page that was asked for.
   * Other tabs hear of it too and go on, for somebody may be typing there.
   */
  private followMissedPages(): void {
    const gone = new ReplaySubject<UnrecoverableStateEvent>(1);
    this.worker.unrecoverable.subscribe(gone);
    const whyLost = (error: unknown) => timer(navigator.onLine ? 2_000 : 0).pipe(switchMap(() => whyMissed(error)));
    this.router.events
      .pipe(
        filter((event) => event instanceof NavigationError),
        filter(({ error }) => /import/i.test(String(error))),
        switchMap(({ url, error }) =>
          race(gone.pipe(map(() => null)), whyLost(error)).pipe(
            take(1),
            map((reason) => ({ url, reason: reason === NO_PAGE ? reason : this.whyStay() })),
          ),
        ),
      )
      .subscribe(({ url, reason }) => void (reason ? this.tellLost(reason) : this.restartAt(url)));
  }

  /**
   * The connection may be gone since the app has arrived. Without the database's client no page works, and without what draws texts most are empty:
   * the app starts anew once there is an answer.
   */
  private followMissedParts(): void {
    const whenBack = (missed: typeof clientMissed, mayStart: () => boolean) =>
      missed.pipe(
        exhaustMap((error) => timer(0, 2_000).pipe(exhaustMap(() => whyMissed(error)))),
        tap((reason) => this.waiting.set(reason === NO_PAGE)),
        first((reason) => reason !== NO_PAGE && mayStart()),
      );
    race(
      whenBack(clientMissed, () => true), // nothing that waits for it will ever be sent
      whenBack(rendererMissed, () => !losesByClosing()),
    ).subscribe(() => void this.restartAt(location.hash.slice(1)));
  }

  /** A new start would lose what waits to be sent, and what is being written. */
  private whyStay(): string | null {
    if (this.outgoing.unanswered) return NO_PAGE;
    return losesByClosing() ? LOAD_AGAIN : null;
  }

  private async tellLost(reason: string): Promise<void> {
    await this.telling(async () => {
      const told = this.ui.ask('Error', null, ['OK'], reason);
      if (!isStart(this.router.url)) return;
      await Promise.race([told, firstValueFrom(fromEvent(window, 'online'))]);
      location.reload(); // there is no page yet
    });
  }

  /** Once: what doesn't come then either is held back, perhaps by a blocker. */
  private async restartAt(url: string): Promise<void> {
    if (Date.now() - (this.restarts.get(url) ?? 0) < MINUTE) return this.tellLost(LOAD_AGAIN);
    this.restarts.set(url, Date.now());
    if (navigator.serviceWorker?.controller) await logged(this.worker.checkForUpdate()); // done when the new build is here
    location.hash = url;
    location.reload();
  }

  private async offer(): Promise<void> {
    const message = 'A new version of this app is available. Would you like to update?';
    if (!(await this.ui.confirm('Update', message, 'Update', 'Later'))) return;
    await this.activate();
  }

  /** Starts the newest build that has arrived, also one that was put off. Where the browser keeps none, the server has it. */
  async activate(): Promise<void> {
    if (navigator.serviceWorker?.controller) await this.worker.activateUpdate();
    else if (!navigator.onLine) throw new Error(NO_CONNECTION);
    location.reload();
  }
}
