import { DestroyRef, inject, Injectable, Injector } from '@angular/core';
import { takeUntilDestroyed } from '@angular/core/rxjs-interop';
import { NavigationEnd, Router, RoutesRecognized } from '@angular/router';
import { AlertController } from '@ionic/angular/alert-controller';
import { MenuController } from '@ionic/angular/menu-controller';
import { NavController } from '@ionic/angular/nav-controller';
import { Platform } from '@ionic/angular/platform';
import {
  distinctUntilChanged,
  filter,
  firstValueFrom,
  from,
  fromEvent,
  map,
  Observable,
  of,
  ReplaySubject,
  startWith,
  Subscription,
  switchMap,
  tap,
} from 'rxjs';

import { environment } from '../../../environments/environment';
import type { AudienceLists } from '../../../records/kind';
import type { MenuAssetType } from '../../../records/menu-assets';
import type { CardSource } from '../../../records/payment';
import { PROFILE_SETTINGS, type ProfileSettings } from '../../../records/profile-settings';
import type { Stored } from '../../../records/stored';
import type { HomepageRule, MenuEntry } from '../../../records/theme';
import { badgesPath, GroupMembership, membershipsPath, type Role, UserBadges, userPath, UserRecord } from '../../../records/user';
import { passesAudience, type Viewer } from '../../../rules/audience';
import { absolute, homeRoute, signupRule } from '../../../rules/home-route';
import { adjustLinks, AudienceAdjustment, linkIcon, ownRecordsConfig, placesOf } from '../../../rules/record-links';
import { Database } from '../database/database.service';
import { type Account, SignInService } from '../firebase/sign-in.service';
import { LocationService } from '../location/location.service';
import { logged } from '../logged';
import { Overlays } from '../overlays/overlays.service';
import { PaymentService } from '../payment/payment.service';
import { ThemeService } from '../theme/theme.service';
import { LinksService } from './links.service';
import type { MenuToolsService } from './menu-tools.service';
import { lendState, windowBridge } from './window-bridge';

export interface HomeRouteChoice {
  route: string;
  /** The address at the time of the answer. */
  current: string;
}

/**
 * Who is signed in, live: the user's record, memberships, roles, badges, subscriptions and cards. A new account counts as signed out until the
 * server has written its record.
 */
@Injectable({ providedIn: 'root' })
export class AuthService {
  private readonly database = inject(Database);
  private readonly signIn = inject(SignInService);
  private readonly payment = inject(PaymentService);
  private readonly locations = inject(LocationService);
  private readonly theme = inject(ThemeService);
  private readonly platform = inject(Platform);
  private readonly router = inject(Router);
  private readonly nav = inject(NavController);
  private readonly alerts = inject(AlertController);
  private readonly menus = inject(MenuController);
  private readonly links = inject(LinksService);
  private readonly injector = inject(Injector);
  private readonly destroyed = inject(DestroyRef);

  uid: string | null = null;
  userObject: UserRecord | null = null;
  signedIn = false;
  staff = false;
  manager = false;
  director = false;
  developer = false;
  mygroups: string[] = [];
  mySubscriptions: (Stored & { status: string })[] = [];
  loadingSubscriptions = true;
  myPaymentSources: CardSource[] = [];
  loadingPaymentSources = true;
  badges: UserBadges | null = null;
  /** What a visitor tried to open before signing in; the next sign-in leads there. */
  signupRoute: string | null = null;
  /** Filled while nobody is signed in, handed over to a new account. */
  unauthFormSubmissions: Stored[] = [];
  unauthSequenceCompletions: Stored[] = [];
  emulatePhone = false;
  emulateTablet = false;
  /** While the root screen works out where to lead, nobody is told that a page was not found. */
  choosingHome = true;

  /** The record of whoever is signed in, or null; a new subscriber gets the present one first. */
  readonly user = new ReplaySubject<UserRecord | null>(1);
  /** Whose record has arrived, or null: once for each change of account, while `user` also tells every change of the record. */
  readonly account = this.user.pipe(
    map((user) => user?.uid ?? null),
    distinctUntilChanged(),
  );
  private userSub = new Subscription();
  private ownReads = new Subscription();
  /** Whose memberships, badges and subscriptions are open. */
  private following: string | null = null;
  private listening = false;
  /** Watches for links that lead a visitor to the sign-in page. */
  private signInLinks: Subscription | undefined;
  /** The sign-in state may be known only after the router has started. */
  private openedWith: Promise<RoutesRecognized> | null = this.nextAddress();

