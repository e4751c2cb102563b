import { NgModule } from '@angular/core';
import { RouterModule } from '@angular/router';

import { LessonModule } from '../../components/lesson/lesson.module';
import { PellionReleaseDetailPage } from './pellion-release-detail.page';

@NgModule({
  declarations: [PellionReleaseDetailPage],
  imports: [LessonModule, RouterModule.forChild([{ path: '', component: PellionReleaseDetailPage }])],
})
export class PellionReleaseDetailPageModule {}
