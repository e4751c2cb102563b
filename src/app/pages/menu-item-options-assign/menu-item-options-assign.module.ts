import { NgModule } from '@angular/core';

import { OptionTreeModule } from '../option-tree/option-tree.module';
import { MenuItemOptionsAssignPage } from './menu-item-options-assign.page';

@NgModule({ declarations: [MenuItemOptionsAssignPage], imports: [OptionTreeModule] })
export class MenuItemOptionsAssignPageModule {}
