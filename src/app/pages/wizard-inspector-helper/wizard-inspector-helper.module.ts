/*
 * Declares the class wizard with the exports of StaffModule, and gives it no route.
 */
import { NgModule } from '@angular/core';

import { StaffModule } from '../../components/staff.module';
import { WizardInspectorHelperComponent } from './wizard-inspector-helper.component';

@NgModule({ declarations: [WizardInspectorHelperComponent], imports: [StaffModule] })
export class WizardInspectorHelperModule {}
