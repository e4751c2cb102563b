import { NgModule } from '@angular/core';
import { RouterModule } from '@angular/router';

import { ComponentModule } from '../../components/component.module';
import { FormsPage } from './forms.page';

@NgModule({ declarations: [FormsPage], imports: [ComponentModule, RouterModule.forChild([{ path: '', component: FormsPage }])] })
export class FormsPageModule {}
