import { NgModule } from '@angular/core';

import { StaffModule } from '../../components/staff.module';
import { PellionPageCrudPage } from './pellion-page-crud.page';

@NgModule({ declarations: [PellionPageCrudPage], imports: [StaffModule] })
export class PellionPageCrudPageModule {}
