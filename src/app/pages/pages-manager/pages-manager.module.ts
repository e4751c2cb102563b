import { NgModule } from '@angular/core';
import { RouterModule } from '@angular/router';

import { StaffModule } from '../../components/staff.module';
import { PagesManagerPage } from './pages-manager.page';

@NgModule({
  declarations: [PagesManagerPage],
  imports: [StaffModule, RouterModule.forChild([{ path: '', component: PagesManagerPage }])],
})
export class PagesManagerPageModule {}
