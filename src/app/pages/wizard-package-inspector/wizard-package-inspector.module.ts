import { NgModule } from '@angular/core';

import { StaffModule } from '../../components/staff.module';
import { WizardPackageInspectorPage } from './wizard-package-inspector.page';

@NgModule({ declarations: [WizardPackageInspectorPage], imports: [StaffModule] })
export class WizardPackageInspectorPageModule {}
