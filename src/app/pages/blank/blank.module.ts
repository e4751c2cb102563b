import { NgModule } from '@angular/core';
import { RouterModule } from '@angular/router';

import { ComponentModule } from '../../components/component.module';
import { BlankPage } from './blank.page';

@NgModule({ declarations: [BlankPage], imports: [ComponentModule, RouterModule.forChild([{ path: '', component: BlankPage }])] })
export class BlankPageModule {}
