import { NgModule } from '@angular/core';
import { RouterModule } from '@angular/router';

import { StaffModule } from '../../components/staff.module';
import { PellionMyThemePage } from './pellion-my-theme.page';

@NgModule({
  declarations: [PellionMyThemePage],
  imports: [StaffModule, RouterModule.forChild([{ path: '', component: PellionMyThemePage }])],
})
export class PellionMyThemePageModule {}
