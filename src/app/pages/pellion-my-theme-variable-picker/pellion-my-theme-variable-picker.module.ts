import { NgModule } from '@angular/core';
import { IonRange } from '@ionic/angular/ion-range';

import { StaffModule } from '../../components/staff.module';
import { PellionMyThemeVariablePickerPage } from './pellion-my-theme-variable-picker.page';

@NgModule({ declarations: [PellionMyThemeVariablePickerPage], imports: [StaffModule, IonRange] })
export class PellionMyThemeVariablePickerPageModule {}
