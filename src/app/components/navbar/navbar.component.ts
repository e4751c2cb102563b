import { Component, EventEmitter, inject, Input, Output } from '@angular/core';
import { Router } from '@angular/router';
import { MenuController } from '@ionic/angular/menu-controller';
import { NavController } from '@ionic/angular/nav-controller';

import { environment } from '../../../environments/environment';
import type { MenuEntry } from '../../../records/theme';
import { unreadBehind } from '../../../rules/inbox';
import { flatMenu } from '../../../rules/theme';
import { AuthService } from '../../services/auth/auth.service';
import { LinksService } from '../../services/auth/links.service';
import { pageAddress } from '../../services/page-address';
import { ThemeService } from '../../services/theme/theme.service';
import { TimerService } from '../../services/timer/timer.service';

/** The top bar of a page: the way out, the page's own actions, the running timer and the logo that leads home. */
@Component({ selector: 'app-navbar', standalone: false, templateUrl: './navbar.component.html' })
export class NavbarComponent {
  readonly theme = inject(ThemeService);
  readonly timer = inject(TimerService);
  private readonly router = inject(Router);
  private readonly auth = inject(AuthService);
  private readonly links = inject(LinksService);
  private readonly nav = inject(NavController);
  private readonly menus = inject(MenuController);

  @Input() optionIcon = 'more';
  @Input() optionLabel = 'Options';
  @Input() optionEmit = false;
  @Input() utilityRoute: string | null = null;
  @Input() utilityIcon = 'more';
  /** The utility button raises `utilityPress` instead of opening the utility menu. Like one with a route it is called by `utilityLabel`. */
  @Input() utilityEmit = false;
  @Input() utilityLabel = '';
  /** Where the back button leads without a history. */
  @Input() defaultBack = 'zuvo';
  @Input() forceMenu = false;
  @Input() forceBack = false;
  @Input() forceHideSplit = false;
  @Output() readonly utilityPress = new EventEmitter<'clicked'>();
  @Output() readonly optionPress = new EventEmitter<'clicked'>();

  readonly appname = environment.appName;
  private readonly address = pageAddress();

  get page(): MenuEntry | undefined {
    return this.theme.returnPageFromFeaturesArray(this.address());
  }

  get showsMenu(): boolean {
    const { page } = this;
    const isHome = this.theme.isHome(this.address());
    return !this.forceBack && !page?.forceBack && (this.forceMenu || isHome || !!page);
  }

  get showsUtility(): boolean {
    const hasAction = this.utilityRoute !== null || this.utilityEmit;
    return hasAction || (!this.theme.utilitiesDisabled && (!this.theme.wide.matches || this.theme.splitDisabled));
  }

  /** Whether answers of the business wait in a menu, which is closed on phones. */
  holdsUnread(menu: MenuEntry[]): boolean {
    return flatMenu(menu, []).some(({ route }) => unreadBehind(route, this.auth.badges));
  }

  navigate(): void {
    if (this.utilityRoute) void this.nav.navigateForward(this.utilityRoute);
    else if (this.utilityEmit) this.utilityPress.emit('clicked');
    else void this.menus.toggle('end');
  }

  /** While a sequence runs, its own page counts as home. */
  routeHome(): void {
    if (this.timer.subjectTimer) this.toSequenceHome();
    else void this.auth.goHome();
  }

  toSequenceHome(): void {
    void this.links.follow(this.timer.interval?.onStartRoute || `/sequences/${this.timer.subjectTimer?.id}`);
  }

  setRoute(): void {
    this.theme.routeClipboard = this.router.url;
    this.theme.routeClipMode = false;
  }
}
