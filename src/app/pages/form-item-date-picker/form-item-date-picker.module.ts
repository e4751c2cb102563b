import { NgModule } from '@angular/core';
import { IonDatetime } from '@ionic/angular/ion-datetime';

import { ComponentModule } from '../../components/component.module';
import { FormItemDatePickerPage } from './form-item-date-picker.page';

@NgModule({ declarations: [FormItemDatePickerPage], imports: [ComponentModule, IonDatetime] })
export class FormItemDatePickerPageModule {}
