import { inject, Injectable } from '@angular/core';
import { SwPush } from '@angular/service-worker';
import { EMPTY, map, merge } from 'rxjs';

import { ownProject } from '../firebase/connection';
import type { PushMessage, PushPort } from './push-port';

interface Notice {
  title?: string;
  body?: string;
  data?: { route?: string } | null;
}

const toMessage = ({ title, body, data }: Notice, tapped: boolean): PushMessage => ({
  title: title ?? null,
  body: body ?? null,
  route: data?.route ?? null,
  tapped,
});

/** Safari and Firefox put the question only while they answer a tap; an answer from before stands. */
const permission = (): Promise<NotificationPermission> =>
  new Promise((done) => {
    if (Notification.permission !== 'default') done(Notification.permission);
    else addEventListener('click', () => done(Notification.requestPermission()), { once: true });
  });

/** Push messages of a hosted project in a browser: the app's service worker receives them and shows their notices. */
@Injectable({ providedIn: 'root' })
export class BrowserPush implements PushPort {
  private readonly worker = inject(SwPush);

  /** The SDK renews a token by itself; the app asks for it at each start. */
  readonly newTokens = EMPTY;
  readonly messages = merge(
    this.worker.messages.pipe(map((message) => toMessage((message as { notification?: Notice }).notification ?? {}, false))),
    this.worker.notificationClicks.pipe(map(({ notification }) => toMessage(notification, true))),
  );

  async token(): Promise<string | null> {
    if (!this.worker.isEnabled || !('Notification' in window) || (await permission()) !== 'granted') return null;
    const { getMessaging, getToken } = await import('firebase/messaging');
    return getToken(getMessaging(ownProject().app), { serviceWorkerRegistration: await navigator.serviceWorker.ready });
  }

  async join(): Promise<boolean> {
    return false;
  }

  async leave(): Promise<boolean> {
    return false;
  }
}
