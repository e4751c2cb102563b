import { NgModule } from '@angular/core';
import { RouterModule } from '@angular/router';

import { routes } from './routes';

@NgModule({ imports: [RouterModule.forRoot(routes, { useHash: true, canceledNavigationResolution: 'computed' })], exports: [RouterModule] })
export class AppRoutingModule {}
