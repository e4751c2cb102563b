import { Component, inject } from '@angular/core';
import { NavController } from '@ionic/angular/nav-controller';

import { FEEDBACK, FEEDBACK_ARCHIVE, type FeedbackRecord } from '../../../records/feedback';
import { statusDesk } from '../../components/status-desk/status-desk';
import { Database } from '../../services/database/database.service';
import { UiFeedbackService } from '../../services/uiFeedback/uiFeedback.service';

const STATUSES = [{ name: 'new' }, { name: 'reviewed' }];

/** What customers of a location think of it. */
@Component({ standalone: false, templateUrl: './feedback-staff.page.html', styles: '.written { white-space: pre-line; }' })
export class FeedbackStaffPage {
  private readonly database = inject(Database);
  private readonly nav = inject(NavController);
  private readonly ui = inject(UiFeedbackService);

  readonly desk = statusDesk<FeedbackRecord>({
    path: FEEDBACK,
    archive: FEEDBACK_ARCHIVE,
    orderBy: '-date',
    drawable: ({ feedback }) => typeof feedback === 'string',
    statuses: () => STATUSES,
    counts: ([newFeedback, reviewedFeedback]) => ({ newFeedback, reviewedFeedback }),
  });

  toggleNewFilter = (): void => this.desk.filterByStatus('new');
  toggleReviewedFilter = (): void => this.desk.filterByStatus('reviewed');

  async markReviewed(id: string | null): Promise<void> {
    const marking = this.database.update(`${FEEDBACK}/${id}`, { status: 'reviewed' });
    await this.ui.report(marking, null, 'An error occurred. Feedback was not marked reviewed.');
  }

  /** The customer keeps his copy. */
  async archiveFeedback(record: FeedbackRecord): Promise<void> {
    const archiving = this.database.commit([
      { act: 'replace', path: `${FEEDBACK_ARCHIVE}/${record.id}`, record },
      { act: 'remove', path: `${FEEDBACK}/${record.id}` },
    ]);
    await this.ui.report(archiving);
  }

  routeTo({ id }: FeedbackRecord): void {
    void this.nav.navigateForward(`/staffDetailFeedback/${id}`);
  }
}
