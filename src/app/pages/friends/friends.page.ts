import { Component, inject } from '@angular/core';
import { takeUntilDestroyed } from '@angular/core/rxjs-interop';
import { ActivatedRoute, Router } from '@angular/router';
import { combineLatest } from 'rxjs';

import type { FriendEntry, FriendStatus } from '../../../records/friend';
import { isEmail } from '../../../rules/email';
import { AuthService } from '../../services/auth/auth.service';
import { FcmService } from '../../services/fcm/fcm.service';
import { PaymentService } from '../../services/payment/payment.service';
import { reasonOf, UiFeedbackService } from '../../services/uiFeedback/uiFeedback.service';

/** Each list with the status that it shows. */
const LISTS: Record<string, FriendStatus> = { confirmed: 'confirmed', requests: 'request', requested: 'requested' };

/** Friends, requests in both directions, and a form to ask somebody. Friendships live on the server alone. */
@Component({ standalone: false, templateUrl: './friends.page.html' })
export class FriendsPage {
  private readonly auth = inject(AuthService);
  private readonly payment = inject(PaymentService);
  private readonly router = inject(Router);
  private readonly ui = inject(UiFeedbackService);

  mode = 'confirmed';
  loading = false;
  requestEmail = '';
  allfriends: FriendEntry[] = [];

  constructor() {
    // Another tab may change who is signed in.
    combineLatest([inject(ActivatedRoute).queryParamMap, this.auth.account])
      .pipe(takeUntilDestroyed())
      .subscribe(([query, uid]) => {
        this.mode = query.get('mode') ?? 'confirmed';
        this.allfriends = [];
        if (uid) void this.fetchFriends();
      });
    inject(FcmService)
      .shownNews.pipe(takeUntilDestroyed())
      .subscribe(() => void this.fetchFriends());
  }

  /** The address follows: a message is shown in the list that it names, or as a toast over any other. */
  show(mode: string): void {
    this.mode = mode;
    void this.router.navigate([], { queryParams: { mode }, replaceUrl: true });
  }

  get shown(): FriendEntry[] {
    return this.allfriends.filter(({ status }) => status === LISTS[this.mode]);
  }

  async fetchFriends(): Promise<void> {
    this.loading = true;
    try {
      this.allfriends = await this.payment.friendsGet();
    } catch (error) {
      console.error(error);
    }
    this.loading = false;
  }

  isValidEmail(): { valid: boolean; message: string } {
    const no = (message: string) => ({ valid: false, message });
    const email = this.requestEmail.toLowerCase();
    if (!email) return no('Enter an email address.');
    if (email === this.auth.userObject?.email) return no('Cannot become friends with yourself.');
    if (!isEmail(email)) return no('Email address is invalid.');
    const known = this.allfriends.find((friend) => friend.email === email);
    return known ? no(`You already have a friend ${known.status}  with this email.`) : { valid: true, message: '' };
  }

  async addFriend(): Promise<void> {
    const done = await this.attempt(this.payment.addFriend(this.requestEmail), (reason) =>
      reason.includes('not found')
        ? 'An error occurred. Cannot add friend.Not users found with this email address'
        : 'An error occurred. Cannot add friend.',
    );
    if (!done) return;
    const message = 'Friend request sent. Once your friend request is accepted you will recieve a notification.';
    void this.ui.presentAlert('Done', null, message);
    await this.fetchFriends();
  }

  async confirmFriend(uid: string): Promise<void> {
    const done = await this.attempt(this.payment.friendConfirm(uid), () => 'An error occurred. Cannot confirm friend request.');
    if (done) await this.follow('Confirmed', 'Friend request confimed.');
  }

  async deleteFriend(uid: string): Promise<void> {
    if (!(await this.ui.confirmDelete('friend'))) return;
    const done = await this.attempt(this.payment.friendDelete(uid), () => 'An error occurred. Cannot delete friend.');
    if (done) await this.follow('Deleted', 'Friend deleted.');
  }

  private async attempt(call: PromiseLike<unknown>, failure: (reason: string) => string): Promise<boolean> {
    try {
      await this.ui.busy(call);
      return true;
    } catch (error) {
      console.error(error);
      await this.ui.presentAlert('Error', null, failure(reasonOf(error)));
      return false;
    }
  }

  private async follow(title: string, message: string): Promise<void> {
    void this.ui.presentAlert(title, null, message);
    this.show('confirmed');
    await this.fetchFriends();
  }
}
