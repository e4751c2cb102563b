import { Component, computed, inject, input } from '@angular/core';

import { AUTH_STATES, PLATFORMS } from '../../../records/kind';
import { type MenuEntry, newMenuEntry } from '../../../records/theme';
import { AuthService } from '../../services/auth/auth.service';
import { GroupsService } from '../../services/groups/groups.service';
import { LocationService } from '../../services/location/location.service';
import { modalResult } from '../../services/overlays/modal-result';
import { Pickers } from '../../services/overlays/pickers.service';
import { ThemeService } from '../../services/theme/theme.service';

/** One link of a menu, the tab bar or the profile page. An existing one is changed as it is typed; its list is stored by whoever opened this. */
@Component({ standalone: false, templateUrl: './pellion-page-crud.page.html' })
export class PellionPageCrudPage {
  readonly auth = inject(AuthService);
  readonly groups = inject(GroupsService);
  readonly places = inject(LocationService);
  private readonly pickers = inject(Pickers);
  private readonly theme = inject(ThemeService);
  readonly states: readonly string[] = AUTH_STATES;
  readonly platforms: readonly string[] = PLATFORMS;
  readonly mode = input.required<'add' | 'edit'>();
  readonly page = input<MenuEntry>();
  /** The link stands in a menu of its own right: it can hold others and become the home page. */
  readonly showSubpages = input(false);
  readonly result = modalResult<MenuEntry, 'add' | 'edit' | 'delete' | 'home'>();

  readonly link = computed(() => {
    const given = this.page();
    // Links from the selector hold little more than a title and a route.
    const link = given ? Object.assign(given, newMenuEntry(given)) : this.newLink();
    if (this.theme.routeClipboard) link.route = this.theme.routeClipboard;
    this.theme.routeClipboard = null;
    return link;
  });

  private newLink(): MenuEntry {
    return newMenuEntry({ authStates: [...AUTH_STATES], platforms: [...PLATFORMS], availableAt: [...this.places.locationsStrings] });
  }

  async selectIcon(): Promise<void> {
    this.link().icon = (await this.pickers.icon()) ?? this.link().icon;
  }

  async addSubPage(): Promise<void> {
    const added = await this.pickers.newLink();
    if (added) this.link().dropdownPages.push(added);
  }
}
