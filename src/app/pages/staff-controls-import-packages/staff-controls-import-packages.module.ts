import { NgModule } from '@angular/core';
import { RouterModule } from '@angular/router';

import { StaffModule } from '../../components/staff.module';
import { StaffControlsImportPackagesPage } from './staff-controls-import-packages.page';

@NgModule({
  declarations: [StaffControlsImportPackagesPage],
  imports: [StaffModule, RouterModule.forChild([{ path: '', component: StaffControlsImportPackagesPage }])],
})
export class StaffControlsImportPackagesPageModule {}
