import { NgModule } from '@angular/core';
import { RouterModule } from '@angular/router';

import { ChatModule } from '../../components/chat/chat.module';
import { TimeRowsModule } from '../../components/rows/time-rows';
import { SupportPage } from './support.page';

@NgModule({
  declarations: [SupportPage],
  imports: [ChatModule, TimeRowsModule, RouterModule.forChild([{ path: '', component: SupportPage }])],
})
export class SupportPageModule {}