  constructor() {
    void this.platform.ready().then(() => this.initializeUserObject());
  }

  /** (Re)starts following the sign-in state. */
  initializeUserObject(): void {
    this.userSub.unsubscribe();
    this.closeOwnReads();
    this.userSub = this.signIn.account
      .pipe(
        tap((account) => this.meet(account)),
        switchMap((account) => (account ? this.database.live<UserRecord>(userPath(account.uid)) : of(null))),
      )
      .subscribe((record) => {
        if (record) this.receive(record);
        else this.forget();
        this.user.next(record);
      });
    this.checkVersionOnUser();
  }

  /** Once for each sign-in and sign-out, before anything of the user arrives. */
  private meet(account: Account | null): void {
    lendState(account, this.platform.platforms());
    if (!this.listening) this.listenToPages();
    this.listening = true;
  }

  /** Rich text and page scripts ask for pages, links and menus through events on the document. */
  private listenToPages(): void {
    const asked = (name: string) =>
      fromEvent<CustomEvent<unknown>>(document, name).pipe(
        takeUntilDestroyed(this.destroyed),
        tap((event) => event.preventDefault()),
        map(({ detail }) => detail),
      );
    asked('routeTo').subscribe((link) => typeof link === 'string' && void this.links.follow(link));
    asked('openMenu').subscribe((menu) => this.toggleMenu(menu === 'utility' ? 'utility' : 'feature'));
  }

  private receive(record: UserRecord): void {
    this.uid = record.uid;
    console.debug(`uid : ${record.uid}`);
    this.userObject = windowBridge.userObject = record;
    this.signInLinks?.unsubscribe();
    this.signInLinks = undefined;
    this.signedIn = true;
    if (record.stripeCustomerId) void this.checkLatestCards();
    else Object.assign(this, { myPaymentSources: [], loadingPaymentSources: false });
    if (this.following !== record.uid) this.followOwnRecords(record.uid);
  }

  private forget(): void {
    console.debug('uid: null');
    this.uid = this.userObject = windowBridge.userObject = null;
    this.checkForAutoLoginQueryParams();
    this.signedIn = false;
    this.myPaymentSources = [];
    this.closeOwnReads();
  }

  private closeOwnReads(): void {
    this.ownReads.unsubscribe();
    this.ownReads = new Subscription();
    this.following = null;
    this.staff = this.manager = this.director = this.developer = false;
    this.mygroups = [];
    windowBridge.groups = [];
    this.mySubscriptions = [];
    this.badges = null;
  }

  private followOwnRecords(uid: string): void {
    this.closeOwnReads();
    this.following = uid;
    this.ownReads.add(this.database.live<UserBadges>(badgesPath(uid)).subscribe((badges) => (this.badges = badges ?? this.badges)));
    this.ownReads.add(this.database.liveList<GroupMembership>(membershipsPath(uid)).subscribe((groups) => this.receiveGroups(groups)));
    this.ownReads.add(
      this.database
        .liveList<Stored & { status: string }>(`users/${uid}/subscriptions`, { where: [['status', '==', 'active']] })
        .subscribe((subscriptions) => {
          this.mySubscriptions = subscriptions;
          this.loadingSubscriptions = false;
        }),
    );
  }

  private receiveGroups(groups: GroupMembership[]): void {
    const before = this.mygroups.join();
    windowBridge.groups = groups;
    this.mygroups = groups.map(({ id }) => id as string);
    const holds = (role: Role) => this.mygroups.includes(role);
    [this.staff, this.manager, this.director, this.developer] = [holds('staff'), holds('manager'), holds('director'), holds('developer')];
    // Lists that the access rules refused to a customer may be open to staff.
    if (before !== this.mygroups.join()) this.database.reopenRefused();
  }

  async logout(): Promise<void> {
    await this.signIn.signOut();
  }

  getCurrentUser(): Promise<UserRecord | null> {
    return firstValueFrom(this.user);
  }

  getUserIdToken(): Observable<string> {
    return from(this.signIn.idToken());
  }

  /** Reloads the saved cards; an answer that comes after a change of user is dropped. */
  async checkLatestCards(): Promise<null> {
    const { uid } = this;
    this.myPaymentSources = [];
    const customer = await this.payment.getCustomer().then(null, (error: unknown) => console.error(error));
    if (uid !== this.uid) return null;
    this.loadingPaymentSources = false;
    this.myPaymentSources = customer?.sources.data ?? [];
    return null;
  }

