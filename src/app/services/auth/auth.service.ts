import { inject, Injectable, Injector } from '@angular/core';
import { NavController } from '@ionic/angular/nav-controller';
import { Platform } from '@ionic/angular/platform';
import {
  combineLatest,
  distinctUntilChanged,
  firstValueFrom,
  from,
  map,
  Observable,
  of,
  pairwise,
  ReplaySubject,
  Subscription,
  switchMap,
  tap,
} from 'rxjs';

import type { FormSubmission } from '../../../records/form-submission';
import type { Audience, StoredAudience } from '../../../records/kind';
import type { MenuAssetType } from '../../../records/menu-assets';
import type { CardSource } from '../../../records/payment';
import { PROFILE_SETTINGS, type ProfileSettings } from '../../../records/profile-settings';
import type { SequenceCompletion } from '../../../records/sequence-completion';
import type { Stored } from '../../../records/stored';
import { customerSubscriptionsPath, type Subscription as PaidSubscription } from '../../../records/subscription';
import type { HomepageRule, MenuEntry } from '../../../records/theme';
import { badgesPath, GroupMembership, membershipsPath, type Role, UserBadges, userPath, UserRecord } from '../../../records/user';
import { offeredElsewhere, passesAudience, type Viewer } from '../../../rules/audience';
import { signupRule } from '../../../rules/home-route';
import { servingLocation } from '../../../rules/locations';
import {
  adjustLinks,
  AudienceAdjustment,
  type LinkedRecord,
  containerTitle,
  linkIcon,
  ownRecordsConfig,
  placesOf,
} from '../../../rules/record-links';
import { capitalized } from '../../../rules/text';
import { Database } from '../database/database.service';
import { SignInService } from '../firebase/sign-in.service';
import { LocationService } from '../location/location.service';
import { logged } from '../logged';
import { Overlays } from '../overlays/overlays.service';
import { staffHelper } from '../overlays/windows';
import { PaymentService } from '../payment/payment.service';
import { ThemeService } from '../theme/theme.service';
import { UiFeedbackService } from '../uiFeedback/uiFeedback.service';
import { HomeService, type HomeRouteChoice } from './home.service';
import { LinksService } from './links.service';
import type { MenuToolsService } from './menu-tools.service';
import { UserNotesService } from './user-notes.service';
import { lendState, windowBridge } from './window-bridge';

const DELETED = 'Your account has been deleted. Please contact our staff if you did not expect that.';

/** Stands in place of what can't be shown, and leads on. */
export interface Notice {
  heading: string;
  message: string | null;
  route: string | null;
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
  private readonly nav = inject(NavController);
  private readonly links = inject(LinksService);
  private readonly home = inject(HomeService);
  private readonly notes = inject(UserNotesService);
  private readonly ui = inject(UiFeedbackService);
  private readonly injector = inject(Injector);

  uid: string | null = null;
  userObject: UserRecord | null = null;
  signedIn = false;
  staff = false;
  manager = false;
  director = false;
  developer = false;
  mygroups: string[] = [];
  loadingGroups = true;
  /** The running ones. */
  mySubscriptions: PaidSubscription[] = [];
  loadingSubscriptions = true;
  myPaymentSources: CardSource[] = [];
  loadingPaymentSources = true;
  badges: UserBadges | null = null;
  /** What a visitor tried to open before signing in; the next sign-in leads there. */
  signupRoute: string | null = null;
  /** Filled while nobody is signed in, handed over to a new account. */
  unauthFormSubmissions: FormSubmission[] = [];
  unauthSequenceCompletions: SequenceCompletion[] = [];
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
  /** The location that scopes what the user sees, also where staff deal with customers; null for a visitor. */
  readonly location = combineLatest([this.user, this.locations.changed]).pipe(
    map(([user]) => user && servingLocation(this.locations.locations, user.activeLocation)),
    distinctUntilChanged(),
  );
  private userSub = new Subscription();
  private ownReads = new Subscription();
  /** Whose memberships, badges and subscriptions are open. */
  private following: string | null = null;

