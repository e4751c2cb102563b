import { NgModule } from '@angular/core';

import { StaffModule } from '../../components/staff.module';
import { BookablesAddStatusNotificationPage } from './bookables-add-status-notification.page';

@NgModule({ declarations: [BookablesAddStatusNotificationPage], imports: [StaffModule] })
export class BookablesAddStatusNotificationPageModule {}
