import { Component, inject } from '@angular/core';
import { ActivatedRoute } from '@angular/router';
import { takeWhile } from 'rxjs';

import { CONTENT, type ContentCta, type ContentItem } from '../../../records/content';
import { completed } from '../../../records/kind';
import { whileShown } from '../../components/while-shown';
import { AuthService } from '../../services/auth/auth.service';
import { ContentService } from '../../services/content/content.service';
import { CtaService } from '../../services/content/cta.service';
import { engagementTracker } from '../../services/content/engagement-tracker';
import { Database } from '../../services/database/database.service';

/** An article, a film or a lesson. The business learns how long it was open, and what was done with it. */
@Component({ standalone: false, templateUrl: './content-detail.page.html' })
export class ContentDetailPage {
  private readonly auth = inject(AuthService);
  private readonly ctas = inject(CtaService);
  private readonly engagement = engagementTracker();
  /** As it was tapped, then as it is stored; undefined until something is known, null where there is none. */
  item: ContentItem | null | undefined;

  constructor() {
    const [database, { contentDetail }] = [inject(Database), inject(ContentService)];
    const { cid } = inject(ActivatedRoute).snapshot.params as { cid: string };
    if (contentDetail?.id === cid) this.item = contentDetail;
    // Found once and then left alone: a text must not change, or vanish, under the eyes of whoever reads it.
    whileShown(() =>
      database
        .live<ContentItem>(`${CONTENT.path}/${cid}`)
        .pipe(takeWhile((found) => !found, true))
        .subscribe((found) => (this.item = found && completed(CONTENT.blank(), found))),
    );
    whileShown(() => this.engagement.follow(() => this.shown && { id: cid, title: this.shown.heading }));
  }

  /** Memberships arrive later than the item: who may read it is asked whenever the screen is drawn. */
  get shown(): ContentItem | null {
    return this.item && this.auth.passes(this.item) ? this.item : null;
  }

  press(cta: ContentCta): void {
    if (this.item?.id) this.ctas.press(cta, this.item.id, this.engagement);
  }
}
