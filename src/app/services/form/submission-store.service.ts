import { inject, Injectable } from '@angular/core';
import { filter, firstValueFrom, timeout } from 'rxjs';

import { customerFormsPath, type FormSubmission } from '../../../records/form-submission';
import type { UserRecord } from '../../../records/user';
import { same } from '../../../rules/same';
import {
  draftQuery,
  isSubmission,
  limitQuery,
  NO_LIMITS,
  type ReachedLimits,
  reachedLimits,
  stamped,
  submissionCopies,
  type SubmissionWay,
} from '../../../rules/submissions';
import { AuthService } from '../auth/auth.service';
import { Database } from '../database/database.service';
import { SignInService } from '../firebase/sign-in.service';
import { NO_CONNECTION } from '../uiFeedback/uiFeedback.service';
import { FormOutbox } from './form-outbox.service';
import { FormService } from './form.service';

/** How long a form waits for the record of who is signed in. */
const PATIENCE = 10_000;

/** The one place where submissions are written, and where the customer's earlier ones are looked up. */
@Injectable({ providedIn: 'root' })
export class SubmissionStore {
  private readonly database = inject(Database);
  private readonly signIn = inject(SignInService);
  private readonly auth = inject(AuthService);
  private readonly forms = inject(FormService);
  private readonly outbox = inject(FormOutbox);

  /** All copies under one id, and none without the others. */
  async write(submission: FormSubmission, way: SubmissionWay): Promise<void> {
    const record = way === 'signup' ? submission : await this.stamp(submission);
    const id = (way !== 'staff' && (await this.draftId(submission))) || this.database.newId();
    await this.outbox.send(id, (await firstValueFrom(this.signIn.account))?.uid ?? '', submissionCopies(record, way, id));
  }

  /** A draft that was open on two devices may have been sent from the other one, which must stay as it is. */
  private draftId({ id, uid }: FormSubmission): Promise<string | null> {
    return unlessFailed(null, async () => {
      const stored = id && uid ? await this.database.read<FormSubmission>(`${customerFormsPath(uid)}/${id}`) : null;
      return stored?.submitted === false ? id : null;
    });
  }

  /** Keeps what a visitor has sent until there is an account that takes it over, or the app ends. */
  async hold(submission: FormSubmission): Promise<void> {
    this.auth.unauthFormSubmissions.push(structuredClone(await this.stamp(submission)));
  }

  private async stamp(submission: FormSubmission): Promise<FormSubmission> {
    return stamped(submission, await firstValueFrom(this.forms.settings), new Date());
  }

  /** Null only for who is signed out by the word of the sign-in service: a record that is still on its way is waited for. */
  async customer(): Promise<UserRecord | null> {
    const account = await firstValueFrom(this.signIn.account);
    if (!account) return null;
    const arrived = this.auth.user.pipe(
      filter((user) => user?.uid === account.uid),
      timeout({ first: PATIENCE }),
    );
    return firstValueFrom(arrived).catch(() => {
      throw new Error(NO_CONNECTION);
    });
  }

  /** Puts the last draft in place of the form, unless somebody has begun to answer meanwhile. Says whether it did. */
  loadDraft(submission: FormSubmission): Promise<boolean> {
    const answers = () => submission.form.items.map(({ value }) => value);
    const before = structuredClone(answers());
    return unlessFailed(false, async () => {
      const { form, formId } = submission;
      const user = form.type === 'submit' ? null : await this.customer();
      if (!user) return false;
      const [draft] = await this.database.readList<FormSubmission>(customerFormsPath(user.uid), draftQuery(formId));
      if (!draft || !isSubmission(draft) || !same(before, answers())) return false;
      Object.assign(submission, { id: draft.id, form: draft.form });
      return true;
    });
  }

  /** Whether the user has sent the form as often as it allows. Visitors have no limit. */
  limitsReached({ form, formId }: FormSubmission): Promise<ReachedLimits> {
    return unlessFailed(NO_LIMITS, async () => {
      const query = limitQuery(form, formId);
      const user = query && (await this.customer());
      return user ? reachedLimits(form, await this.database.readList(customerFormsPath(user.uid), query), new Date()) : NO_LIMITS;
    });
  }
}

/** Without a connection a form can be filled all the same. */
async function unlessFailed<T>(otherwise: T, work: () => Promise<T>): Promise<T> {
  try {
    return await work();
  } catch (error) {
    console.error(error);
    return otherwise;
  }
}
