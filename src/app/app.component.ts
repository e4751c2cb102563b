import { Component, inject } from '@angular/core';
import { Router } from '@angular/router';
import { MenuController } from '@ionic/angular/menu-controller';
import { NavController } from '@ionic/angular/nav-controller';
import { Platform } from '@ionic/angular/platform';

import { environment } from '../environments/environment';
import { FAILSAFE_LOCK_PATH, type FailsafeLock } from '../records/failsafe-lock';
import { isStart } from '../rules/home-route';
import { AnalyticsService } from './services/analytics/analytics.service';
import { AuthService } from './services/auth/auth.service';
import { Database } from './services/database/database.service';
import { splashScreen } from './services/device/splash-screen';
import { FcmService } from './services/fcm/fcm.service';
import { type Account, SignInService } from './services/firebase/sign-in.service';
import { GroupsService } from './services/groups/groups.service';
import { ZuvoHotkeysService } from './services/hotkeys/hotkeys.service';
import { LocationService } from './services/location/location.service';
import { MenusService } from './services/menus/menus.service';
import { OrderService } from './services/order/order.service';
import { Overlays } from './services/overlays/overlays.service';
import { PagesService } from './services/pages/pages.service';
import { EmulationService } from './services/theme/emulation.service';
import { ThemeService } from './services/theme/theme.service';
import { TimerService } from './services/timer/timer.service';
import { UiFeedbackService } from './services/uiFeedback/uiFeedback.service';
import { UpdatesService } from './services/updates/updates.service';

/** The one screen that lives as long as the app: the side menus around the page, and what follows a sign-in or a sign-out. */
@Component({ selector: 'app-root', standalone: false, templateUrl: './app.component.html' })
export class AppComponent {
  readonly theme = inject(ThemeService);
  readonly auth = inject(AuthService);
  readonly pages = inject(PagesService);
  readonly order = inject(OrderService);
  readonly timer = inject(TimerService);
  readonly ui = inject(UiFeedbackService);
  readonly analytics = inject(AnalyticsService);
  readonly emulation = inject(EmulationService);
  private readonly database = inject(Database);
  private readonly signIn = inject(SignInService);
  private readonly fcm = inject(FcmService);
  private readonly hotkeys = inject(ZuvoHotkeysService);
  private readonly updates = inject(UpdatesService);
  private readonly overlays = inject(Overlays);
  private readonly platform = inject(Platform);
  private readonly menus = inject(MenuController);
  private readonly nav = inject(NavController);
  private readonly router = inject(Router);

  readonly controls = { icon: 'settings', title: 'Controls', route: '/controls' };
  readonly zuvora = { icon: 'ribbon', title: 'Zuvora', route: '/zuvo' };
  readonly inBrowser = !this.platform.is('hybrid');
  /** Undefined until the sign-in service has answered. */
  private account: Account | null | undefined;
  private listening = false;
  /** On a phone the first screen comes first: nobody sees the menus yet. */
  menusFilled = innerWidth >= 992;

  constructor() {
    // Their lists open with the app.
    inject(GroupsService);
    inject(LocationService);
    inject(MenusService);
    void this.platform.ready().then(() => this.initializeApp());
    this.analytics.initialize(window);
    this.updates.start();
  }

  private initializeApp(): void {
    console.debug(`platform ready - v.${environment.version}`);
    this.failsafelocksub();
    this.signIn.account.subscribe((account) => void this.receive(account));
    this.platform.backButton.subscribeWithPriority(1, () => void this.back());
    this.hotkeys.defineHotkeys();
  }

  private failsafelocksub(): void {
    this.database.live<FailsafeLock>(FAILSAFE_LOCK_PATH).subscribe((lock) => {
      const wasLocked = this.theme.locked;
      this.theme.locked = lock?.state === true;
      if (this.theme.locked) {
        this.overlays.closeAll();
        void this.nav.navigateRoot('/locked');
      } else if (wasLocked) void this.auth.makeHome();
    });
  }

  /** Leads on from the start address and gets this device ready for its user. */
  private async receive(account: Account | null): Promise<void> {
    this.account = account;
    this.auth.choosingHome = true;
    if (account) this.analytics.setUser(account.uid);
    const { route, current } = await this.auth.routeToHomePage(account?.uid ?? null);
    // Meanwhile somebody else may have signed in, or the user has opened a page.
    if (this.account !== account) return;
    if (isStart(current) && isStart(this.router.url)) await this.auth.makeHome(route);
    this.auth.choosingHome = false;
    setTimeout(() => (this.menusFilled = true), 1000);
    if (account) this.fcmInit();
    splashScreen.hide();
  }

  private fcmInit(): void {
    void this.fcm.getToken();
    if (!this.listening) {
      this.fcm.monitorTokenRefresh();
      this.fcm.listenToNotifications();
      this.listening = true;
    }
    this.fcm.subscribeAllTopic();
  }

  /** The hardware button never closes the app. */
  private async back(): Promise<void> {
    const { url } = this.router;
    if (!this.account) await this.nav.navigateRoot('/signin');
    else if (!isStart(url) && !this.theme.isHome(url)) this.nav.back();
    else if (this.theme.homeRoute) await this.nav.navigateRoot(this.theme.homeRoute);
  }

  async triggerSequenceNext(): Promise<void> {
    this.timer.triggerNext = true;
    await this.menus.close('end');
  }

  get intervalWaits(): boolean {
    return this.timer.interval?.type === 'triggered';
  }
}
