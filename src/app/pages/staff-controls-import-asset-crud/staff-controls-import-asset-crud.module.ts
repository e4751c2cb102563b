import { NgModule } from '@angular/core';
import { RouterModule } from '@angular/router';

import { StaffModule } from '../../components/staff.module';
import { StaffControlsImportAssetCrudPage } from './staff-controls-import-asset-crud.page';

@NgModule({
  declarations: [StaffControlsImportAssetCrudPage],
  imports: [StaffModule, RouterModule.forChild([{ path: '', component: StaffControlsImportAssetCrudPage }])],
})
export class StaffControlsImportAssetCrudPageModule {}
