import { Component, inject } from '@angular/core';

import { whileShown } from '../../components/while-shown';
import { engagementTracker } from '../../services/content/engagement-tracker';
import { ZuvoService } from '../../services/zuvo/zuvo.service';

/** The lesson that was chosen from the list. */
@Component({
  standalone: false,
  template: `
    <app-lesson
      back="lessons/manager"
      [title]="lesson?.title ?? 'Lesson'"
      [shown]="!!lesson"
      [video]="lesson?.videoUrl"
      [engagement]="engagement"
    >
      @if (lesson?.markdown; as text) {
        <div class="panel reading"><app-rich-text untrusted [text]="text" /></div>
      }
    </app-lesson>
  `,
})
export class PellionLessonVideoPage {
  readonly lesson = inject(ZuvoService).subjectLesson;
  readonly engagement = engagementTracker();

  constructor() {
    const { lesson } = this;
    whileShown(() => this.engagement.follow(() => (lesson?.id && { id: lesson.id, title: `Lesson: ${lesson.title}` }) || null));
  }
}
