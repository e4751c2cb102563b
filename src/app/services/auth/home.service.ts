import { inject, Injectable } from '@angular/core';
import { NavigationEnd, Router, RoutesRecognized } from '@angular/router';
import { NavController } from '@ionic/angular/nav-controller';
import { Platform } from '@ionic/angular/platform';
import { filter, firstValueFrom, map, startWith, Subscription } from 'rxjs';

import { THEME } from '../../../records/theme';
import { type GroupMembership, membershipsPath, userPath, type UserRecord } from '../../../records/user';
import { absolute, homeRoute } from '../../../rules/home-route';
import { Database } from '../database/database.service';
import { seenHome } from '../device/last-visit';
import { ThemeService } from '../theme/theme.service';

export interface HomeRouteChoice {
  route: string;
  /** The address at the time of the answer. */
  current: string;
}

/** Where the user is, or is going: on a slow line the page may still be loading. */
export function addressOf(router: Router): string {
  const opening = router.currentNavigation();
  return String(opening?.finalUrl ?? opening?.extractedUrl ?? router.url);
}

/** Where people land: each user's home, or the sign-in page for a visitor whose link asks for it. */
@Injectable({ providedIn: 'root' })
export class HomeService {
  private readonly database = inject(Database);
  private readonly theme = inject(ThemeService);
  private readonly platform = inject(Platform);
  private readonly router = inject(Router);
  private readonly nav = inject(NavController);
  private readonly device = seenHome();
  private signInLinks: Subscription | undefined;
  /** The sign-in state may be known only after the router has started. */
  private openedWith: Promise<RoutesRecognized> | null = this.nextAddress();

  constructor() {
    this.theme.homeRoute = this.device.get('route') ?? null;
  }

  /** Memberships and location are read anew, so that the answer holds right after a sign-in. */
  async choose(uid: string | null): Promise<HomeRouteChoice> {
    const ruled = (by: 'group' | 'location') => this.theme.homepages.some((rule) => rule[by]);
    const quiet = <T>(read: Promise<T>, nothing: T) => read.catch(() => nothing);
    const groups = uid && ruled('group') ? await quiet(this.database.readList<GroupMembership>(membershipsPath(uid)), []) : [];
    const record = uid && ruled('location') ? await quiet(this.database.read<UserRecord>(userPath(uid)), null) : null;
    const user = uid ? { groups: groups.map(({ id }) => id as string), activeLocation: record?.activeLocation ?? null } : null;
    const route = homeRoute(this.theme.homepages, this.theme.homepage, user, this.platform.platforms());
    return { route, current: this.router.url };
  }

  /** Answers at the next address that the router recognises; the first question of a run takes the one that the app was opened with. */
  async chooseAtNextAddress(uid: string | null): Promise<HomeRouteChoice> {
    const next = this.openedWith ?? this.nextAddress();
    // Whoever signs out may close the app before there is one, and the next start is another's.
    if (!uid && !this.openedWith) {
      this.theme.homeRoute = absolute((await this.choose(null)).route);
      this.device.set('route', this.theme.homeRoute);
    }
    this.openedWith = null;
    const { url, urlAfterRedirects } = await next;
    // A redirect drops the query, and a visitor with a sign-in link must not be led home.
    const asked = this.router.parseUrl(url).root.hasChildren() ? urlAfterRedirects : '/';
    const current = !uid && this.asksToSignIn(url) ? url : asked;
    // The device may remember old rules. Without a connection nobody knows better than its last visit.
    const connected = await this.database.read(THEME.path).then(
      () => true,
      () => false,
    );
    const route = (!connected && this.theme.homeRoute) || (await this.choose(uid)).route;
    this.device.set('route', absolute(route));
    return { route, current };
  }

  async go(uid: string | null): Promise<void> {
    await this.nav.navigateRoot(absolute((await this.choose(uid)).route));
  }

  /** Goes home and has the bars and the back button treat that route as home. The page before it is forgotten. */
  async make(uid: string | null, route?: string): Promise<void> {
    this.theme.homeRoute = absolute(route ?? (await this.choose(uid)).route);
    await this.nav.navigateRoot(this.theme.homeRoute, { replaceUrl: true });
  }

  /** An address with `autoSigninEmail` leads a visitor to the sign-in page. It carries nothing further: a password never stands in an address. */
  watchSignInLinks(): void {
    this.signInLinks ??= this.router.events
      .pipe(
        filter((event) => event instanceof NavigationEnd),
        map(({ url }) => url),
        startWith(String(this.router.lastSuccessfulNavigation()?.extractedUrl ?? '')),
        filter((url) => this.asksToSignIn(url)),
      )
      .subscribe(() => void this.nav.navigateRoot('/signin'));
  }

  leaveSignInLinks(): void {
    this.signInLinks?.unsubscribe();
    this.signInLinks = undefined;
  }

  private nextAddress(): Promise<RoutesRecognized> {
    return firstValueFrom(this.router.events.pipe(filter((event) => event instanceof RoutesRecognized)));
  }

  private asksToSignIn(url: string): boolean {
    return this.router.parseUrl(url).queryParamMap.has('autoSigninEmail');
  }
}
