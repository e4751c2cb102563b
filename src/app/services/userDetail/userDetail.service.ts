import { inject, Injectable } from '@angular/core';

import type { Booking } from '../../../records/booking';
import type { CustomerNote } from '../../../records/customer-note';
import type { FormSubmission } from '../../../records/form-submission';
import type { Order } from '../../../records/order';
import { AuthService } from '../auth/auth.service';

/** Hands a record from the list it was tapped in to the page that shows it. The next user of the device gets nothing of it. */
@Injectable({ providedIn: 'root' })
export class UserDetailService {
  selectedOrder: Order | null = null;
  selectedBooking: Booking | null = null;
  selectedFormSubmission: FormSubmission | null = null;
  /** With the customer whose note it is: the page opens it only under his address. */
  editNote: { uid: string; note: CustomerNote } | null = null;

  constructor() {
    inject(AuthService).account.subscribe(
      () => (this.selectedOrder = this.selectedBooking = this.selectedFormSubmission = this.editNote = null),
    );
  }
}
