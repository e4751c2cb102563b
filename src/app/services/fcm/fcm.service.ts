import { inject, Injectable, Injector } from '@angular/core';
import { Router } from '@angular/router';
import { NavController } from '@ionic/angular/nav-controller';
import { Platform } from '@ionic/angular/platform';
import { firstValueFrom, Subject } from 'rxjs';

import { environment } from '../../../environments/environment';
import { type PushToken, pushTokensPath } from '../../../records/push-token';
import { absolute } from '../../../rules/home-route';
import { leadsOut, LinksService } from '../auth/links.service';
import { Database } from '../database/database.service';
import { Device } from '../device/device.service';
import { SignInService } from '../firebase/sign-in.service';
import { asAddress } from '../page-address';
import { ThemeService } from '../theme/theme.service';
import { UiFeedbackService } from '../uiFeedback/uiFeedback.service';
import type { PushMessage, PushPort } from './push-port';

/** Push messages: where they reach this device, which topics it follows, and what happens when one arrives. Failures are only logged. */
@Injectable({ providedIn: 'root' })
export class FcmService {
  private readonly injector = inject(Injector);
  private readonly database = inject(Database);
  private readonly signIn = inject(SignInService);
  private readonly device = inject(Device);
  private readonly platform = inject(Platform);
  private readonly links = inject(LinksService);
  private readonly theme = inject(ThemeService);
  private readonly ui = inject(UiFeedbackService);
  private readonly nav = inject(NavController);
  private readonly router = inject(Router);
  private port: Promise<PushPort> | undefined;

  private listening = false;

  /** Tells of each message whose page is on the screen: what is not live there has to be read again. */
  readonly shownNews = new Subject<void>();

  /** With each sign-in; the listeners last for the run. */
  start(): void {
    void this.getToken();
    if (!this.listening) {
      this.monitorTokenRefresh();
      this.listenToNotifications();
      this.listening = true;
    }
    this.subscribeAllTopic();
  }

  async getToken(): Promise<void> {
    await this.through(async (port) => this.saveTokenToFirestore(await port.token()));
  }

  monitorTokenRefresh(): void {
    void this.through((port) => port.newTokens.subscribe((token) => void this.saveTokenToFirestore(token)));
  }

  listenToNotifications(): void {
    void this.through((port) => port.messages.subscribe((message) => void this.receive(message)));
  }

  /** False when this device does not follow the topic after all. */
  async joinTopic(topic: string): Promise<boolean> {
    return (await this.through((port) => port.join(topic))) ?? false;
  }

  async leaveTopic(topic: string): Promise<boolean> {
    return (await this.through((port) => port.leave(topic))) ?? false;
  }

  subscribeAllTopic(): void {
    void this.joinTopic('all');
  }

  subscribeLocationTopic(locationId: string): void {
    void this.joinTopic(locationId);
  }

  unsubscribeLocationTopic(locationId: string): void {
    void this.leaveTopic(locationId);
  }

  /** Senders reach a user through the tokens stored with him. */
  async saveTokenToFirestore(token: string | null): Promise<void> {
    const account = token ? await firstValueFrom(this.signIn.account) : null;
    if (!account || !token) return;
    const record: PushToken = { token, userId: account.uid, platforms: this.platform.platforms(), time: new Date() };
    await this.database.replace(`${pushTokensPath(account.uid)}/${token}`, record);
  }

  /** A tapped notice leads to its page, which then counts as home; a message for the open app is a toast, unless its page is on the screen. */
  private async receive({ title, body, route, tapped }: PushMessage): Promise<void> {
    const isShown = !!route && this.router.url === asAddress(route);
    if (isShown) this.shownNews.next();
    else if (!tapped && title && body) await this.ui.presentNews(`${title} : ${body}`, route && absolute(route));
    if (!tapped || !route) return;
    if (leadsOut(route)) return void this.links.follow(route);
    this.theme.homeRoute = absolute(route);
    await this.nav.navigateRoot(this.theme.homeRoute);
  }

  private async through<T>(work: (port: PushPort) => T | Promise<T>): Promise<T | null> {
    try {
      return await work(await (this.port ??= this.open()));
    } catch (error) {
      console.error(error);
      return null;
    }
  }

  private async open(): Promise<PushPort> {
    if (this.device.isPhone) return new (await import('./phone-push')).PhonePush();
    if (environment.localBackend) return this.injector.get((await import('./local-push')).LocalPush);
    return this.injector.get((await import('./browser-push')).BrowserPush);
  }
}
