import { inject, Injectable } from '@angular/core';

import { sequenceCompletionsPath } from '../../../records/sequence-completion';
import type { Stored } from '../../../records/stored';
import { Database } from '../database/database.service';
import { AuthService } from './auth.service';
import { logged } from '../logged';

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

  /** Forms and timer runs leave the memory with the first new account, so that a second one gets none of them. */
  handOverRecords(customer: NewCustomer): void {
    for (const submission of this.auth.unauthFormSubmissions.splice(0))
      void logged(this.submit({ ...submission, ...customer }, customer.uid));
    for (const run of this.auth.unauthSequenceCompletions.splice(0))
      void logged(this.database.add(sequenceCompletionsPath(customer.uid), run));
  }

  /** Staff review a submission unless its form needs no review; the customer's copy has the same id. */
  private async submit(submission: Stored & { form?: { noReview?: boolean | null } | null }, uid: string): Promise<void> {
    const own = `users/${uid}/forms`;
    if (submission.form?.noReview) await this.database.add(own, submission);
    else await this.database.add(own, submission, await this.database.add('formSubmissions', submission));
  }
}
