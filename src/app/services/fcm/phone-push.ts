import { FirebaseMessaging, type Notification } from '@capacitor-firebase/messaging';
import { merge, Observable } from 'rxjs';

import type { PushMessage, PushPort } from './push-port';

const toMessage = ({ title, body, data }: Notification, tapped: boolean): PushMessage => {
  const text = (field: string) => ((data ?? {}) as Record<string, string | undefined>)[field] ?? null;
  return { title: title ?? text('title'), body: body ?? text('body'), route: text('route'), tapped };
};

/** The phone's push service. */
export class PhonePush implements PushPort {
  readonly newTokens = new Observable<string>((tokens) => {
    void FirebaseMessaging.addListener('tokenReceived', ({ token }) => tokens.next(token));
  });

  readonly messages = merge(
    new Observable<PushMessage>((messages) => {
      void FirebaseMessaging.addListener('notificationReceived', ({ notification }) => messages.next(toMessage(notification, false)));
    }),
    new Observable<PushMessage>((messages) => {
      void FirebaseMessaging.addListener('notificationActionPerformed', ({ notification }) => messages.next(toMessage(notification, true)));
    }),
  );

  async token(): Promise<string> {
    const { token } = await FirebaseMessaging.getToken();
    await FirebaseMessaging.requestPermissions();
    return token;
  }

  async join(topic: string): Promise<boolean> {
    await FirebaseMessaging.subscribeToTopic({ topic });
    return true;
  }

  async leave(topic: string): Promise<boolean> {
    await FirebaseMessaging.unsubscribeFromTopic({ topic });
    return true;
  }
}
