import { NgModule } from '@angular/core';
import { RouterModule } from '@angular/router';

import { ComponentModule } from '../../components/component.module';
import { LockedOutPage } from './locked-out.page';

@NgModule({
  declarations: [LockedOutPage],
  imports: [ComponentModule, RouterModule.forChild([{ path: '', component: LockedOutPage }])],
})
export class LockedOutPageModule {}
