import { NgModule } from '@angular/core';
import { RouterModule } from '@angular/router';

import { StaffModule } from '../../components/staff.module';
import { SetupTwilioPage } from './setup-twilio.page';

@NgModule({ declarations: [SetupTwilioPage], imports: [StaffModule, RouterModule.forChild([{ path: '', component: SetupTwilioPage }])] })
export class SetupTwilioPageModule {}
