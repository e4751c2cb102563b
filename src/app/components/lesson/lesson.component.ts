import { Component, input } from '@angular/core';

import type { EngagementTracker } from '../../services/content/engagement-tracker';

/** What the maker tells staff, in a film and the text inside. They tick off what they know. */
@Component({
  selector: 'app-lesson',
  standalone: false,
  template: `
    <app-staff-page [title]="title()" [back]="back()" [missing]="!shown()">
      @if (shown()) {
        <ion-button
          end
          [icon]="engagement().completed ? 'checkmark-circle' : 'ellipse-outline'"
          aria-label="Complete"
          [attr.aria-pressed]="engagement().completed"
          (click)="toggleComplete()"
        />
      }
      @if (shown()) {
        <div class="column">
          @if (video(); as url) {
            <div class="panel"><app-player kind="video" [url]="url" /></div>
          }
          <ng-content />
        </div>
      }
    </app-staff-page>
  `,
})
export class LessonComponent {
  readonly title = input.required<string>();
  readonly back = input.required<string>();
  /** False where nothing was chosen, as after a reload. */
  readonly shown = input.required<boolean>();
  readonly video = input<string>();
  readonly engagement = input.required<EngagementTracker>();

  toggleComplete(): void {
    const engagement = this.engagement();
    engagement.complete(!engagement.completed);
    engagement.store();
  }
}
