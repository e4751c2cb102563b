import { NgModule } from '@angular/core';
import { RouterModule } from '@angular/router';

import { ChannelsModule } from '../../components/channels/channels.component';
import { ComponentModule } from '../../components/component.module';
import { FormModule } from '../../components/form.module';
import { TimeRowsModule } from '../../components/rows/time-rows';
import { ReminderCrudPage } from './reminder-crud.page';

@NgModule({
  declarations: [ReminderCrudPage],
  imports: [
    ComponentModule,
    ChannelsModule,
    FormModule,
    TimeRowsModule,
    RouterModule.forChild([{ path: '', component: ReminderCrudPage }]),
  ],
})
export class ReminderCrudPageModule {}
