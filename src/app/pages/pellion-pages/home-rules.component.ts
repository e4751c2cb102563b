import { Component, inject, input } from '@angular/core';

import type { HomepageRule } from '../../../records/theme';
import type { Entries } from '../../components/entries/entry-list';
import { GroupsService } from '../../services/groups/groups.service';
import { LocationService } from '../../services/location/location.service';
import { Pickers } from '../../services/overlays/pickers.service';
import { ThemeService } from '../../services/theme/theme.service';

/** Which page is home, for whom. */
@Component({
  selector: 'app-home-rules',
  standalone: false,
  templateUrl: './home-rules.component.html',
  styles: `
    :host {
      display: contents;
    }
    ion-chip ion-icon {
      margin: 0 6px 0 0;
      font-size: 16px;
    }
  `,
})
export class HomeRulesComponent {
  readonly theme = inject(ThemeService);
  private readonly pickers = inject(Pickers);
  private readonly groups = inject(GroupsService);
  private readonly places = inject(LocationService);
  readonly rules = input.required<Entries<HomepageRule>>();

  /** For whom a rule is, in small letters. */
  conditions({ location, group, platform }: HomepageRule): string {
    const names = [
      location && this.places.returnLocationObjectFromId(location)?.name,
      group && this.groups.returnGroup(group)?.name,
      platform,
    ];
    return names.flatMap((name) => (name ? [` -- ${name.toLowerCase()} --`] : [])).join('');
  }

  async selectHomepageRoute(): Promise<void> {
    this.theme.homepage = (await this.pickers.route()) ?? this.theme.homepage;
  }
}
