import { NgModule } from '@angular/core';

import { StaffModule } from '../../components/staff.module';
import { PellionRouteWizardPage } from './pellion-route-wizard.page';

@NgModule({ declarations: [PellionRouteWizardPage], imports: [StaffModule] })
export class PellionRouteWizardPageModule {}
