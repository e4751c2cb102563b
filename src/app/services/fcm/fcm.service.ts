import { Injectable } from '@angular/core';

/** Push messages: device tokens, topics and what happens when a message arrives. */
@Injectable({ providedIn: 'root' })
export class FcmService {
  async getToken(): Promise<void> {}

  monitorTokenRefresh(): void {}

  listenToNotifications(): void {}

  subscribeAllTopic(): void {}

  subscribeLocationTopic(_locationId: string): void {}

  unsubscribeLocationTopic(_locationId: string): void {}
}
