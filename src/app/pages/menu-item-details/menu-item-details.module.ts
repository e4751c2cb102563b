import { FormModule } from '../../components/form.module';
import { NgModule } from '@angular/core';
import { RouterModule } from '@angular/router';

import { ComponentModule } from '../../components/component.module';
import { toMarkup } from '../../services/markdown';
import { drawAtOnce } from '../../components/rich-text/rich-text.component';
import { MenuItemOptionsSelectPage } from '../menu-item-options-select/menu-item-options-select.page';
import { MenuItemDetailsPage } from './menu-item-details.page';
import { OptionRowsComponent } from './option-rows.component';
import { StorePurchaseComponent } from './store-purchase.component';

@NgModule({
  declarations: [MenuItemDetailsPage, OptionRowsComponent, StorePurchaseComponent, MenuItemOptionsSelectPage],
  imports: [FormModule, ComponentModule, RouterModule.forChild([{ path: '', component: MenuItemDetailsPage }])],
})
export class MenuItemDetailsPageModule {
  constructor() {
    drawAtOnce(toMarkup);
  }
}
