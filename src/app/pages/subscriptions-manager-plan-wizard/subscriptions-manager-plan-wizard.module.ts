import { NgModule } from '@angular/core';

import { StaffModule } from '../../components/staff.module';
import { SubscriptionsManagerPlanWizardPage } from './subscriptions-manager-plan-wizard.page';

@NgModule({ declarations: [SubscriptionsManagerPlanWizardPage], imports: [StaffModule] })
export class SubscriptionsManagerPlanWizardPageModule {}
