import { Component, inject } from '@angular/core';
import { ActivatedRoute } from '@angular/router';

import type { ContentContainer } from '../../../records/content-container';
import { AuthService } from '../../services/auth/auth.service';
import { ContentService } from '../../services/content/content.service';
import { ContentContainersService } from '../../services/contentContainers/contentContainers.service';

/** An issue of a publication: its articles are read topic by topic. */
@Component({
  standalone: false,
  template: `
    @let settings = containers.settings;
    <app-customer-page heading="Publication" icon="filing" back="contentcontainers" [loading]="containers.loading || auth.loadingGroups">
      @let topics = containers.filterContainersToGroupAndLocation(containers.topicContainers);
      @if (!topics.length) {
        <div class="column"><app-notice-card icon="information-circle" /></div>
      } @else if (settings) {
        <app-card-list [display]="settings.display" [small]="2" [medium]="2">
          @for (it of topics | inSteps; track it.id) {
            <app-record-card
              [title]="it.title ?? ''"
              [line]="it.description"
              [picture]="it.coverImage"
              [link]="['/content', it.id]"
              (open)="viewTopic(it)"
            />
          }
        </app-card-list>
      }
    </app-customer-page>
  `,
  styles: `
    .tiles-grid {
      --tiles: 2 !important;
      @media (min-width: 1200px) {
        --tiles: 3 !important;
      }
    }
  `,
})
export class ContentContainerPublicationTopicsPage {
  readonly containers = inject(ContentContainersService);
  readonly auth = inject(AuthService);
  private readonly content = inject(ContentService);
  private readonly pid: string = inject(ActivatedRoute).snapshot.params['pid'];

  viewTopic(topic: ContentContainer): void {
    this.content.contentTopic = topic;
    this.content.contentPublication = this.containers.publicationContainers.find(({ id }) => id === this.pid) ?? null;
  }
}
