import { NgModule } from '@angular/core';
import { RouterModule } from '@angular/router';

import { ComponentModule } from '../../components/component.module';
import { MenuItemDetailsPage } from './menu-item-details.page';
import { OptionRowsComponent } from './option-rows.component';

@NgModule({
  declarations: [MenuItemDetailsPage, OptionRowsComponent],
  imports: [ComponentModule, RouterModule.forChild([{ path: '', component: MenuItemDetailsPage }])],
})
export class MenuItemDetailsPageModule {}
