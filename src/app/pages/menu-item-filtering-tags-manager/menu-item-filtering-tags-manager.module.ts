import { NgModule } from '@angular/core';
import { RouterModule } from '@angular/router';

import { StaffModule } from '../../components/staff.module';
import { MenuItemFilteringTagsManagerPage } from './menu-item-filtering-tags-manager.page';

@NgModule({
  declarations: [MenuItemFilteringTagsManagerPage],
  imports: [StaffModule, RouterModule.forChild([{ path: '', component: MenuItemFilteringTagsManagerPage }])],
})
export class MenuItemFilteringTagsManagerPageModule {}
