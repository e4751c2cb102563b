import { NgModule } from '@angular/core';
import { RouterModule } from '@angular/router';

import { StaffModule } from '../../components/staff.module';
import { StaffEmbeddingPage } from './staff-embedding.page';

@NgModule({
  declarations: [StaffEmbeddingPage],
  imports: [StaffModule, RouterModule.forChild([{ path: '', component: StaffEmbeddingPage }])],
})
export class StaffEmbeddingPageModule {}
