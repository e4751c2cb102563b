import { NgModule } from '@angular/core';
import { RouterModule } from '@angular/router';

import { BookingModule } from '../../components/booking/booking.module';
import { BookableGroupPage } from './bookable-group.page';

@NgModule({
  declarations: [BookableGroupPage],
  imports: [BookingModule, RouterModule.forChild([{ path: '', component: BookableGroupPage }])],
})
export class BookableGroupPageModule {}
