import { Component, inject } from '@angular/core';
import { Router } from '@angular/router';
import { NavController } from '@ionic/angular/nav-controller';

import type { MenuEntry } from '../../../records/theme';
import { ThemeService } from '../../services/theme/theme.service';

/** Staff see here how the tabs they edit will look. */
const TAB_EDITOR = '/pages/manager?mode=tabs';

/** The business's tabs, where the theme or the page's menu entry wants them. */
@Component({
  selector: 'app-tabbar',
  standalone: false,
  template: `
    @if (shown) {
      <ion-tab-bar [selectedTab]="address">
        @for (tab of theme.tabs; track $index) {
          <ion-tab-button [tab]="tab.route" (click)="navigate(tab)">
            <ion-icon [name]="tab.icon" />
            @if (tab.title) {
              <ion-label>{{ tab.title }}</ion-label>
            }
          </ion-tab-button>
        }
      </ion-tab-bar>
    }
  `,
})
export class TabbarComponent {
  readonly theme = inject(ThemeService);
  private readonly router = inject(Router);
  readonly address = this.router.url;
  private readonly nav = inject(NavController);

  get shown(): boolean {
    const wanted = this.theme.defaults.booleanshowtabbar || this.theme.returnPageFromFeaturesArray(this.address)?.useDefaultTabs;
    return wanted || this.router.url === TAB_EDITOR;
  }

  navigate(tab: MenuEntry): void {
    void this.nav.navigateForward(tab.route, { animated: false });
  }
}
