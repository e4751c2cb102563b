import { NgModule } from '@angular/core';
import { RouterModule } from '@angular/router';

import { ComponentModule } from '../../components/component.module';
import { ThanksPage } from './thanks.page';

@NgModule({ declarations: [ThanksPage], imports: [ComponentModule, RouterModule.forChild([{ path: '', component: ThanksPage }])] })
export class ThanksPageModule {}
