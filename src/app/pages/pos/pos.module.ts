import { NgModule } from '@angular/core';
import { RouterModule } from '@angular/router';

import { StaffModule } from '../../components/staff.module';
import { PosPage } from './pos.page';

@NgModule({
  declarations: [PosPage],
  imports: [StaffModule, RouterModule.forChild([{ path: '', component: PosPage }])],
})
export class PosPageModule {}