  /** Notes a new version of the app with the user who was signed in at the start. */
  checkVersionOnUser(): void {
    const note = async () => {
      const user = await this.getCurrentUser();
      if (!user || user.version === environment.version) return;
      await this.database.update(userPath(user.uid), { version: environment.version });
      await this.database.merge(badgesPath(user.uid), { newVersion: true });
    };
    void logged(note());
  }

  /** The location that scopes what the user sees. */
  getCurrentActiveLocationLid(): string | null {
    return this.userObject?.activeLocation ?? this.locations.locations[0]?.id ?? null;
  }

  async checkMyGroups(uid: string): Promise<string[]> {
    return (await this.database.readList<GroupMembership>(membershipsPath(uid))).map(({ id }) => id as string);
  }

  async updateUserLastPurchase(): Promise<void> {
    if (this.uid) await this.database.merge(userPath(this.uid), { lastPurchase: new Date() });
  }

  /** Who looks at the screen, for the audience rules. */
  get viewer(): Viewer {
    return {
      platforms: this.platform.platforms(),
      signedIn: this.uid !== null,
      location: this.getCurrentActiveLocationLid(),
      groups: this.mygroups,
    };
  }

  /** Whether a record may be shown to this user, here and on this device. */
  passes(record: Partial<AudienceLists>): boolean {
    return passesAudience(record, this.viewer);
  }

  checkAssetRestrictedPassed(
    platforms: string[] | null,
    authStates: string[] | null,
    availableAt: string[] | null,
    requiredGroups: string[] | null,
    restrictedGroups: string[] | null,
  ): boolean {
    return passesAudience({ platforms, authStates, availableAt, requiredGroups, restrictedGroups }, this.viewer);
  }

  /** Where this user goes home to. Memberships and location are read anew, so that the answer holds right after a sign-in. */
  async returnHomeRoute(uid: string | null): Promise<HomeRouteChoice> {
    const ruled = (by: 'group' | 'location') => this.theme.homepages.some((rule) => rule[by]);
    const quiet = <T>(read: Promise<T>, nothing: T) => read.catch(() => nothing);
    const groups = uid && ruled('group') ? await quiet(this.checkMyGroups(uid), []) : [];
    const record = uid && ruled('location') ? await quiet(this.database.read<UserRecord>(userPath(uid)), null) : null;
    const user = uid ? { groups, activeLocation: record?.activeLocation ?? null } : null;
    const route = homeRoute(this.theme.homepages, this.theme.homepage, user, this.platform.platforms());
    return { route, current: this.router.url };
  }

  /** Answers at the next address that the router recognises; the first question of a run takes the one that the app was opened with. */
  async routeToHomePage(uid: string | null): Promise<HomeRouteChoice> {
    const next = this.openedWith ?? this.nextAddress();
    this.openedWith = null;
    const { url, urlAfterRedirects } = await next;
    // A redirect drops the query, and a visitor with a sign-in link must not be led home.
    const current = !uid && this.asksToSignIn(url) ? url : urlAfterRedirects;
    return { ...(await this.returnHomeRoute(uid)), current };
  }

  private nextAddress(): Promise<RoutesRecognized> {
    return firstValueFrom(this.router.events.pipe(filter((event) => event instanceof RoutesRecognized)));
  }

  private asksToSignIn(url: string): boolean {
    return this.router.parseUrl(url).queryParamMap.has('autoSigninEmail');
  }

  returnSignupRoute(): HomepageRule | null {
    return signupRule(this.theme.homepages);
  }

  async goHome(): Promise<void> {
    await this.nav.navigateRoot(absolute((await this.returnHomeRoute(this.uid)).route));
  }

  /** Goes home and has the bars and the back button treat that route as home. The page before it is forgotten. */
  async makeHome(route?: string): Promise<void> {
    this.theme.homeRoute = absolute(route ?? (await this.returnHomeRoute(this.uid)).route);
    await this.nav.navigateRoot(this.theme.homeRoute, { replaceUrl: true });
  }

  routeTo(route: string): void {
    if (route) void this.nav.navigateForward(route);
  }

  toggleMenu(menu: string): void {
    if (menu === 'feature') void this.menus.open('start');
    if (menu === 'utility') void this.menus.open('end');
  }

  /** An address with `autoSigninEmail` leads a visitor to the sign-in page. It carries nothing further: a password never stands in an address. */
  checkForAutoLoginQueryParams(): void {
    this.signInLinks ??= this.router.events
      .pipe(
        filter((event) => event instanceof NavigationEnd),
        map(({ url }) => url),
        startWith(String(this.router.lastSuccessfulNavigation()?.extractedUrl ?? '')),
        filter((url) => this.asksToSignIn(url)),
      )
      .subscribe(() => void this.nav.navigateRoot('/signin'));
  }

