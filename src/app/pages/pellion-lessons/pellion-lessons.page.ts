import { Component, inject } from '@angular/core';
import { takeUntilDestroyed } from '@angular/core/rxjs-interop';
import { ActivatedRoute } from '@angular/router';
import { NavController } from '@ionic/angular/nav-controller';
import { of, switchMap } from 'rxjs';

import { type ContentEngagement, engagementPath } from '../../../records/content';
import type { Lesson } from '../../../records/maker-app';
import { isCompleted } from '../../../rules/content';
import { lessonsOf } from '../../../rules/lessons';
import { whileShown } from '../../components/while-shown';
import { AuthService } from '../../services/auth/auth.service';
import { Database } from '../../services/database/database.service';
import { logged } from '../../services/logged';
import { ThemeService } from '../../services/theme/theme.service';
import { ZuvoService } from '../../services/zuvo/zuvo.service';

/** Where staff learn to run the app. Help buttons open it with the topic of their screen. */
@Component({ standalone: false, templateUrl: './pellion-lessons.page.html' })
export class PellionLessonsPage {
  readonly auth = inject(AuthService);
  readonly theme = inject(ThemeService);
  readonly zuvo = inject(ZuvoService);
  private readonly nav = inject(NavController);

  showSearch = false;
  focusSearch = '';
  focusFolder: string | null = null;
  focusTag: string | null = null;
  contentEngagements: ContentEngagement[] = [];

  constructor() {
    const [route, database] = [inject(ActivatedRoute), inject(Database)];
    void logged(this.zuvo.getLessons());
    route.paramMap.pipe(takeUntilDestroyed()).subscribe((given) => (this.focusTag = given.get('tags') || this.focusTag));
    route.queryParamMap.pipe(takeUntilDestroyed()).subscribe((given) => (this.focusFolder = given.get('folder')));
    const engagements = (uid: string) => database.liveList<ContentEngagement>(engagementPath(uid));
    whileShown(() =>
      this.auth.account.pipe(switchMap((uid) => (uid ? engagements(uid) : of([])))).subscribe((found) => (this.contentEngagements = found)),
    );
  }

  returnLessons(): Lesson[] {
    return lessonsOf(this.zuvo.lessons, this.focusSearch, this.focusFolder, this.focusTag);
  }

  isComplete(id: string | null): boolean {
    return isCompleted(this.contentEngagements, id);
  }

  selectLesson(lesson: Lesson): void {
    this.zuvo.subjectLesson = lesson;
    void this.nav.navigateForward('/video');
  }

  toSupport(): void {
    void this.nav.navigateForward('/staffSupport');
  }
}
