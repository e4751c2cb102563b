import { NgModule } from '@angular/core';
import { IonRange } from '@ionic/angular/ion-range';

import { StaffModule } from '../../components/staff.module';
import { StaffControlsUserGroupConfigureCrudPage } from './staff-controls-user-group-configure-crud.page';

@NgModule({ declarations: [StaffControlsUserGroupConfigureCrudPage], imports: [StaffModule, IonRange] })
export class StaffControlsUserGroupConfigureCrudPageModule {}