  toLessons(tags: string): void {
    void this.nav.navigateForward(`/lessons/manager/${tags}`);
  }

  async verificationPrompt(): Promise<void> {
    const alert = await this.alerts.create({
      header: 'Welcome to our App!',
      subHeader: 'Please verify your email.',
      message:
        'When you signed up we sent an email verification. It can take a few minutes to arrive. Once you have clicked the link in the email you will automatically be able to access all features in the app.',
      buttons: [
        { text: 'Verify Another Time', role: 'cancel' },
        { text: 'Resend Email', handler: () => void logged(this.signIn.sendVerification()) },
        { text: 'Done', handler: () => void logged(this.noteVerifiedEmail()) },
      ],
    });
    await alert.present();
  }

  /** Marks the user's record once the sign-in service knows the address as verified. */
  async noteVerifiedEmail(): Promise<boolean> {
    if (!(await this.signIn.emailVerified())) return false;
    const user = await this.getCurrentUser();
    if (user && !user.validatedEmail) await this.database.update(userPath(user.uid), { validatedEmail: true });
    return true;
  }

  // ---- Links to what staff create ----

  returnSpecificRoute = (assetType: string, assetId: string): string => placesOf(assetType, assetId, null).specific;
  returnAllSpecificRoute = (assetType: string): string => placesOf(assetType, null, null).all;
  returnContainerRoute = (assetType: string, containerId: string): string => placesOf(assetType, null, containerId).container;
  returnAllContainerRoute = (assetType: string): string => placesOf(assetType, null, null).containers;
  returnAutoMenuLinkIcon = (assetType: string): string | undefined => linkIcon(assetType);
  adjustLinkArray = (pages: MenuEntry[], adjuster: AudienceAdjustment): MenuEntry[] => adjustLinks(pages, adjuster);

  returnRecordConfig(
    kind: MenuAssetType,
    name: string,
    id: string,
    containerName: string | null,
    containerId: string | null,
    recordType: string,
  ): { route: string; name: string; icon: string } | undefined {
    return ownRecordsConfig({ kind, name, id, containerName, containerId }, recordType);
  }

  /** The name of a record's container: the one that staff have just typed, or that of the container with this id. */
  patchCollectionName<T extends Stored>(
    specifiedName: string | null,
    containers: readonly T[],
    containerId: string | null,
    containerTitleProperty: keyof T,
  ): string {
    if (specifiedName) return specifiedName;
    const container = containers.find(({ id }) => id === containerId);
    return container ? (container[containerTitleProperty] as string) : 'Container';
  }

  syncFetchProfileSettings(): Promise<ProfileSettings | null> {
    return this.database.read<ProfileSettings>(PROFILE_SETTINGS.path);
  }

  /** Offers staff a link to a record that they have saved, when no menu leads to it yet. */
  async addToMenu(
    assetId: string,
    assetType: MenuAssetType,
    assetName: string,
    containerId: string | null,
    _containerType: string,
    containerName: string | null,
    assetIcon: string | null,
    omitAddToMenu: boolean,
    offerProfilePage: boolean,
    audience?: Partial<AudienceLists>,
  ): Promise<null> {
    if (omitAddToMenu) return null;
    const record = { kind: assetType, id: assetId, name: assetName, containerId, containerName };
    await (await this.menuTools()).offerLink(record, assetIcon, offerProfilePage, audience);
    return null;
  }

  /** Staff choose which records the members of a user group see. */
  async openUserGroupConfigurer(userGroupId: string, intention = false): Promise<null> {
    await (await this.menuTools()).configureGroup(userGroupId, intention);
    return null;
  }

  /** What waits for staff, with the switches of their own, beside the button that was pressed. */
  async showStaffHelper(event: Event): Promise<void> {
    const load = () => import('../../pages/staff-controls-helper/staff-controls-helper.page').then((m) => m.StaffControlsHelperPage);
    await this.injector.get(Overlays).openPopover(load, {}, event);
  }

  private async menuTools(): Promise<MenuToolsService> {
    return this.injector.get((await import('./menu-tools.service')).MenuToolsService);
  }

  capitalizeFirstLetter(text: string): string {
    return text.charAt(0).toUpperCase() + text.slice(1);
  }
}
