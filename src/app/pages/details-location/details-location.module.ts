import { NgModule } from '@angular/core';
import { RouterModule } from '@angular/router';

import { ComponentModule } from '../../components/component.module';
import { DetailsLocationPage } from './details-location.page';

@NgModule({
  declarations: [DetailsLocationPage],
  imports: [ComponentModule, RouterModule.forChild([{ path: '', component: DetailsLocationPage }])],
})
export class DetailsLocationPageModule {}
