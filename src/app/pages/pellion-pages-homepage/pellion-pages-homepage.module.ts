import { NgModule } from '@angular/core';

import { StaffModule } from '../../components/staff.module';
import { PellionPagesHomepagePage } from './pellion-pages-homepage.page';

@NgModule({ declarations: [PellionPagesHomepagePage], imports: [StaffModule] })
export class PellionPagesHomepagePageModule {}
