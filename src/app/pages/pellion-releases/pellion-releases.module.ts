import { NgModule } from '@angular/core';
import { RouterModule } from '@angular/router';

import { StaffModule } from '../../components/staff.module';
import { PellionReleasesPage } from './pellion-releases.page';

@NgModule({
  declarations: [PellionReleasesPage],
  imports: [StaffModule, RouterModule.forChild([{ path: '', component: PellionReleasesPage }])],
})
export class PellionReleasesPageModule {}
