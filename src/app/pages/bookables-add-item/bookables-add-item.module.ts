import { NgModule } from '@angular/core';

import { StaffModule } from '../../components/staff.module';
import { BookablesAddItemPage } from './bookables-add-item.page';

@NgModule({ declarations: [BookablesAddItemPage], imports: [StaffModule] })
export class BookablesAddItemPageModule {}
