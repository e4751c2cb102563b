import { NgModule } from '@angular/core';

import { StaffModule } from '../../components/staff.module';
import { ContentCtaCrudPage } from './content-cta-crud.page';

@NgModule({ declarations: [ContentCtaCrudPage], imports: [StaffModule] })
export class ContentCtaCrudPageModule {}
