import { NgModule } from '@angular/core';

import { StaffModule } from '../../components/staff.module';
import { FormPosPage } from './form-pos.page';

@NgModule({ declarations: [FormPosPage], imports: [StaffModule] })
export class FormPosPageModule {}