  constructor() {
    void this.platform.ready().then(() => this.initializeUserObject());
    // What was opened for one account, above all a payment, is not for the next, whichever window has changed it.
    this.account.pipe(pairwise()).subscribe(([before]) => before && this.injector.get(Overlays).closeAll());
  }

  /** (Re)starts following the sign-in state. */
  initializeUserObject(): void {
    this.userSub.unsubscribe();
    this.closeOwnReads();
    this.userSub = this.signIn.account
      .pipe(
        tap((account) => lendState(account, this.platform.platforms())), // before anything of the user arrives
        switchMap((account) => (account ? this.database.live<UserRecord>(userPath(account.uid)) : of(null))),
      )
      .subscribe((record) => {
        if (record) this.receive(record);
        else this.forget();
        this.user.next(record);
      });
    this.checkVersionOnUser();
  }

  private receive(record: UserRecord): void {
    this.uid = record.uid;
    console.debug(`uid : ${record.uid}`);
    this.userObject = windowBridge.userObject = record;
    this.home.leaveSignInLinks();
    this.signedIn = true;
    if (record.stripeCustomerId) void this.checkLatestCards();
    else Object.assign(this, { myPaymentSources: [], loadingPaymentSources: false });
    if (this.following !== record.uid) this.followOwnRecords(record.uid);
  }

  private forget(): void {
    console.debug('uid: null');
    if (this.uid) {
      void this.endDeleted();
      // What he did before he signed in is not for the next new account.
      this.unauthFormSubmissions = [];
      this.unauthSequenceCompletions = [];
    }
    this.uid = this.userObject = windowBridge.userObject = null;
    this.checkForAutoLoginQueryParams();
    this.signedIn = false;
    this.loadingGroups = this.loadingSubscriptions = false;
    this.closeOwnReads();
  }

  /** His record has gone. The device would go on as if he were signed in, with nothing on his pages, and drop what he sends. */
  private async endDeleted(): Promise<void> {
    if (await this.signIn.accountGone()) await this.ui.presentAlert('Signed Out', null, DELETED);
  }

  private closeOwnReads(): void {
    this.ownReads.unsubscribe();
    this.ownReads = new Subscription();
    this.following = null;
    this.staff = this.manager = this.director = this.developer = false;
    this.mygroups = [];
    windowBridge.groups = [];
    this.mySubscriptions = [];
    this.myPaymentSources = [];
    this.badges = null;
  }

