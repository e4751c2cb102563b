import { NgModule } from '@angular/core';
import { RouterModule } from '@angular/router';

import { ComponentModule } from '../../components/component.module';
import { PagePage } from './page.page';

@NgModule({ declarations: [PagePage], imports: [ComponentModule, RouterModule.forChild([{ path: '', component: PagePage }])] })
export class PagePageModule {}
