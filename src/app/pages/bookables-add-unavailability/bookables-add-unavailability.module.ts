import { NgModule } from '@angular/core';

import { StaffModule } from '../../components/staff.module';
import { BookablesAddUnavailabilityPage } from './bookables-add-unavailability.page';

@NgModule({ declarations: [BookablesAddUnavailabilityPage], imports: [StaffModule] })
export class BookablesAddUnavailabilityPageModule {}
