import { NgModule } from '@angular/core';
import { RouterModule } from '@angular/router';

import { ComponentModule } from '../../components/component.module';
import { MenusIndexPage } from './menus-index.page';

@NgModule({ declarations: [MenusIndexPage], imports: [ComponentModule, RouterModule.forChild([{ path: '', component: MenusIndexPage }])] })
export class MenusIndexPageModule {}
