import { Component, inject } from '@angular/core';
import { NavController } from '@ionic/angular/nav-controller';

import { ANONYMOUS, customerFeedbackPath, FEEDBACK, type FeedbackRecord, newFeedback } from '../../../records/feedback';
import type { UserRecord } from '../../../records/user';
import { personName } from '../../../rules/person';
import { AnalyticsService } from '../../services/analytics/analytics.service';
import { AuthService } from '../../services/auth/auth.service';
import { Database } from '../../services/database/database.service';
import { logged } from '../../services/logged';
import { oneAtATime } from '../../services/one-at-a-time';
import { UiFeedbackService } from '../../services/uiFeedback/uiFeedback.service';
import { guardDraft } from '../../services/unsaved/unsaved.service';

/** A customer tells the business what he thinks. */
@Component({ standalone: false, templateUrl: './feedback-crud.page.html' })
export class FeedbackCrudPage {
  private readonly analytics = inject(AnalyticsService);
  private readonly auth = inject(AuthService);
  private readonly database = inject(Database);
  private readonly nav = inject(NavController);
  private readonly ui = inject(UiFeedbackService);
  readonly anonymous = ANONYMOUS;
  private readonly opened = new Date();
  private user: UserRecord | null = null;
  /** Null until the sender's record has arrived. */
  record: FeedbackRecord | null = null;
  /** One for every try: a lost answer makes no second piece. */
  private readonly id = this.database.newId();
  private readonly once = oneAtATime();
  private sent = false;

  constructor() {
    guardDraft(() => !this.sent && !!this.record?.feedback);
    void this.auth.getCurrentUser().then((user) => {
      if (!user) return;
      this.user = user;
      this.record = newFeedback(user, personName(user), this.opened);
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

  async sendFeedback(): Promise<void> {
    const { record, user } = this;
    if (!record?.feedback || !user) return;
    const named = record.name === ANONYMOUS ? record : { ...record, photoUrl: user.photo };
    const { id: _, ...sent } = { ...named, location: this.auth.getCurrentActiveLocationLid() };
    const copies = [`${FEEDBACK}/${this.id}`, `${customerFeedbackPath(user.uid)}/${this.id}`];
    await this.once(async () => {
      const sending = this.ui.busyIfSlow(this.database.commit(copies.map((path) => ({ act: 'replace', path, record: sent }))));
      if (!(await this.ui.report(sending, ['Thanks', null, 'Thanks for your feedback.'], 'An error occurred.'))) return;
      this.sent = true;
      if (record.logsIncluded) void logged(this.analytics.store(this.analytics.returnLogs()));
      this.analytics.sendEvent('send', 'feedback', null, null, { type: 'feedback' });
      await this.nav.navigateBack('/feedback');
    });
  }
}
