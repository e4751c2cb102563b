import { HTTP_INTERCEPTORS, provideHttpClient, withInterceptorsFromDi } from '@angular/common/http';
import { inject, isDevMode, NgModule, provideAppInitializer, provideZoneChangeDetection } from '@angular/core';
import { BrowserModule } from '@angular/platform-browser';
import { RouteReuseStrategy } from '@angular/router';
import { ServiceWorkerModule } from '@angular/service-worker';
import { IonicRouteStrategy } from '@ionic/angular/ionic-route-strategy';
import { provideIonicAngular } from '@ionic/angular/provide';
import { iosTransitionAnimation, mdTransitionAnimation } from '@ionic/core/components';

import { environment } from '../environments/environment';
import { AppComponent } from './app.component';
import { AppRoutingModule } from './app-routing.module';
import { ComponentModule } from './components/component.module';
import { KeepFocusDirective } from './components/keep-focus.directive';
import { SelectNumbersDirective } from './components/select-numbers.directive';
import { FeatureMenuComponent } from './components/side-menus/feature-menu.component';
import { MenuCartComponent } from './components/side-menus/menu-cart.component';
import { MenuListComponent } from './components/side-menus/menu-list.component';
import { MenuMakerRowComponent } from './components/side-menus/menu-maker-row.component';
import { MenuPageComponent } from './components/side-menus/menu-page.component';
import { MenuRowComponent } from './components/side-menus/menu-row.component';
import { UtilityMenuComponent } from './components/side-menus/utility-menu.component';
import { TokenInterceptor } from './interceptor/token.interceptor';
import { firstScreenDrawn } from './services/device/first-screen';
import { ThemeService } from './services/theme/theme.service';

@NgModule({
  declarations: [
    AppComponent,
    FeatureMenuComponent,
    UtilityMenuComponent,
    MenuListComponent,
    MenuRowComponent,
    MenuCartComponent,
    MenuPageComponent,
    KeepFocusDirective,
    SelectNumbersDirective,
    MenuMakerRowComponent,
  ],
  imports: [
    BrowserModule,
    ComponentModule,
    AppRoutingModule,
    ServiceWorkerModule.register('service-worker.js', {
      enabled: environment.production && !isDevMode(),
      registrationStrategy: () => firstScreenDrawn,
    }),
  ],
  providers: [
    provideZoneChangeDetection(),
    provideIonicAngular({
      hardwareBackButton: true,
      useSetInputAPI: true,
      animated: !matchMedia('(prefers-reduced-motion: reduce)').matches,
      // The kit's own, which it would fetch only when the first new page is ready to show.
      navAnimation: (outlet, change) => (change.mode === 'ios' ? iosTransitionAnimation : mdTransitionAnimation)(outlet, change),
    }),
    provideHttpClient(withInterceptorsFromDi()),
    { provide: HTTP_INTERCEPTORS, useClass: TokenInterceptor, multi: true },
    { provide: RouteReuseStrategy, useClass: IonicRouteStrategy },
    // The first screen already wears the business's look.
    provideAppInitializer(() => inject(ThemeService).loadThemeInInitializer()),
  ],
  bootstrap: [AppComponent],
})
export class AppModule {}
