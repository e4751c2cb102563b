import { Component, DestroyRef, HostListener, inject } from '@angular/core';
import { takeUntilDestroyed } from '@angular/core/rxjs-interop';
import { ActivatedRoute } from '@angular/router';
import { NavController } from '@ionic/angular/nav-controller';
import { BehaviorSubject, combineLatest, distinctUntilChanged, first, firstValueFrom, map, share, Subscription, tap } from 'rxjs';

import { FORM, type FormDefinition } from '../../../records/form';
import { type FormSubmission, newSubmission } from '../../../records/form-submission';
import { lacksAnswers } from '../../../rules/answers';
import { fillFrom, isKeptByStaff, makesRecords } from '../../../rules/objects';
import { emptyAnswers, NO_LIMITS, opened } from '../../../rules/submissions';
import { AuthService } from '../../services/auth/auth.service';
import { LinksService } from '../../services/auth/links.service';
import { Database } from '../../services/database/database.service';
import { SignInService } from '../../services/firebase/sign-in.service';
import { FormOptionsService } from '../../services/form/form-options.service';
import { FormService } from '../../services/form/form.service';
import { ObjectsService } from '../../services/form/objects.service';
import { SubmissionStore } from '../../services/form/submission-store.service';
import { SubmissionsService } from '../../services/form/submissions.service';
import { TypedAnswersService, Typing } from '../../services/form/typed-answers.service';
import { logged } from '../../services/logged';
import { oneAtATime } from '../../services/one-at-a-time';
import { Overlays } from '../../services/overlays/overlays.service';
import { SaveItemsService } from '../../services/saveItems/saveItems.service';
import { guardDraft } from '../../services/unsaved/unsaved.service';
import { UiFeedbackService } from '../../services/uiFeedback/uiFeedback.service';

/** How long after a submission the limits are looked up again. */
const SETTLING = 3_000;

/** A form to fill: to send it, or to make or change a record of the form's own kind. */
@Component({ standalone: false, templateUrl: './form.page.html' })
export class FormPage {
  private readonly database = inject(Database);
  private readonly store = inject(SubmissionStore);
  private readonly submissions = inject(SubmissionsService);
  private readonly objects = inject(ObjectsService);
  private readonly options = inject(FormOptionsService);
  private readonly typed = inject(TypedAnswersService);
  private readonly ui = inject(UiFeedbackService);
  private readonly links = inject(LinksService);
  private readonly nav = inject(NavController);
  private readonly overlays = inject(Overlays);
  readonly auth = inject(AuthService);
  readonly forms = inject(FormService);
  readonly saved = inject(SaveItemsService);
  readonly lacksAnswers = lacksAnswers;
  readonly isKeptByStaff = isKeptByStaff;

  private readonly params = inject(ActivatedRoute).snapshot.params as { fid: string; oid?: string };
  private readonly formId = this.params.fid;
  /** The record that is changed; null for a new one. */
  readonly formObjectId = this.params.oid === 'add' ? null : (this.params.oid ?? null);
  formSubmission: FormSubmission | null = null;
  /** There is no such form. */
  missing = false;
  reached = NO_LIMITS;
  loading = false;
  showDetail = false;
  place = 0;
  private typing: Typing | null = null;
  /** What stands on the form was typed at an earlier visit. */
  resumed = false;
  private readonly opening = new BehaviorSubject(null);
  private reading = new Subscription();
  private readonly once = oneAtATime();

  constructor() {
    const path = `${FORM.path}/${this.formId}`;
    const form = this.database.live<FormDefinition>(path).pipe(
      // Without a connection, nothing found only means that nothing has arrived yet.
      tap((found) => found || void logged(this.database.read(path).then((there) => (this.missing = !there)))),
      first((found) => found !== null),
    );
    const uid = inject(SignInService).account.pipe(
      map((account) => account?.uid ?? null),
      distinctUntilChanged(),
    );
    combineLatest([form, uid, this.opening])
      .pipe(takeUntilDestroyed())
      .subscribe(([form, uid]) => void logged(this.open(form as FormDefinition, uid)));
    guardDraft(() => !this.returns && !!this.typing?.begun);
    inject(DestroyRef).onDestroy(() => {
      this.reading.unsubscribe();
      if (this.returns) this.keepAnswers();
      else this.typing?.end();
    });
  }

