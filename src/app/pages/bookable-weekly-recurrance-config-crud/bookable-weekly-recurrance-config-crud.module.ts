import { NgModule } from '@angular/core';

import { StaffModule } from '../../components/staff.module';
import { BookableWeeklyRecurranceConfigCrudPage } from './bookable-weekly-recurrance-config-crud.page';

@NgModule({ declarations: [BookableWeeklyRecurranceConfigCrudPage], imports: [StaffModule] })
export class BookableWeeklyRecurranceConfigCrudPageModule {}
