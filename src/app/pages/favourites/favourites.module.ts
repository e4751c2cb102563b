import { NgModule } from '@angular/core';
import { RouterModule } from '@angular/router';

import { ComponentModule } from '../../components/component.module';
import { FavouritesPage } from './favourites.page';

@NgModule({ declarations: [FavouritesPage], imports: [ComponentModule, RouterModule.forChild([{ path: '', component: FavouritesPage }])] })
export class FavouritesPageModule {}