  /**
   * What customers have begun to answer waits for their next visit. A record that is stored already may have been changed by then, and staff
   * fill a form for one customer after the other: theirs outlasts a reload alone.
   */
  private get returns(): boolean {
    return !this.formObjectId && !this.auth.staff;
  }

  startAgain(): void {
    this.typing?.end();
    this.typing = null;
    this.opening.next(null);
  }

  /** A visitor who signs in goes on with what he has typed. Whoever signs out leaves nothing of it on the screen. */
  private async open(stored: FormDefinition, uid: string | null): Promise<void> {
    if (!this.typing || this.typing.uid) {
      this.keepAnswers();
      this.resumed = false;
      const submission = newSubmission(opened(stored, this.formId, new Date()), this.formId);
      this.formSubmission = submission;
      this.typing = new Typing(this.typed, Object.values(this.params).join('/'), uid, () => submission.form.items);
    }
    const { typing, formSubmission: submission } = this;
    typing.uid = uid;
    if (stored.object) await this.loadObject();
    const found = !stored.object && (await this.checkStaticForm());
    if (typing !== this.typing || !submission) return; // somebody else has signed in
    this.resumed = typing.resume() || this.resumed;
    if (found && !this.resumed) void this.ui.presentToast('Loaded saved form.', 800);
    this.submissions.prepare(submission);
    await this.options.fill(submission.form.items, stored.items);
  }

  /** What somebody fills in could not be stored. */
  get notSetUp(): boolean {
    const form = this.formSubmission?.form;
    return !!form?.object && !makesRecords(form);
  }

  @HostListener('window:pagehide')
  @HostListener('document:visibilitychange')
  keepAnswers(): void {
    this.typing?.keep();
  }

  ionViewWillEnter(): void {
    this.place = 0;
    void this.checkRestrictSubmission();
  }

  // ---- Forms to send ----

  /** Looks for the last draft. What somebody has begun to type comes before it. */
  private async checkStaticForm(): Promise<boolean> {
    void this.checkRestrictSubmission();
    const { typing, formSubmission: submission } = this;
    if (!submission || typing?.begun || !(await this.store.loadDraft(submission))) return false;
    typing?.settle();
    return true;
  }

  private async checkRestrictSubmission(): Promise<void> {
    if (this.formSubmission) this.reached = await this.store.limitsReached(this.formSubmission);
    this.loading = false;
  }

  async staticFormSave(submission: FormSubmission): Promise<void> {
    if (!(await this.submissions.saveDraft(submission))) return;
    this.typing?.end();
    if (!this.submissions.leadOn(submission)) this.place = 0;
  }

  async submitForm(submission: FormSubmission): Promise<void> {
    if (!(await this.submissions.submit(submission))) return;
    if (!this.submissions.leadOn(submission)) this.place = 0;
    this.resetForm(submission);
  }

  /** Staff fill a form with whoever stands before them. */
  async submitForCustomer(submission: FormSubmission): Promise<void> {
    const load = () => import('../form-pos/form-pos.page').then((file) => file.FormPosPage);
    if (await this.overlays.openModal(load, { formSubmission: submission })) this.resetForm(submission);
  }

  private resetForm({ form }: FormSubmission): void {
    console.debug('resetting form');
    emptyAnswers(form.items);
    this.typing?.end();
    this.resumed = false;
    this.loading = true;
    setTimeout(() => void this.checkRestrictSubmission(), SETTLING);
  }

  // ---- Forms that make records ----

  /** Follows the record. What is being changed here stays as it was typed. */
  private async loadObject(): Promise<void> {
    this.reading.unsubscribe();
    const { typing, formSubmission: submission, formObjectId: id } = this;
    if (!id || !submission) return;
    const record = this.objects.follow(submission.form, id).pipe(
      tap((found) => found && typing?.receive(() => fillFrom(submission.form, found))),
      share(),
    );
    this.loading = true;
    const first = firstValueFrom(record);
    this.reading = record.subscribe();
    await first;
    this.loading = false;
  }

  async saveObject({ form }: FormSubmission): Promise<void> {
    const saved = await this.once(() => this.ui.report(this.ui.busy(this.objects.save(form, this.formObjectId))));
    if (!saved) return;
    this.typing?.end();
    if (form.saveRoute && (await this.links.follow(form.saveRoute, undefined, true))) return;
    void this.nav.navigateBack(`/objects/${this.formId}`, { replaceUrl: true }); // the way back would make the same once more
  }
}
