import { NgModule } from '@angular/core';

import { ModalPageComponent } from './modal-page/modal-page.component';
import { CapitalsPipe, ChoicesPipe } from './pipes/pipes';
import { UiModule } from './ui.module';

const parts = [ModalPageComponent, CapitalsPipe, ChoicesPipe];

/** What every screen is made of. Modules of customer screens take this one. */
@NgModule({ declarations: parts, imports: [UiModule], exports: [UiModule, ...parts] })
export class ComponentModule {}
