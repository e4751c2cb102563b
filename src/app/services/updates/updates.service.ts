import { inject, Injectable } from '@angular/core';
import { NavigationError, Router } from '@angular/router';
import { SwUpdate, type UnrecoverableStateEvent } from '@angular/service-worker';
import { filter, firstValueFrom, from, fromEvent, map, merge, mergeMap, race, ReplaySubject, switchMap, take, timer } from 'rxjs';

import { isStart } from '../../../rules/home-route';
import { clientMissed } from '../database/fetched-source';
import { logged } from '../logged';
import { keepFirstVisit } from './first-visit';
import { NO_CONNECTION, NO_PAGE, UiFeedbackService } from '../uiFeedback/uiFeedback.service';

/**
 * Most browsers don't fetch a part again that has once failed to come, though the connection is back: then only a new start brings it. The
 * server itself is asked, for the service worker may keep this file and lack another that it needs.
 */
async function isServed(error: unknown): Promise<boolean> {
  const [file] = /http\S+\.js/.exec(String(error)) ?? [];
  if (!file) return false;
  const answer = fetch(`${file}?ngsw-bypass`, { method: 'HEAD', cache: 'no-store', signal: AbortSignal.timeout(5_000) });
  return answer.then(
    ({ ok }) => ok,
    () => false,
  );
}

/** Brings a new build of the app to those who have the old one open. */
@Injectable({ providedIn: 'root' })
export class UpdatesService {
  private readonly worker = inject(SwUpdate);
  private readonly router = inject(Router);
  private readonly ui = inject(UiFeedbackService);

  start(): void {
    keepFirstVisit();
    this.worker.versionUpdates.subscribe(({ type }) => type === 'VERSION_READY' && void this.offer());
    // Pages are fetched with their first visit. Those of an old build are gone from the server: the app starts anew at the page that was
    // asked for. Other tabs hear of it too and go on, for somebody may be typing there.
    const gone = new ReplaySubject<UnrecoverableStateEvent>(1);
    this.worker.unrecoverable.subscribe(gone);
    this.router.events
      .pipe(
        filter((event) => event instanceof NavigationError),
        filter(({ error }) => /import/i.test(String(error))),
        switchMap(({ url, error }) =>
          race(gone.pipe(map(() => true)), timer(navigator.onLine ? 2_000 : 0).pipe(switchMap(() => isServed(error)))).pipe(
            take(1),
            map((there) => there && url),
          ),
        ),
      )
      .subscribe((url) => void (url ? this.restartAt(url) : this.tellLost()));
    // Whoever left his first visit at once may lack the database's client, and without that no page works.
    clientMissed
      .pipe(
        mergeMap((error) => merge(gone, from(isServed(error)).pipe(filter(Boolean)))), // a slow answer comes after the next miss
        take(1),
      )
      .subscribe(() => void this.restartAt(location.hash));
  }

  /** A phone may call itself online and reach nobody. */
  private async tellLost(): Promise<void> {
    const starts = isStart(this.router.url);
    const told = this.ui.ask('Error', null, ['OK'], starts ? NO_PAGE : this.ui.noPage);
    if (!starts) return;
    await Promise.race([told, firstValueFrom(fromEvent(window, 'online'))]);
    location.reload(); // there is no page yet
  }

  private async restartAt(url: string): Promise<void> {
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
