import { NgModule } from '@angular/core';
import { RouterModule } from '@angular/router';

import { ChatModule } from '../../components/chat/chat.module';
import { StaffModule } from '../../components/staff.module';
import { PellionSupportPage } from './pellion-support.page';

@NgModule({
  declarations: [PellionSupportPage],
  imports: [ChatModule, StaffModule, RouterModule.forChild([{ path: '', component: PellionSupportPage }])],
})
export class PellionSupportPageModule {}
