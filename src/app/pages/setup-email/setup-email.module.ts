import { NgModule } from '@angular/core';
import { RouterModule } from '@angular/router';

import { StaffModule } from '../../components/staff.module';
import { SetupEmailPage } from './setup-email.page';

@NgModule({ declarations: [SetupEmailPage], imports: [StaffModule, RouterModule.forChild([{ path: '', component: SetupEmailPage }])] })
export class SetupEmailPageModule {}
