import { NgModule } from '@angular/core';

import { ComponentModule } from '../../components/component.module';
import { FormModule } from '../../components/form.module';
import { TimeRowsModule } from '../../components/rows/time-rows';
import { TimerCompletionCrudPage } from './timer-completion-crud.page';

@NgModule({ declarations: [TimerCompletionCrudPage], imports: [ComponentModule, FormModule, TimeRowsModule] })
export class TimerCompletionCrudPageModule {}
