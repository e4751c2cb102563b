import { NgModule } from '@angular/core';
import { RouterModule } from '@angular/router';

import { BookingModule } from '../../components/booking/booking.module';
import { BookablesPage } from './bookables.page';

@NgModule({ declarations: [BookablesPage], imports: [BookingModule, RouterModule.forChild([{ path: '', component: BookablesPage }])] })
export class BookablesPageModule {}
