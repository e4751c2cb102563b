import { inject, Injectable } from '@angular/core';
import { Router } from '@angular/router';
import { firstValueFrom } from 'rxjs';

import type { FormSubmission } from '../../../records/form-submission';
import type { UserRecord } from '../../../records/user';
import { customerOf, multiplierOf, routeAfterForm, thanksForForm } from '../../../rules/submissions';
import { thanksMessage } from '../../../rules/thanks';
import { AnalyticsService } from '../analytics/analytics.service';
import { AuthService } from '../auth/auth.service';
import { LinksService } from '../auth/links.service';
import { SignInService } from '../firebase/sign-in.service';
import { GroupsService } from '../groups/groups.service';
import { logged } from '../logged';
import { oneAtATime } from '../one-at-a-time';
import { pageOf } from '../page-address';
import { RewardProgramsService } from '../rewardPrograms/rewardPrograms.service';
import { TimerService } from '../timer/timer.service';
import { MUST_SIGN_IN, UiFeedbackService } from '../uiFeedback/uiFeedback.service';
import { SubmissionStore } from './submission-store.service';

/**
 * What a filled form does, and what it brings its customer. The operations say themselves why they were refused and answer whether they were
 * accepted; until then the form stays as it was filled.
 */
@Injectable({ providedIn: 'root' })
export class SubmissionsService {
  private readonly store = inject(SubmissionStore);
  private readonly signIn = inject(SignInService);
  private readonly auth = inject(AuthService);
  private readonly groups = inject(GroupsService);
  private readonly rewards = inject(RewardProgramsService);
  private readonly timer = inject(TimerService);
  private readonly analytics = inject(AnalyticsService);
  private readonly ui = inject(UiFeedbackService);
  private readonly links = inject(LinksService);
  private readonly router = inject(Router);
  private readonly once = oneAtATime();

  /** Sends a form, or keeps it until the visitor signs up. The next submission of the same form is then a new one. */
  async submit(submission: FormSubmission): Promise<boolean> {
    const accepted = await this.once(async () => {
      const { form, formId } = submission;
      void logged(this.groups.join(form.addToGroupOnComplete));
      this.analytics.sendEvent('form_submission', formId, null, null, { form_id: formId });
      // Such a form has no button for it: a number that was counted up may have sent it.
      const asked = form.type === 'static' && (await firstValueFrom(this.signIn.account));
      if (asked && !(await this.ui.confirm(form.submitCta || 'Submit', 'Are you sure you want to proceed?', 'Okay'))) return false;
      return this.ui.report(this.ui.busy(this.send({ ...submission, submitted: true })), this.saidHere(submission, thanksMessage('form')));
    });
    if (accepted) submission.id = null;
    return accepted ?? false;
  }

  /** Keeps the answers for later. They stay on the form, and saving it again makes another draft unless it was one already. */
  async saveDraft(submission: FormSubmission): Promise<boolean> {
    const saved = await this.once(() => {
      void logged(this.groups.join(submission.form.addToGroupOnComplete));
      return this.ui.report(this.ui.busy(this.keep(submission)), this.saidHere(submission, 'Saved'));
    });
    return saved ?? false;
  }

  /** Staff send a form that they have filled for a customer. It comes to their own desk. */
  async enterFor(customer: UserRecord, submission: FormSubmission): Promise<boolean> {
    const location = submission.location ?? this.auth.getCurrentActiveLocationLid();
    const filed = { ...submission, ...customerOf(customer), location, submitted: true };
    return (await this.once(() => this.ui.report(this.ui.busy(this.store.write(filed, 'staff')), 'Form submitted'))) ?? false;
  }

  private async send(submission: FormSubmission): Promise<void> {
    const user = await this.store.customer();
    if (!user) return this.store.hold(submission);
    await this.store.write(this.from(user, submission), 'submit');
    this.reward(submission, user.uid, submission.form.rewardStamps);
  }

  private async keep(submission: FormSubmission): Promise<void> {
    const user = await this.store.customer();
    if (!user) throw new Error(MUST_SIGN_IN);
    await this.store.write(this.from(user, submission), 'draft');
    this.reward(submission, user.uid, submission.form.rewardStampsSave);
  }

  /** As the customer is known now: when the form was opened he may not have been signed in. */
  private from(user: UserRecord, submission: FormSubmission): FormSubmission {
    return { ...submission, ...customerOf(user), location: this.auth.getCurrentActiveLocationLid() };
  }

  private reward({ form, formId }: FormSubmission, uid: string, units: number): void {
    const by = multiplierOf(form);
    this.rewards.checkEarners('form', formId, null, by, uid);
    void this.rewards.addStamps(form.rewardPrograms, uid, (units || 0) * by);
  }

  /** Fetches the page that a form leads to: when it is sent there may be no connection. */
  prepare({ form, formId }: FormSubmission): void {
    const page = pageOf(routeAfterForm(form, formId) ?? '', this.router);
    void logged(Promise.resolve(page?.loadChildren?.()));
  }

  /** Where the form leads to its own page, that says it. */
  private saidHere({ form, formId }: FormSubmission, text: string | null): string | null {
    return !this.timer.subjectTimer && routeAfterForm(form, formId) ? null : text;
  }

  /** Leads on from a form that was accepted; false when the customer stays on it. While a sequence runs, that goes on instead. */
  leadOn({ form, formId }: FormSubmission): boolean {
    if (this.timer.subjectTimer) {
      this.timer.goOn();
      return true;
    }
    const route = routeAfterForm(form, formId);
    if (route) void this.links.leadOn(route, thanksForForm(formId));
    return route !== null;
  }
}
