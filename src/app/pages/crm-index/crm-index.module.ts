import { NgModule } from '@angular/core';
import { RouterModule } from '@angular/router';

import { StaffModule } from '../../components/staff.module';
import { CrmIndexPage } from './crm-index.page';

@NgModule({
  declarations: [CrmIndexPage],
  imports: [StaffModule, RouterModule.forChild([{ path: '', component: CrmIndexPage }])],
})
export class CrmIndexPageModule {}
