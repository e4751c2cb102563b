import { Component, inject } from '@angular/core';
import { Platform } from '@ionic/angular/platform';

import { AuthService } from '../../services/auth/auth.service';
import { PagesService } from '../../services/pages/pages.service';
import { EmulationService } from '../../services/theme/emulation.service';
import { ThemeService } from '../../services/theme/theme.service';

/** The business's features, with the way to the controls for its staff. */
@Component({
  selector: 'app-feature-menu',
  standalone: false,
  host: { class: 'ion-page' },
  template: `
    @if (pages.featureMenuPage; as page) {
      <app-menu-page side="Feature" [page]="page" />
    } @else {
      <ion-header>
        <ion-toolbar class="navbar"><ion-title>Features</ion-title></ion-toolbar>
      </ion-header>
      <ion-content class="sidemenucontent"><app-menu-list [entries]="theme.pages" /></ion-content>
      <ion-footer class="sidemenucontent" role="none">
        @if (!auth.staff) {
          <app-menu-maker-row side="start" />
        }
        @if (auth.staff || auth.manager || auth.director || auth.developer) {
          <ion-item-sliding>
            @if (inBrowser) {
              <ion-item-options side="start">
                @if (!auth.emulatePhone) {
                  <app-swipe-option label="Phone" icon="phone-portrait" (press)="emulation.show('phone', { split: false })" />
                }
                @if (!auth.emulateTablet) {
                  <app-swipe-option label="Tablet" icon="tablet-portrait" (press)="emulation.show('tablet', { split: true })" />
                }
                @if (auth.emulatePhone || auth.emulateTablet) {
                  <app-swipe-option label="Computer" icon="laptop" (press)="emulation.show('full', { split: true })" />
                }
              </ion-item-options>
            }
            <app-menu-row [entry]="controls" />
          </ion-item-sliding>
        }
      </ion-footer>
    }
  `,
})
export class FeatureMenuComponent {
  readonly theme = inject(ThemeService);
  readonly auth = inject(AuthService);
  readonly pages = inject(PagesService);
  readonly emulation = inject(EmulationService);
  readonly controls = { icon: 'settings', title: 'Controls', route: '/controls' };
  readonly inBrowser = !inject(Platform).is('hybrid');
}
