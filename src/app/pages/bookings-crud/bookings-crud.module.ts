import { NgModule } from '@angular/core';
import { RouterModule } from '@angular/router';

import { ComponentModule } from '../../components/component.module';
import { FormModule } from '../../components/form.module';
import { BookingsCrudPage } from './bookings-crud.page';
import { PriceChoicesComponent } from './price-choices.component';

@NgModule({
  declarations: [BookingsCrudPage, PriceChoicesComponent],
  imports: [ComponentModule, FormModule, RouterModule.forChild([{ path: '', component: BookingsCrudPage }])],
})
export class BookingsCrudPageModule {}
