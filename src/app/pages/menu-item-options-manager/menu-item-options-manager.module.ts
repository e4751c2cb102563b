import { NgModule } from '@angular/core';
import { RouterModule } from '@angular/router';

import { OptionTreeModule } from '../option-tree/option-tree.module';
import { MenuItemOptionsManagerPage } from './menu-item-options-manager.page';

@NgModule({
  declarations: [MenuItemOptionsManagerPage],
  imports: [OptionTreeModule, RouterModule.forChild([{ path: '', component: MenuItemOptionsManagerPage }])],
})
export class MenuItemOptionsManagerPageModule {}
