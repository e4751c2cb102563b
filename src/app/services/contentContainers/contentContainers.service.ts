import { inject, Injectable } from '@angular/core';

import {
  CONTENT_CONTAINER,
  CONTENT_CONTAINER_SETTINGS,
  type ContentContainer,
  type ContentContainerSettings,
} from '../../../records/content-container';
import { byIndex } from '../../../rules/by-index';
import { publicationsOf, topicsOf } from '../../../rules/content';
import { AuthService } from '../auth/auth.service';
import { Database } from '../database/database.service';
import { UiFeedbackService } from '../uiFeedback/uiFeedback.service';

/** Every topic and publication, whoever may see them. */
@Injectable({ providedIn: 'root' })
export class ContentContainersService {
  private readonly database = inject(Database);
  private readonly auth = inject(AuthService);
  private readonly ui = inject(UiFeedbackService);

  /** Both kinds in the order of the staff. */
  containers: ContentContainer[] = [];
  topicContainers: ContentContainer[] = [];
  /** The newest first. */
  publicationContainers: ContentContainer[] = [];
  loading = true;
  settings: ContentContainerSettings | null = null;

  constructor() {
    this.database.liveList<ContentContainer>(CONTENT_CONTAINER.path).subscribe((found) => {
      this.containers = byIndex(found);
      this.topicContainers = topicsOf(found);
      this.publicationContainers = publicationsOf(found);
      this.loading = false;
    });
    this.database
      .live<ContentContainerSettings>(CONTENT_CONTAINER_SETTINGS.path)
      .subscribe((found) => (this.settings = found ?? this.settings));
  }

  filterContainersToGroupAndLocation(containers: readonly ContentContainer[]): ContentContainer[] {
    return containers.filter((container) => this.auth.passes(container));
  }

  async saveSettings(): Promise<void> {
    const saving = this.database.merge(CONTENT_CONTAINER_SETTINGS.path, { ...this.settings });
    await this.ui.report(saving, ['Settings Saved', 'Content collection settings have been saved', 'Content Collection']);
  }
}
