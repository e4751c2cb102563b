import { NgModule } from '@angular/core';

import { PlayerComponent } from '../player/player.component';
import { StaffModule } from '../staff.module';
import { LessonComponent } from './lesson.component';

@NgModule({ declarations: [LessonComponent], imports: [PlayerComponent, StaffModule], exports: [LessonComponent, StaffModule] })
export class LessonModule {}
