/*
 * Finds customers in one of six ways, chosen by the address under which the page was opened, and
 * holds the result for the template. Five of the ways go through the payment service: find asks
 * for uids, exchanges them for users and stores the list, unless a newer search has begun. The
 * sixth, by last purchase, puts a query into a subject from which a live list is fed straight from
 * the database. Both results are cleared when the account changes.
 */
import { Component, DestroyRef, inject } from '@angular/core';
import { takeUntilDestroyed } from '@angular/core/rxjs-interop';
import { ActivatedRoute, Router } from '@angular/router';
import { BehaviorSubject, skip, Subscription } from 'rxjs';

import { CONTENT } from '../../../records/content';
import type { Sent } from '../../../records/cloud-routes';
import type { Stored } from '../../../records/stored';
import { type UserRecord, USERS } from '../../../records/user';
import { addDays } from '../../../rules/time';
import { latest, type Listed } from '../../components/latest/latest';
import { titleCase } from '../../components/pipes/capitals';
import { AuthService } from '../../services/auth/auth.service';
import { Database } from '../../services/database/database.service';
import { GroupsService } from '../../services/groups/groups.service';
import { PaymentService } from '../../services/payment/payment.service';
import { RewardProgramsService } from '../../services/rewardPrograms/rewardPrograms.service';
import { UiFeedbackService } from '../../services/uiFeedback/uiFeedback.service';

/** Each segment by the first words of its address. */
const MODES = {
  group: { address: '/usergroups/manager/members', title: 'Group', heading: 'Members' },
  timeinactive: { address: '/timeInactiveAnalysis', title: 'Time InActive', heading: 'Users Inactive Within' },
  lastpurchase: { address: '/lastPurchaseAnalysis', title: 'Last Purchase', heading: 'No Purchase Within' },
  engagement: { address: '/contentEngagement', title: 'Content Engagement', heading: 'Engagement with' },
  rewards: { address: '/rewardActivity', title: 'Rewards', heading: 'Users With Accumulated Rewards' },
  cart: { address: '/cartItemAnalysis', title: 'Abandoned Cart', heading: 'Users with Products in Cart' },
} as const;
type Mode = keyof typeof MODES;

/**
 * The few fields of a user that the list needs, in the form in which the cloud sends them.
 */
type ListedUser = Pick<Sent<UserRecord>, 'uid' | 'photo' | 'firstName' | 'lastName' | 'email'>;

/** Staff find a set of customers and go on to each of them. */
@Component({ standalone: false, templateUrl: './user-staff-manage-groups-members.page.html' })
export class UserStaffManageGroupsMembersPage {
  readonly groups = inject(GroupsService);
  readonly rewards = inject(RewardProgramsService);
  private readonly database = inject(Database);
  private readonly payment = inject(PaymentService);
  private readonly ui = inject(UiFeedbackService);
  private readonly destroyed = inject(DestroyRef);
  /** The record that the address names, if any. */
  private readonly preset = presetOf(inject(ActivatedRoute).snapshot.params);

  /**
   * Must stand above the heading, which reads it: field initialisers run from top to bottom.
   */
  readonly mode = modeOf(inject(Router).url);
  readonly heading = MODES[this.mode].heading;
  /**
   * The same value from the address also fills contentId and rewardId below, as each mode reads
   * just its own. The preset itself never changes, so the title stays when another group is chosen
   * here.
   */
  gid = this.preset;
  days = 100;
  contentId = this.preset;
  engagementDate: Date | null = null;
  engagementTime = 0;
  rewardId = this.preset;
  lowerNumber = 0;
  upperNumber = 10;
  allContent: Stored[] = [];

  loadingUids = false;
  /** Null until a first search has been answered. */
  uidExchangedUsers: ListedUser[] | null = null;
  /** Whom the database itself can find: of a large business most customers, so they are listed in steps. */
  readonly asked = new BehaviorSubject<Listed | null>(null);
  readonly found = latest<UserRecord>(this.asked);
  /** The present search: an answer to an older one comes too late. */
  private search = new Subscription();

