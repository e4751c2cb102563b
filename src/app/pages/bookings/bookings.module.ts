import { NgModule } from '@angular/core';
import { RouterModule } from '@angular/router';

import { ComponentModule } from '../../components/component.module';
import { BookingsPage } from './bookings.page';

@NgModule({
  declarations: [BookingsPage],
  imports: [ComponentModule, RouterModule.forChild([{ path: '', component: BookingsPage }])],
})
export class BookingsPageModule {}
