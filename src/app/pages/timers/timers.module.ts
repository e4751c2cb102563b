import { NgModule } from '@angular/core';
import { RouterModule } from '@angular/router';

import { ComponentModule } from '../../components/component.module';
import { TimersPage } from './timers.page';

@NgModule({ declarations: [TimersPage], imports: [ComponentModule, RouterModule.forChild([{ path: '', component: TimersPage }])] })
export class TimersPageModule {}
