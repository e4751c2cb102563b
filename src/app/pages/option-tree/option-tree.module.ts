import { NgModule } from '@angular/core';

import { StaffModule } from '../../components/staff.module';
import { OptionTreeComponent } from './option-tree.component';

@NgModule({ declarations: [OptionTreeComponent], imports: [StaffModule], exports: [StaffModule, OptionTreeComponent] })
export class OptionTreeModule {}
