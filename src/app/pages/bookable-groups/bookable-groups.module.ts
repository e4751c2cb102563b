import { NgModule } from '@angular/core';
import { RouterModule } from '@angular/router';

import { ComponentModule } from '../../components/component.module';
import { BookableGroupsPage } from './bookable-groups.page';

@NgModule({
  declarations: [BookableGroupsPage],
  imports: [ComponentModule, RouterModule.forChild([{ path: '', component: BookableGroupsPage }])],
})
export class BookableGroupsPageModule {}
