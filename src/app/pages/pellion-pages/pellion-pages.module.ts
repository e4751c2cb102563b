import { NgModule } from '@angular/core';
import { RouterModule } from '@angular/router';

import { StaffModule } from '../../components/staff.module';
import { DropdownLinksComponent } from './dropdown-links.component';
import { FeatureLinksComponent } from './feature-links.component';
import { HomeRulesComponent } from './home-rules.component';
import { PellionPagesPage } from './pellion-pages.page';

@NgModule({
  declarations: [PellionPagesPage, FeatureLinksComponent, DropdownLinksComponent, HomeRulesComponent],
  imports: [StaffModule, RouterModule.forChild([{ path: '', component: PellionPagesPage }])],
})
export class PellionPagesPageModule {}