  private followOwnRecords(uid: string): void {
    this.closeOwnReads();
    this.following = uid;
    this.loadingGroups = this.loadingSubscriptions = true;
    this.ownReads.add(this.database.live<UserBadges>(badgesPath(uid)).subscribe((badges) => (this.badges = badges ?? this.badges)));
    this.ownReads.add(this.database.liveList<GroupMembership>(membershipsPath(uid)).subscribe((groups) => this.receiveGroups(groups)));
    this.ownReads.add(
      this.database
        .liveList<PaidSubscription>(customerSubscriptionsPath(uid), { where: [['status', '==', 'active']] })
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
    this.loadingGroups = false;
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

  /** Reloads the saved cards; an answer that comes after a change of user is dropped. Without one the known cards stay: they can still pay. */
  async checkLatestCards(): Promise<null> {
    const { uid } = this;
    const customer = await this.payment.getCustomer().then(null, (error: unknown) => console.error(error));
    if (uid !== this.uid) return null;
    this.loadingPaymentSources = false;
    if (customer) this.myPaymentSources = customer.sources.data;
    return null;
  }

  /** Whoever is signed in at the start has a new version noted. */
  checkVersionOnUser(): void {
    void logged(this.getCurrentUser().then((user) => user && this.notes.noteVersion(user)));
  }

  /** The location that scopes what the user sees. */
  getCurrentActiveLocationLid(): string | null {
    return servingLocation(this.locations.locations, this.userObject?.activeLocation);
  }

  /** The one that serves a customer who has chosen his; he may have lost it since. */
  get chosenLocation(): string | null {
    return this.userObject?.activeLocation ? this.getCurrentActiveLocationLid() : null;
  }

  async checkMyGroups(uid: string): Promise<string[]> {
    return (await this.database.readList<GroupMembership>(membershipsPath(uid))).map(({ id }) => id as string);
  }

  async updateUserLastPurchase(): Promise<void> {
    if (this.uid) await this.notes.notePurchase(this.uid);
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
  passes(record: StoredAudience): boolean {
    return passesAudience(record, this.viewer);
  }

  /** Why a record is not for this user; null when it is. A place can be changed, so that reason comes before what staff have written. */
  refusal(record: StoredAudience & Partial<Pick<Audience, 'restrictedMessage' | 'restrictedRoute'>>): Notice | null {
    const { viewer } = this;
    if (passesAudience(record, viewer)) return null;
    const places = offeredElsewhere(record, viewer).flatMap((id) => this.locations.returnLocationObjectFromId(id)?.name ?? []);
    const { restrictedMessage: message = null, restrictedRoute: route = null } = record;
    if (!places.length) return { heading: 'Restricted', message, route };
    const [first, to] = viewer.signedIn ? ['Press', '/location'] : ['Sign in', '/signin'];
    return { heading: 'Restricted', message: `Only at ${places.join(' or ')}. ${first} to change your location.`, route: to };
  }

  // ---- Where people are led ----

  returnHomeRoute = (uid: string | null): Promise<HomeRouteChoice> => this.home.choose(uid);
  routeToHomePage = (uid: string | null): Promise<HomeRouteChoice> => this.home.chooseAtNextAddress(uid);
  returnSignupRoute = (): HomepageRule | null => signupRule(this.theme.homepages);
  goHome = (): Promise<void> => this.home.go(this.uid);
  makeHome = (route?: string): Promise<void> => this.home.make(this.uid, route);
  checkForAutoLoginQueryParams = (): void => this.home.watchSignInLinks();

  routeTo(route: string): void {
    if (route) void this.links.follow(route);
  }

  async noteVerifiedEmail(): Promise<boolean> {
    return this.notes.noteVerifiedEmail(await this.getCurrentUser());
  }

  // ---- Links to what staff create ----

  /** The name of a record's container: the one that staff have just typed, or that of the container with this id. */
  patchCollectionName<T extends Stored>(
    specifiedName: string | null,
    containers: readonly T[],
    containerId: string | null,
    containerTitleProperty: keyof T,
  ): string {
    return specifiedName || containerTitle(containers, containerId, containerTitleProperty);
  }

  /** Offers staff a link to a record that they have saved, when no menu leads to it yet. */
  async addToMenu(record: LinkedRecord, icon: string | null, offerProfilePage: boolean, audience?: StoredAudience): Promise<void> {
    await (await this.menuTools()).offerLink(record, icon, offerProfilePage, audience);
  }

  /** Staff choose which records the members of a user group see. */
  async openUserGroupConfigurer(userGroupId: string, intention = false): Promise<null> {
    await (await this.menuTools()).configureGroup(userGroupId, intention);
    return null;
  }

  /** What waits for staff, with the switches of their own, beside the button that was pressed. */
  async showStaffHelper(event: Event): Promise<void> {
    await this.injector.get(Overlays).openPopover(staffHelper, {}, event);
  }

  private async menuTools(): Promise<MenuToolsService> {
    return this.injector.get((await import('./menu-tools.service')).MenuToolsService);
  }

  // ---- @public: agreed names that no screen asks for yet ----

  checkAssetRestrictedPassed(
    platforms: string[] | null,
    authStates: string[] | null,
    availableAt: string[] | null,
    requiredGroups: string[] | null,
    restrictedGroups: string[] | null,
  ): boolean {
    return passesAudience({ platforms, authStates, availableAt, requiredGroups, restrictedGroups }, this.viewer);
  }

  toggleMenu = (menu: string): void => this.links.openMenu(menu);

  toLessons(tags: string): void {
    void this.nav.navigateForward(`/lessons/manager/${tags}`);
  }

  async verificationPrompt(): Promise<void> {
    void this.notes.askToVerify(() => this.noteVerifiedEmail());
  }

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

  syncFetchProfileSettings(): Promise<ProfileSettings | null> {
    return this.database.read<ProfileSettings>(PROFILE_SETTINGS.path);
  }

  capitalizeFirstLetter = capitalized;
}
