import { inject, Injectable } from '@angular/core';

import type { Booking } from '../../../records/booking';
import type { CustomerNote } from '../../../records/customer-note';
import type { FormSubmission } from '../../../records/form-submission';
import type { Order } from '../../../records/order';
import type { Subscription } from '../../../records/subscription';
import type { SubscriptionPayment } from '../../../records/subscription-payment';
import type { UserRecord } from '../../../records/user';
import { AuthService } from '../auth/auth.service';
import { keepInTab, keptInTab } from '../device/tab-memory';

const KEPT = 'opened records';

/**
 * Hands a record from the list it was tapped in to the page that shows it, and again when that page is reloaded. The next user of the device
 * gets nothing of it.
 */
@Injectable({ providedIn: 'root' })
export class UserDetailService {
  /** The customer's page shows him at once, and follows his record from there. */
  userForStaffDetail: UserRecord | null = null;
  selectedOrder: Order | null = null;
  selectedBooking: Booking | null = null;
  selectedSubscription: Subscription | null = null;
  selectedSubscriptionPayment: SubscriptionPayment | null = null;
  selectedFormSubmission: FormSubmission | null = null;
  /** With the customer whose note it is: the page opens it only under his address. */
  editNote: { uid: string; note: CustomerNote } | null = null;

  constructor() {
    const nothing = { ...this };
    const kept = keptInTab<{ uid?: string | null; records: typeof nothing }>(KEPT);
    let owner = kept?.uid;
    Object.assign(this, kept?.records);
    inject(AuthService).account.subscribe((uid) => {
      if (uid !== owner) Object.assign(this, nothing);
      owner = uid;
    });
    window.addEventListener('pagehide', () => keepInTab(KEPT, { uid: owner, records: { ...this } }));
  }
}
