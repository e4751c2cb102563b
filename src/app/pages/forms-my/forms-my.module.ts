import { NgModule } from '@angular/core';
import { RouterModule } from '@angular/router';

import { ComponentModule } from '../../components/component.module';
import { FormsMyPage } from './forms-my.page';

@NgModule({ declarations: [FormsMyPage], imports: [ComponentModule, RouterModule.forChild([{ path: '', component: FormsMyPage }])] })
export class FormsMyPageModule {}
