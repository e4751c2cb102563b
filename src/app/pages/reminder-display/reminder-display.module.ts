import { NgModule } from '@angular/core';
import { RouterModule } from '@angular/router';

import { ComponentModule } from '../../components/component.module';
import { FormModule } from '../../components/form.module';
import { ReminderDisplayPage } from './reminder-display.page';

@NgModule({
  declarations: [ReminderDisplayPage],
  imports: [ComponentModule, FormModule, RouterModule.forChild([{ path: '', component: ReminderDisplayPage }])],
})
export class ReminderDisplayPageModule {}
