import { NgModule } from '@angular/core';
import { RouterModule } from '@angular/router';

import { StaffModule } from '../../components/staff.module';
import { StaffControlsImportAssetsPage } from './staff-controls-import-assets.page';

@NgModule({
  declarations: [StaffControlsImportAssetsPage],
  imports: [StaffModule, RouterModule.forChild([{ path: '', component: StaffControlsImportAssetsPage }])],
})
export class StaffControlsImportAssetsPageModule {}
