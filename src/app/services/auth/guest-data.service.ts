import { inject, Injectable } from '@angular/core';

import type { FormSubmission } from '../../../records/form-submission';
import { sequenceCompletionsPath } from '../../../records/sequence-completion';
import { answersOf } from '../../../rules/typed-answers';
import { Database } from '../database/database.service';
import { SubmissionStore } from '../form/submission-store.service';
import { TypedAnswersService } from '../form/typed-answers.service';
import { logged } from '../logged';
import { reasonOf, UiFeedbackService } from '../uiFeedback/uiFeedback.service';
import { AuthService } from './auth.service';

/** Who a guest turned out to be, as the records for staff say it. */
export interface NewCustomer {
  uid: string;
  email: string;
  name: string;
  profileImage: string;
  location: string | null;
}

/** Moves what somebody did before signing in to the account; the cart moves by itself. */
@Injectable({ providedIn: 'root' })
export class GuestDataService {
  private readonly database = inject(Database);
  private readonly auth = inject(AuthService);
  private readonly submissions = inject(SubmissionStore);
  private readonly typed = inject(TypedAnswersService);
  private readonly ui = inject(UiFeedbackService);

  /** Forms and timer runs leave the memory with the first new account, so that a second one gets none of them. */
  handOverRecords(customer: NewCustomer): void {
    for (const submission of this.auth.unauthFormSubmissions.splice(0)) void this.handOver({ ...submission, ...customer });
    for (const run of this.auth.unauthSequenceCompletions.splice(0))
      void logged(this.database.add(sequenceCompletionsPath(customer.uid), run));
  }

  /** The answers of a refused form wait in it for the customer. */
  private async handOver(submission: FormSubmission & NewCustomer): Promise<void> {
    try {
      await this.submissions.write(submission, 'signup');
    } catch (error) {
      console.error(error);
      const { form, formId, uid } = submission;
      this.typed.keep(formId, uid, answersOf(form.items));
      const told = `"${form.name}" was not sent: ${reasonOf(error)} Your answers are still in the form.`;
      await this.ui.presentToastWithOptions(told, true, 'Ok');
    }
  }
}
