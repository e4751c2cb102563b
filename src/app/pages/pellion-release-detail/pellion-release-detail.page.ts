import { Component, inject } from '@angular/core';

import { badgesPath } from '../../../records/user';
import { whileShown } from '../../components/while-shown';
import { AuthService } from '../../services/auth/auth.service';
import { engagementTracker } from '../../services/content/engagement-tracker';
import { Database } from '../../services/database/database.service';
import { logged } from '../../services/logged';
import { ZuvoService } from '../../services/zuvo/zuvo.service';

/** What a version of the app has brought. Whoever reads about any of them knows that there is a new one. */
@Component({
  standalone: false,
  template: `
    <app-lesson
      back="releases"
      [title]="('Version ' + (release?.version ?? '')).trim()"
      [shown]="!!release"
      [video]="release?.staffVideo"
      [engagement]="engagement"
    >
      <div class="panel reading">
        <p>{{ release?.releaseNotes }}</p>
      </div>
    </app-lesson>
  `,
})
export class PellionReleaseDetailPage {
  readonly release = inject(ZuvoService).subjectRelease;
  readonly engagement = engagementTracker();

  constructor() {
    const [{ release }, { badges, uid }, database] = [this, inject(AuthService), inject(Database)];
    if (badges?.newVersion && uid) void logged(database.update(badgesPath(uid), { newVersion: false }));
    whileShown(() => this.engagement.follow(() => (release?.id && { id: release.id, title: `Version ${release.version}` }) || null));
  }
}
