import { inject, Injectable } from '@angular/core';
import { BehaviorSubject, combineLatest, type Subscription, switchMap } from 'rxjs';

import { CONTENT, CONTENT_SETTINGS, type ContentItem } from '../../../records/content';
import type { ContentContainer } from '../../../records/content-container';
import { completed } from '../../../records/kind';
import type { Query } from '../../../records/stored';
import { byIndex } from '../../../rules/by-index';
import { same } from '../../../rules/same';
import { AuthService } from '../auth/auth.service';
import { Database } from '../database/database.service';
import { UiFeedbackService } from '../uiFeedback/uiFeedback.service';

/** The content of a topic, or all of it, in the order of the staff. */
@Injectable({ providedIn: 'root' })
export class ContentService {
  private readonly database = inject(Database);
  private readonly auth = inject(AuthService);
  private readonly ui = inject(UiFeedbackService);
  private reading: Subscription | undefined;

  content: ContentItem[] = [];
  loading = true;
  loaded = false;
  /** Null while the business has none: then customers see no list. */
  settings: object | null = null;
  /** Every page that shows the list sets these whenever it is entered: others have used them meanwhile. */
  readonly topicIdFilter = new BehaviorSubject<string | null>(null);
  readonly publicationIdFilter = new BehaviorSubject<string | null>(null);

  /** What was tapped: a first picture for the next page, which keeps an item of its own. The next user of the device gets nothing of it. */
  contentDetail: ContentItem | null = null;
  contentTopic: ContentContainer | null = null;
  /** While one is open, lists are narrowed to it. */
  contentPublication: ContentContainer | null = null;

  constructor() {
    this.auth.account.subscribe(() => (this.contentDetail = this.contentTopic = this.contentPublication = null));
    this.database.live(CONTENT_SETTINGS.path).subscribe((found) => (this.settings = found ?? this.settings));
    this.getContent();
  }

  /** Begins anew with an empty list, as it does for another topic; the same one stays in sight until it has been read again. */
  getContent(): void {
    let listed: Query | null = null;
    this.reading?.unsubscribe();
    this.reading = combineLatest([this.topicIdFilter, this.publicationIdFilter])
      .pipe(
        switchMap(([topic, publication]) => {
          const query = heldBy(topic, publication);
          if (!same(query, listed)) Object.assign(this, { content: [], loading: true, loaded: false });
          listed = query;
          return this.database.liveList<ContentItem>(CONTENT.path, query);
        }),
      )
      .subscribe((found) => {
        this.content = byIndex(found).map((item) => completed(CONTENT.blank(), item));
        this.loading = false;
        this.loaded = true;
      });
  }

  async saveSettings(): Promise<void> {
    const saving = this.database.merge(CONTENT_SETTINGS.path, { ...this.settings });
    await this.ui.report(saving, ['Settings Saved', 'Content settings have been saved', 'Content']);
  }

  filterContentToGroupPublicationAndLocation(items: readonly ContentItem[]): ContentItem[] {
    return this.filterContentToPublication(items.filter((item) => this.auth.passes(item)));
  }

  filterContentToPublication(items: readonly ContentItem[]): ContentItem[] {
    const publication = this.contentPublication;
    return items.filter(({ publicationId }) => !publication || publicationId === publication.id);
  }
}

function heldBy(topic: string | null, publication: string | null): Query {
  const where: Query['where'] = [];
  if (topic) where.push(['topicId', '==', topic]);
  if (publication) where.push(['publicationId', '==', publication]);
  return { where };
}
