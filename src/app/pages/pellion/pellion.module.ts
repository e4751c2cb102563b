import { NgModule } from '@angular/core';
import { RouterModule } from '@angular/router';

import { ComponentModule } from '../../components/component.module';
import { PellionPage } from './pellion.page';

@NgModule({ declarations: [PellionPage], imports: [ComponentModule, RouterModule.forChild([{ path: '', component: PellionPage }])] })
export class PellionPageModule {}
