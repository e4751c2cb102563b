/*
 * Declares the map modal and sets up no route for it.
 */
import { NgModule } from '@angular/core';

import { ComponentModule } from '../../components/component.module';
import { FormItemLocationPickerPage } from './form-item-location-picker.page';

@NgModule({ declarations: [FormItemLocationPickerPage], imports: [ComponentModule] })
export class FormItemLocationPickerPageModule {}
