import { NgModule } from '@angular/core';
import { RouterModule } from '@angular/router';

import { StaffModule } from '../../components/staff.module';
import { SetupStripePage } from './setup-stripe.page';

@NgModule({ declarations: [SetupStripePage], imports: [StaffModule, RouterModule.forChild([{ path: '', component: SetupStripePage }])] })
export class SetupStripePageModule {}
