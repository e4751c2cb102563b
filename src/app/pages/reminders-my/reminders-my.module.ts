import { NgModule } from '@angular/core';
import { RouterModule } from '@angular/router';

import { ComponentModule } from '../../components/component.module';
import { RemindersMyPage } from './reminders-my.page';

@NgModule({
  declarations: [RemindersMyPage],
  imports: [ComponentModule, RouterModule.forChild([{ path: '', component: RemindersMyPage }])],
})
export class RemindersMyPageModule {}
