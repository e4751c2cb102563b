import { NgModule } from '@angular/core';

import { CardListComponent, NoticeCardComponent, RecordCardComponent } from './cards/cards.component';
import { MapComponent } from './map/map.component';
import { ModalPageComponent } from './modal-page/modal-page.component';
import { CapitalsPipe, ChoicesPipe, WhenPipe } from './pipes/pipes';
import { UiModule } from './ui.module';

const parts = [
  ModalPageComponent,
  CardListComponent,
  RecordCardComponent,
  NoticeCardComponent,
  MapComponent,
  CapitalsPipe,
  ChoicesPipe,
  WhenPipe,
];

/** What every screen is made of. Modules of customer screens take this one. */
@NgModule({ declarations: parts, imports: [UiModule], exports: [UiModule, ...parts] })
export class ComponentModule {}
