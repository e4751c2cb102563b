import { Component, inject } from '@angular/core';
import { ActivatedRoute } from '@angular/router';
import { NavController } from '@ionic/angular/nav-controller';
import { of, switchMap } from 'rxjs';

import { type ContentEngagement, type ContentItem, engagementPath } from '../../../records/content';
import { CONTENT_CONTAINER, type ContentContainer } from '../../../records/content-container';
import { containerRoute, contentRoute, isCompleted } from '../../../rules/content';
import { type PageList } from '../../components/cards/visible-records';
import { whileShown } from '../../components/while-shown';
import { AuthService } from '../../services/auth/auth.service';
import { ContentService } from '../../services/content/content.service';
import { Database } from '../../services/database/database.service';
import { ThemeService } from '../../services/theme/theme.service';

/** What there is to read on one topic, or on all, with a mark at what the customer has finished. */
@Component({
  standalone: false,
  template: `
    @let display = theme.defaults.selectcontentdisplay;
    <app-customer-page heading="Topic" icon="filing" [back]="topicId ? 'content' : 'contentcontainers'" tabs [list]="this">
      @let found = records ?? [];
      @if (display === 'grid' || content.settings) {
        <app-card-list [display]="display" [small]="2">
          @for (item of found | inSteps; track item.id) {
            <app-record-card
              [title]="item.heading ?? ''"
              [picture]="item.image"
              [icon]="item.icon"
              [link]="'/' + contentRoute(item)"
              (open)="content.contentDetail = item"
            >
              @if (isCompleted(pastEngagement, item.id)) {
                <ion-icon end slot="end" class="ok" name="checkmark-circle" aria-label="Completed" />
              }
            </app-record-card>
          }
        </app-card-list>
      }
    </app-customer-page>
  `,
})
export class ContentIndexPage implements PageList {
  readonly theme = inject(ThemeService);
  readonly content = inject(ContentService);
  private readonly auth = inject(AuthService);
  private readonly nav = inject(NavController);
  readonly topicId: string | null = inject(ActivatedRoute).snapshot.params['ccid'] ?? null;
  private topic: ContentContainer | null;
  pastEngagement: ContentEngagement[] = [];
  readonly isCompleted = isCompleted;
  readonly contentRoute = contentRoute;

  constructor() {
    const database = inject(Database);
    const { contentTopic, contentPublication } = this.content;
    this.topic = contentTopic?.id === this.topicId ? contentTopic : null;
    // Other pages may have listed something else since this one was left.
    whileShown(() => {
      this.content.contentPublication = contentPublication;
      this.content.topicIdFilter.next(this.topicId);
      return database.live<ContentContainer>(`${CONTENT_CONTAINER.path}/${this.topicId}`).subscribe((topic) => this.take(topic));
    });
    const engagement = (uid: string) => database.liveList<ContentEngagement>(engagementPath(uid));
    whileShown(() =>
      this.auth.account.pipe(switchMap((uid) => (uid ? engagement(uid) : of([])))).subscribe((found) => (this.pastEngagement = found)),
    );
  }

  /** Menus may still lead here for an issue, which lists its topics elsewhere. */
  private take(topic: ContentContainer | null): void {
    this.topic = topic;
    if (topic?.type === 'publication') void this.nav.navigateForward(containerRoute(topic), { replaceUrl: true, animated: false });
  }

  get records(): ContentItem[] | null {
    return this.content.loading || this.auth.loadingGroups
      ? null
      : this.content.filterContentToGroupPublicationAndLocation(this.content.content);
  }

  get container(): PageList['container'] {
    return { name: this.topic?.title ?? null, notice: { heading: 'None', message: null, route: null } };
  }
}
