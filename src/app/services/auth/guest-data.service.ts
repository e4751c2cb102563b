import { inject, Injectable } from '@angular/core';

import { sequenceCompletionsPath } from '../../../records/sequence-completion';
import { Database } from '../database/database.service';
import { SubmissionStore } from '../form/submission-store.service';
import { logged } from '../logged';
import { AuthService } from './auth.service';

/** Who a guest turned out to be, as the records for staff say it. */
export interface NewCustomer {
  uid: string;
  email: string;
  name: string;
  profileImage: string;
  location: string | null;
}

/** Moves what somebody did before signing in to the account; the cart moves by itself. A record whose write fails is lost for it, and nobody is told. */
@Injectable({ providedIn: 'root' })
export class GuestDataService {
  private readonly database = inject(Database);
  private readonly auth = inject(AuthService);
  private readonly submissions = inject(SubmissionStore);

  /** Forms and timer runs leave the memory with the first new account, so that a second one gets none of them. */
  handOverRecords(customer: NewCustomer): void {
    for (const submission of this.auth.unauthFormSubmissions.splice(0))
      void logged(this.submissions.write({ ...submission, ...customer }, 'signup'));
    for (const run of this.auth.unauthSequenceCompletions.splice(0))
      void logged(this.database.add(sequenceCompletionsPath(customer.uid), run));
  }
}
