import { Component, inject, Injector } from '@angular/core';
import { takeUntilDestroyed, toObservable, toSignal } from '@angular/core/rxjs-interop';
import { NavigationEnd, NavigationStart, Router, RouterEvent } from '@angular/router';
import { NavController } from '@ionic/angular/nav-controller';
import { Platform } from '@ionic/angular/platform';
import { combineLatest, delay, filter, first, map, type Observable, of, startWith, switchMap, tap, timer } from 'rxjs';

import { environment } from '../environments/environment';
import { absolute, isStart } from '../rules/home-route';
import { GuardGuard } from './guard/guard.guard';
import { AnalyticsService } from './services/analytics/analytics.service';
import { AuthService } from './services/auth/auth.service';
import { addressOf } from './services/auth/home.service';
import { RefusedAddressService } from './services/auth/refused-address.service';
import { SignupNames } from './services/auth/signup-names.service';
import { Database } from './services/database/database.service';
import { firstScreenDrawn } from './services/device/first-screen';
import { splashScreen } from './services/device/splash-screen';
import { FcmService } from './services/fcm/fcm.service';
import { type Account, SignInService } from './services/firebase/sign-in.service';
import { FormOutbox } from './services/form/form-outbox.service';
import { GroupsService } from './services/groups/groups.service';
import { ZuvoHotkeysService } from './services/hotkeys/hotkeys.service';
import { LockService } from './services/lock/lock.service';
import { logged } from './services/logged';
import { OrderService } from './services/order/order.service';
import { fetchingWindow } from './services/overlays/overlays.service';
import { ThemeService } from './services/theme/theme.service';
import { UpdatesService } from './services/updates/updates.service';

/** The one screen that lives as long as the app: the side menus around the page, and what follows a sign-in or a sign-out. */
@Component({ selector: 'app-root', standalone: false, templateUrl: './app.component.html' })
export class AppComponent {
  readonly theme = inject(ThemeService);
  readonly auth = inject(AuthService);
  readonly database = inject(Database);
  readonly updates = inject(UpdatesService);
  private readonly signIn = inject(SignInService);
  private readonly lock = inject(LockService);
  private readonly fcm = inject(FcmService);
  private readonly analytics = inject(AnalyticsService);
  private readonly outbox = inject(FormOutbox);
  private readonly names = inject(SignupNames);
  private readonly hotkeys = inject(ZuvoHotkeysService);
  private readonly platform = inject(Platform);
  private readonly nav = inject(NavController);
  private readonly router = inject(Router);
  private readonly injector = inject(Injector);

  /** While the code of a page or a window is on its way, unless that is quick: even a ring that nobody sees would take its time. */
  readonly fetching = toSignal(
    combineLatest([this.fetchesPage(), toObservable(fetchingWindow)]).pipe(
      switchMap((parts) => (parts.some(Boolean) ? timer(100).pipe(map(() => true)) : of(false))),
    ),
  );
  /** Undefined until the sign-in service has answered. */
  private account: Account | null | undefined;
  /** On a phone the first screen comes first: nobody sees the menus yet. */
  menusFilled = innerWidth >= 992;

  constructor() {
    void this.platform.ready().then(() => this.initializeApp());
    this.router.events
      .pipe(
        first((event) => event instanceof NavigationEnd && !isStart(event.urlAfterRedirects)),
        tap(() => splashScreen.hide()),
        delay(1500),
        takeUntilDestroyed(),
      )
      .subscribe(() => this.followFirstScreen());
    this.analytics.initialize(window);
    this.updates.start();
    inject(RefusedAddressService).follow();
    inject(GuardGuard).follow();
  }

  /** Between the first two events of a navigation the router fetches what the page is made of. */
  private fetchesPage(): Observable<boolean> {
    return this.router.events.pipe(
      filter((event) => event instanceof RouterEvent),
      map((event) => event instanceof NavigationStart),
      startWith(false),
    );
  }

  private initializeApp(): void {
    console.debug(`platform ready - v.${environment.version}`);
    this.lock.follow();
    this.database.followConnection();
    this.signIn.account.subscribe((account) => void this.receive(account));
    this.platform.backButton.subscribeWithPriority(1, () => void this.back());
    this.hotkeys.defineHotkeys();
  }

  /** On a slow phone its text comes a moment after the page. Nobody needs the menus and the lists of these services before. */
  private followFirstScreen(): void {
    for (const service of [GroupsService, OrderService]) this.injector.get<unknown>(service);
    this.menusFilled = true;
    firstScreenDrawn.next();
  }

  /** Leads on from the start address and gets this device ready for its user. */
  private async receive(account: Account | null): Promise<void> {
    this.account = account;
    this.auth.choosingHome = true;
    if (account) {
      this.analytics.setUser(account.uid);
      void this.outbox.deliver(account.uid);
      void logged(this.names.store(account));
    }
    const { route, current } = await this.auth.routeToHomePage(account?.uid ?? null);
    // Meanwhile somebody else may have signed in, or the user has opened a page, which may still be loading.
    if (this.account !== account) return;
    const url = addressOf(this.router);
    if (isStart(current) && (isStart(url) || this.theme.isHome(url)) && url !== absolute(route)) await this.auth.makeHome(route);
    this.auth.choosingHome = false;
    if (account) this.fcm.start();
  }

  /** The hardware button never closes the app. */
  private async back(): Promise<void> {
    const { url } = this.router;
    if (!this.account) await this.nav.navigateRoot('/signin');
    else if (!isStart(url) && !this.theme.isHome(url)) this.nav.back();
    else if (this.theme.homeRoute) await this.nav.navigateRoot(this.theme.homeRoute);
  }
}
