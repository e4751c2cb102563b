import { Component, inject } from '@angular/core';
import { NavController } from '@ionic/angular/nav-controller';

import { ANONYMOUS, customerFeedbackPath, FEEDBACK, type FeedbackRecord, newFeedback } from '../../../records/feedback';
import type { UserRecord } from '../../../records/user';
import { personName } from '../../../rules/person';
import { AnalyticsService } from '../../services/analytics/analytics.service';
import { AuthService } from '../../services/auth/auth.service';
import { Database } from '../../services/database/database.service';
import { logged } from '../../services/logged';
import { UiFeedbackService } from '../../services/uiFeedback/uiFeedback.service';
import { Unsent } from '../../services/unsent/unsent.service';

/** A customer tells the business what he thinks. */
@Component({ standalone: false, templateUrl: './feedback-crud.page.html' })
export class FeedbackCrudPage {
  private readonly analytics = inject(AnalyticsService);
  private readonly auth = inject(AuthService);
  private readonly database = inject(Database);
  private readonly nav = inject(NavController);
  private readonly ui = inject(UiFeedbackService);
  private readonly unsent = inject(Unsent);
  readonly anonymous = ANONYMOUS;
  private readonly opened = new Date();
  private user: UserRecord | null = null;
  /** Null until the sender's record has arrived. */
  record: FeedbackRecord | null = null;
  /** The page is leaving: a second tap sends nothing more. */
  private sent = false;

  constructor() {
    void this.auth.getCurrentUser().then((user) => {
      if (!user) return;
      this.user = user;
      this.record = this.unsent.take<FeedbackRecord>(customerFeedbackPath(user.uid)) ?? newFeedback(user, personName(user), this.opened);
    });
  }

  get from(): string {
    return `${this.user?.firstName || 'Fnu'} ${this.user?.lastName || 'Lnu'}`;
  }

  setName(): void {
    if (this.record && this.user) this.record.name = personName(this.user);
  }

  setAnon(): void {
    if (this.record) this.record.name = ANONYMOUS;
  }

  /** Nobody waits for the answer: whoever was refused finds the text again in the composer. */
  sendFeedback(): void {
    const { record, user } = this;
    if (!record?.feedback || !user || this.sent) return;
    this.sent = true;
    if (record.logsIncluded) void logged(this.analytics.store(this.analytics.returnLogs()));
    const named = record.name === ANONYMOUS ? record : { ...record, photoUrl: user.photo };
    const { id: _, ...sent } = { ...named, location: this.auth.getCurrentActiveLocationLid() };
    const id = this.database.newId();
    const copies = [`${FEEDBACK}/${id}`, `${customerFeedbackPath(user.uid)}/${id}`];
    this.database.deliver(copies.map((path) => ({ act: 'replace', path, record: sent }))).then(
      () => this.analytics.sendEvent('send', 'feedback', null, null, { type: 'feedback' }),
      (error: unknown) => {
        console.error(error);
        this.unsent.keep(customerFeedbackPath(user.uid), record);
        this.err();
      },
    );
    void this.nav.navigateBack('/feedback');
    void this.ui.presentAlert('Thanks', 'Thanks for your feedback.', null);
  }

  err(): void {
    void this.ui.presentToast('An error occurred.', 2000);
  }
}
