import { NgModule } from '@angular/core';
import { RouterModule } from '@angular/router';

import { StaffModule } from '../../components/staff.module';
import { UserStaffCrudNotePage } from '../user-staff-crud-note/user-staff-crud-note.page';
import { UserStaffGroupsPage } from '../user-staff-groups/user-staff-groups.page';
import { RecordSectionComponent } from './record-section.component';
import { UserStaffDetailPage } from './user-staff-detail.page';

/** With the modals that only this page opens. */
@NgModule({
  declarations: [UserStaffDetailPage, RecordSectionComponent, UserStaffGroupsPage, UserStaffCrudNotePage],
  imports: [StaffModule, RouterModule.forChild([{ path: '', component: UserStaffDetailPage }])],
})
export class UserStaffDetailPageModule {}
