import { Component, inject } from '@angular/core';
import { takeUntilDestroyed } from '@angular/core/rxjs-interop';
import { NavController } from '@ionic/angular/nav-controller';
import { Platform } from '@ionic/angular/platform';

import { environment } from '../../../environments/environment';
import type { AppLinkRecord } from '../../../records/app-link';
import { staffNotices } from '../../../records/notification-program';
import type { StaffDisplayRecord } from '../../../records/staff-display';
import { PROVIDER_WEBHOOKS } from '../../../records/subscription-payment';
import { type GroupMembership, roleMembership, userPath } from '../../../records/user';
import { AuthService } from '../../services/auth/auth.service';
import { Database } from '../../services/database/database.service';
import { CopiesService } from '../../services/device/copies.service';
import { Device } from '../../services/device/device.service';
import { GroupsService } from '../../services/groups/groups.service';
import { LocationService } from '../../services/location/location.service';
import { logged } from '../../services/logged';
import { modalResult } from '../../services/overlays/modal-result';
import { StaffDisplayService } from '../../services/staffDisplay/staffDisplay.service';
import { ZuvoService } from '../../services/zuvo/zuvo.service';

/** Open tasks are read, and counted, up to here. */
const MANY = 10;

interface Waiting extends Partial<StaffDisplayRecord> {
  openTasks: number;
}

interface Desk {
  label: string;
  route: string;
  counts(waiting: Waiting): (number | string | undefined)[] | undefined;
}

const PAYMENTS = '/subscriptions/subscription-payment-manager';
const DESKS: Desk[] = [
  { label: 'New Users', route: '/controls/users', counts: (waiting) => [waiting.newCustomers] },
  { label: 'User Tasks', route: '/controls/crm', counts: ({ openTasks }) => [openTasks < MANY ? openTasks : `${MANY}+`] },
  { label: 'Orders', route: '/purchases/manager', counts: (waiting) => waiting.orderStatus },
  {
    label: 'Bookings',
    route: '/bookings/manager',
    counts: (waiting) => [waiting.bookingRequest, waiting.bookingConfirmed, waiting.bookingCancelled],
  },
  { label: 'New Subscriptions', route: '/subscriptions/manager', counts: (waiting) => [waiting.newSubscriptions] },
  { label: 'Subscription Payments', route: PAYMENTS, counts: (waiting) => waiting.subscriptionPaymentStatus },
  { label: 'Form Submissions', route: '/form-review', counts: (waiting) => waiting.formStatus },
  { label: 'Chat Messages', route: '/supportStaffIndex', counts: (waiting) => [waiting.newCustomerSupportMessages] },
  { label: 'Feedback', route: '/feedback/manager', counts: (waiting) => [waiting.newFeedback, waiting.reviewedFeedback] },
  { label: 'Reports', route: '/controls/reports', counts: () => [] },
];

/** What staff need at hand, whatever they are working on: what waits for them, the app's short addresses and their own switches. */
@Component({ standalone: false, templateUrl: './staff-controls-helper.page.html', styleUrl: './staff-controls-helper.page.scss' })
export class StaffControlsHelperPage {
  readonly result = modalResult();
  readonly auth = inject(AuthService);
  readonly locations = inject(LocationService);
  readonly zuvo = inject(ZuvoService);
  private readonly groups = inject(GroupsService);
  private readonly display = inject(StaffDisplayService);
  private readonly database = inject(Database);
  private readonly copies = inject(CopiesService);
  private readonly device = inject(Device);
  private readonly nav = inject(NavController);

  readonly dataManagement = 'controls/datamanagement';
  readonly desktop = inject(Platform).is('desktop');
  readonly version = environment.version;
  private openTasks = 0;
  private paymentsReported = false;
  /** Whether the clipboard took the link with this id, until that has been read. */
  readonly copied = new Map<string | null, boolean>();

  constructor() {
    void logged(this.zuvo.getLinks());
    this.database
      .liveList(PROVIDER_WEBHOOKS, { limit: 1 })
      .pipe(takeUntilDestroyed())
      .subscribe((hooks) => (this.paymentsReported = hooks.length > 0));
    this.database
      .liveList('staffTasks', { everywhere: true, where: [['complete', '==', false]], orderBy: ['dueTime'], limit: MANY })
      .pipe(takeUntilDestroyed())
      .subscribe((tasks) => (this.openTasks = tasks.length));
  }

  /** Where something may wait, with the numbers of it: all of a desk's, or none while they are all zero. */
  get rows(): { label: string; route: string; badges: (number | string)[] }[] {
    const waiting = { ...this.display.staffDisplay, openTasks: this.openTasks };
    return DESKS.filter(({ route }) => route !== PAYMENTS || this.paymentsReported).map(({ label, route, counts }) => {
      const badges = (counts(waiting) ?? []).map((count) => count ?? 0);
      return { label, route, badges: badges.some(Boolean) ? badges : [] };
    });
  }

  async dismissRoute(route: string): Promise<void> {
    await this.result.close();
    await this.nav.navigateForward(route);
  }

  async linkToClipboard(link: AppLinkRecord): Promise<void> {
    this.copied.delete(link.id);
    this.copied.set(link.id, await this.copies.copy(this.zuvo.addressOf(link)));
  }

  openLink(link: AppLinkRecord): void {
    void this.device.openWindow(this.zuvo.addressOf(link));
  }

  checkIfInGroup(id: string): boolean {
    return this.auth.mygroups.includes(id);
  }

  toggleStaffNotification(location: string | null): void {
    if (location) this.toggle(staffNotices(location));
  }

  toggleDev(): void {
    if (this.checkIfInGroup('director')) this.toggle(roleMembership('developer'));
  }

  /** The switches show what is stored, so a refused change is seen by its absence. */
  private toggle(membership: GroupMembership): void {
    const { uid } = this.auth;
    const { id } = membership;
    if (!uid || !id) return;
    const work = this.checkIfInGroup(id) ? this.groups.removeMember(uid, id) : this.groups.addMember(uid, membership);
    void logged(work);
  }

  isActiveLocation(location: string | null): boolean {
    return this.auth.userObject?.activeLocation === location;
  }

  setActiveLocation(activeLocation: string | null): void {
    const { uid } = this.auth;
    if (uid) void logged(this.database.update(userPath(uid), { activeLocation }));
  }
}
