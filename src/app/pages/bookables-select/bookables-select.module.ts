import { NgModule } from '@angular/core';
import { RouterModule } from '@angular/router';
import { IonCheckbox } from '@ionic/angular/ion-checkbox';

import { BookingModule } from '../../components/booking/booking.module';
import { BookablesSelectPage } from './bookables-select.page';

@NgModule({
  declarations: [BookablesSelectPage],
  imports: [BookingModule, IonCheckbox, RouterModule.forChild([{ path: '', component: BookablesSelectPage }])],
})
export class BookablesSelectPageModule {}
