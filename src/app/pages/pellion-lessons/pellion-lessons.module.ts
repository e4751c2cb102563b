import { NgModule } from '@angular/core';
import { RouterModule } from '@angular/router';

import { StaffModule } from '../../components/staff.module';
import { PellionLessonsPage } from './pellion-lessons.page';

@NgModule({
  declarations: [PellionLessonsPage],
  imports: [StaffModule, RouterModule.forChild([{ path: '', component: PellionLessonsPage }])],
})
export class PellionLessonsPageModule {}
