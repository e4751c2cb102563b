import { NgModule } from '@angular/core';
import { RouterModule } from '@angular/router';

import { ComponentModule } from '../../components/component.module';
import { SavedItemsPage } from './saved-items.page';

@NgModule({ declarations: [SavedItemsPage], imports: [ComponentModule, RouterModule.forChild([{ path: '', component: SavedItemsPage }])] })
export class SavedItemsPageModule {}
