import { NgModule } from '@angular/core';
import { RouterModule } from '@angular/router';

import { ComponentModule } from '../../components/component.module';
import { MenuPage } from './menu.page';

@NgModule({ declarations: [MenuPage], imports: [ComponentModule, RouterModule.forChild([{ path: '', component: MenuPage }])] })
export class MenuPageModule {}
