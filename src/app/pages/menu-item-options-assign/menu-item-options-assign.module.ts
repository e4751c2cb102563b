import { FormModule } from '../../components/form.module';
import { NgModule } from '@angular/core';

import { OptionTreeModule } from '../option-tree/option-tree.module';
import { MenuItemOptionsAssignPage } from './menu-item-options-assign.page';

@NgModule({ declarations: [MenuItemOptionsAssignPage], imports: [FormModule, OptionTreeModule] })
export class MenuItemOptionsAssignPageModule {}
