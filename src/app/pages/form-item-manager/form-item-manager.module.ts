/*
 * Bundles the question modal with its components for type, settings and condition. None is
 * exported, so templates of other modules cannot use them.
 */
import { NgModule } from '@angular/core';

import { StaffModule } from '../../components/staff.module';
import { FormItemManagerPage } from './form-item-manager.page';
import { ItemConditionComponent } from './item-condition.component';
import { ItemSettingComponent, OptionLinesComponent } from './item-setting.component';
import { ItemTypeComponent } from './item-type.component';

@NgModule({
  declarations: [FormItemManagerPage, ItemConditionComponent, ItemSettingComponent, ItemTypeComponent, OptionLinesComponent],
  imports: [StaffModule],
})
export class FormItemManagerPageModule {}
