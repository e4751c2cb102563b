import { Component, inject } from '@angular/core';

import type { MenuEntry } from '../../../records/theme';
import { unreadBehind } from '../../../rules/inbox';
import { AuthService } from '../../services/auth/auth.service';
import { LinksService } from '../../services/auth/links.service';
import { asAddress, pageAddress } from '../../services/page-address';
import { ThemeService } from '../../services/theme/theme.service';

/** Staff see here how the tabs they edit will look. */
const TAB_EDITOR = '/pages/manager?mode=tabs';

/** The business's tabs, where the theme or the page's menu entry wants them. */
@Component({
  selector: 'app-tabbar',
  standalone: false,
  template: `
    @if (shown) {
      <ion-tab-bar [selectedTab]="address()">
        @for (tab of theme.tabs; track $index) {
          <ion-tab-button [tab]="asAddress(tab.route)" (click)="navigate(tab)">
            <ion-icon [name]="tab.icon" />
            @if (tab.title) {
              <ion-label>{{ tab.title }}</ion-label>
            }
            @if (unreadBehind(tab.route, auth.badges); as count) {
              <ion-badge color="danger">{{ count }}</ion-badge>
            }
          </ion-tab-button>
        }
      </ion-tab-bar>
    }
  `,
})
export class TabbarComponent {
  readonly auth = inject(AuthService);
  readonly theme = inject(ThemeService);
  readonly unreadBehind = unreadBehind;
  readonly asAddress = asAddress;
  readonly address = pageAddress();
  private readonly links = inject(LinksService);

  get shown(): boolean {
    const wanted = this.theme.defaults.booleanshowtabbar || this.theme.returnPageFromFeaturesArray(this.address())?.useDefaultTabs;
    return wanted || this.address() === TAB_EDITOR;
  }

  navigate(tab: MenuEntry): void {
    void this.links.follow(tab.route, { animated: false });
  }
}
