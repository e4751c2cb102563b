import { NgModule } from '@angular/core';
import { RouterModule } from '@angular/router';

import { ChatModule } from '../../components/chat/chat.module';
import { StaffModule } from '../../components/staff.module';
import { SupportStaffResponderPage } from './support-staff-responder.page';

@NgModule({
  declarations: [SupportStaffResponderPage],
  imports: [ChatModule, StaffModule, RouterModule.forChild([{ path: '', component: SupportStaffResponderPage }])],
})
export class SupportStaffResponderPageModule {}
