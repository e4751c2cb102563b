import { NgModule } from '@angular/core';
import { RouterModule } from '@angular/router';

import { ComponentModule } from '../../components/component.module';
import { ApplinkPage } from './applink.page';

@NgModule({ declarations: [ApplinkPage], imports: [ComponentModule, RouterModule.forChild([{ path: '', component: ApplinkPage }])] })
export class ApplinkPageModule {}
