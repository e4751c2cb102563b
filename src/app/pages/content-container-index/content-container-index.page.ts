import { Component, inject } from '@angular/core';

import type { ContentContainer } from '../../../records/content-container';
import { containerRoute } from '../../../rules/content';
import { AuthService } from '../../services/auth/auth.service';
import { ContentService } from '../../services/content/content.service';
import { ContentContainersService } from '../../services/contentContainers/contentContainers.service';
import { ThemeService } from '../../services/theme/theme.service';

/** Where customers begin to read: the topics, the publications, or both. */
@Component({
  standalone: false,
  template: `
    @let display = theme.defaults.selectcontentcontainerdisplay;
    <app-customer-page heading="Content" icon="filing" tabs [loading]="containers.loading || auth.loadingGroups">
      <app-card-list [display]="display" [small]="2" [medium]="2">
        @for (section of sections; track section.type) {
          @for (it of section.shown; track it.id) {
            <app-record-card
              [title]="it.title ?? ''"
              [picture]="it.coverImage"
              [icon]="it.icon"
              [link]="containerRoute(it)"
              (open)="open(it)"
            />
          } @empty {
            @if (section.type === 'topic' || display === 'list') {
              <app-notice-card />
            }
          }
        }
      </app-card-list>
    </app-customer-page>
  `,
})
export class ContentContainerIndexPage {
  readonly theme = inject(ThemeService);
  readonly containers = inject(ContentContainersService);
  readonly auth = inject(AuthService);
  private readonly content = inject(ContentService);
  readonly containerRoute = containerRoute;

  get sections() {
    const { topicContainers, publicationContainers, settings } = this.containers;
    const sections = [
      { type: 'topic', all: topicContainers },
      { type: 'publication', all: publicationContainers },
    ];
    return sections
      .filter(({ type }) => settings?.groups === type || settings?.groups === 'either')
      .map(({ all, ...section }) => ({ ...section, shown: this.containers.filterContainersToGroupAndLocation(all) }));
  }

  /** A publication narrows what is listed after it, until a topic is opened here. */
  open(container: ContentContainer): void {
    const isTopic = container.type === 'topic';
    this.content.contentPublication = isTopic ? null : container;
    if (isTopic) this.content.contentTopic = container;
  }
}
