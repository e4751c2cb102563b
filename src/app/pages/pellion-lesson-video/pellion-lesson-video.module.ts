import { NgModule } from '@angular/core';
import { RouterModule } from '@angular/router';

import { LessonModule } from '../../components/lesson/lesson.module';
import { PellionLessonVideoPage } from './pellion-lesson-video.page';

@NgModule({
  declarations: [PellionLessonVideoPage],
  imports: [LessonModule, RouterModule.forChild([{ path: '', component: PellionLessonVideoPage }])],
})
export class PellionLessonVideoPageModule {}