  constructor() {
    if (this.mode === 'engagement') this.getContent();
    // A group named in the address is searched for at once; the other modes wait until someone
    // asks.
    if (this.mode === 'group' && this.gid) void this.find();
    // Reads the field when the page goes, so it closes the latest search and not the empty one set
    // at the start.
    this.destroyed.onDestroy(() => this.search.unsubscribe());
    // Another tab may change who is signed in.
    inject(AuthService)
      .account.pipe(skip(1), takeUntilDestroyed())
      .subscribe(() => {
        // The list belongs to whoever asked for it. The first account that arrives is skipped, so
        // the clearing starts with the second.
        this.uidExchangedUsers = null;
        this.asked.next(null);
      });
  }

  get title(): string {
    // Looks up the group from the address. If it is found as 'gold' the title is 'Gold Group'; if
    // not, the trim takes away the space in front of 'Group'.
    const named = this.mode === 'group' ? this.groups.returnGroup(this.preset)?.name : null;
    return titleCase(`${named ?? ''} ${MODES[this.mode].title}`.trim());
  }

  /** Whether the group, content or programme of the search has been chosen. */
  get chosen(): boolean {
    const needed = { group: this.gid, engagement: this.contentId, rewards: this.rewardId };
    // A mode that is not in the table needs no choice, so cart gives true at once, while group
    // with a null gid gives false.
    return !(this.mode in needed) || !!needed[this.mode as keyof typeof needed];
  }

  async find(): Promise<void> {
    // This way needs neither the loading flag nor a search object: a new query in the subject
    // replaces the former one.
    if (this.mode === 'lastpurchase') return this.asked.next(this.noPurchaseWithin());
    this.search.unsubscribe();
    // The local name ties this call to its own search, while the field moves on with the next
    // call. A subscription serves here as a mere flag: once it is closed, the call that made it is
    // out of date.
    const search = (this.search = new Subscription());
    this.loadingUids = true;
    // Stores nothing if the search was closed meanwhile. A failure skips this step, so the former
    // list stays on the page.
    const work = this.segment(this.mode).then((users) => !search.closed && (this.uidExchangedUsers = users));
    await this.ui.report(work);
    // An older search must not end the loading state of a newer one that is still waiting.
    if (!search.closed) this.loadingUids = false;
  }

  private async segment(mode: Exclude<Mode, 'lastpurchase'>): Promise<ListedUser[]> {
    const { payment } = this;
    // The entries are functions so that just the chosen request is sent; with plain calls here all
    // five would start.
    const calls = {
      group: () => payment.getUsersByGroup(this.gid ?? ''),
      timeinactive: () => payment.getUsersLastActiveBefore(this.days),
      engagement: () => payment.getUsersEngagement(this.contentId ?? '', this.engagementTime, this.engagementDate),
      rewards: () => payment.getUsersRewards(this.rewardId ?? '', this.lowerNumber, this.upperNumber),
      cart: () => payment.getUsersCart(),
    };
    // Two trips, one after the other: the first gives uids such as 'liam' and 'priya', the second
    // the users behind them.
    return payment.exchangeUidsForUsers(await calls[mode]());
  }

  /** Who never bought anything has no such time and is not found. The database refuses times before the year 1. */
  private noPurchaseWithin(): Listed {
    // The cap is about a hundred years. With 100 days the limit lies 100 days back; with 1,000,000
    // it would fall before the year 1, so 36,500 is used.
    const before = addDays(new Date(), -Math.min(this.days, 36_500));
    return { path: USERS, where: [['lastPurchase', '<', before]], orderBy: ['lastPurchase'], limit: 40, counted: true };
  }

  /**
   * Called in the engagement mode alone. The list stays live until the page is destroyed.
   */
  private getContent(): void {
    this.database
      .liveList(CONTENT.path, { orderBy: ['index'] })
      .pipe(takeUntilDestroyed(this.destroyed))
      .subscribe((content) => (this.allContent = content));
  }
}

/**
 * Compares beginnings, so an address may go on after the listed part: '/rewardActivity/x' gives
 * rewards. An address that fits none counts as group. This constant may stand below the class
 * because it is first used when a page is built.
 */
const modeOf = (url: string): Mode => (Object.keys(MODES) as Mode[]).find((mode) => url.startsWith(MODES[mode].address)) ?? 'group';

/**
 * Takes the first parameter whatever it is called: { gid: 'gold' } gives 'gold', while no
 * parameter at all or the word 'search' gives null.
 */
const presetOf = (params: Record<string, string>): string | null => {
  const [id = 'search'] = Object.values(params);
  return id === 'search' ? null : id;
};
