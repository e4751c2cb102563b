import { inject, Injectable } from '@angular/core';
import { NavigationError, Router } from '@angular/router';
import { SwUpdate, type UnrecoverableStateEvent } from '@angular/service-worker';
import { filter, fromEvent, map, ReplaySubject, switchMap, take, takeUntil, timer } from 'rxjs';

import { isStart } from '../../../rules/home-route';
import { logged } from '../logged';
import { NO_CONNECTION, UiFeedbackService } from '../uiFeedback/uiFeedback.service';

/** Brings a new build of the app to those who have the old one open. */
@Injectable({ providedIn: 'root' })
export class UpdatesService {
  private readonly worker = inject(SwUpdate);
  private readonly router = inject(Router);
  private readonly ui = inject(UiFeedbackService);

  start(): void {
    this.worker.versionUpdates.subscribe(({ type }) => type === 'VERSION_READY' && void this.offer());
    // Pages are fetched with their first visit, for which there may be no connection.
    const failed = this.router.events.pipe(filter((event) => event instanceof NavigationError));
    failed.subscribe(() => navigator.onLine || void this.ui.presentAlert('Error', null, NO_CONNECTION));
    // Those of an old build are gone from the server: the app starts anew at the page that was asked for. Other tabs hear of it too and go
    // on, for somebody may be typing there.
    const gone = new ReplaySubject<UnrecoverableStateEvent>(1);
    this.worker.unrecoverable.subscribe(gone);
    failed
      .pipe(
        switchMap(({ url }) =>
          gone.pipe(
            take(1),
            takeUntil(timer(5_000)),
            map(() => url),
          ),
        ),
      )
      .subscribe((url) => void this.restartAt(url));
    // A start without a connection may find no page at all: the app starts anew when the connection is there.
    this.router.events
      .pipe(
        filter((event) => event instanceof NavigationError && !navigator.onLine),
        switchMap(() => fromEvent(window, 'online')),
        filter(() => isStart(this.router.url)),
      )
      .subscribe(() => location.reload());
  }

  private async restartAt(url: string): Promise<void> {
    await logged(this.worker.checkForUpdate()); // done when the new build is here
    location.hash = url;
    location.reload();
  }

  private async offer(): Promise<void> {
    const message = 'A new version of this app is available. Would you like to update?';
    if (!(await this.ui.confirm('Update', message, 'Update', 'Later'))) return;
    await this.worker.activateUpdate();
    location.reload();
  }
}
