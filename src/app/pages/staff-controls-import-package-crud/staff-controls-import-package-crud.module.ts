import { NgModule } from '@angular/core';
import { RouterModule } from '@angular/router';

import { StaffModule } from '../../components/staff.module';
import { StaffControlsImportPackageCrudPage } from './staff-controls-import-package-crud.page';

@NgModule({
  declarations: [StaffControlsImportPackageCrudPage],
  imports: [StaffModule, RouterModule.forChild([{ path: '', component: StaffControlsImportPackageCrudPage }])],
})
export class StaffControlsImportPackageCrudPageModule {}
