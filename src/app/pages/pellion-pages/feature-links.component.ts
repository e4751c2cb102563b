import { Component, inject, output } from '@angular/core';

import type { PickedLink } from '../../../records/picked-link';
import type { MenuEntry } from '../../../records/theme';
import { linkEntries } from '../../components/link-list/link-entries';
import { Pickers } from '../../services/overlays/pickers.service';
import { ThemeService } from '../../services/theme/theme.service';

/** The feature menu. While entries are open, others can be moved into them; it is dragged and edited while all are closed. */
@Component({ selector: 'app-feature-links', standalone: false, templateUrl: './feature-links.component.html' })
export class FeatureLinksComponent {
  readonly theme = inject(ThemeService);
  private readonly pickers = inject(Pickers);
  /** Staff want this link's page as the home page. */
  readonly home = output<MenuEntry>();
  readonly entries = linkEntries(
    () => this.theme.pages,
    () => true,
    { changed: () => this.changed(), home: (link) => this.home.emit(link) },
  );

  get anyDropdownsOpen(): boolean {
    return this.theme.pages.some(({ dropdownOpen }) => dropdownOpen);
  }

  changed(): void {
    this.theme.markChanged('features');
  }

  async addSubPage(place: number): Promise<void> {
    const links = await this.pickers.links();
    if (links?.length) this.hold(this.theme.pages[place], links);
  }

  private hold(entry: MenuEntry, links: PickedLink[]): void {
    this.changed();
    entry.dropdownPages = [...(entry.dropdownPages ?? []), ...(links as MenuEntry[])];
  }

  subpageToPage({ dropdownPages }: MenuEntry, place: number): void {
    this.changed();
    this.theme.pages.push(...dropdownPages.splice(place, 1));
  }

  /** Into every entry that is open. */
  moveToSubroute(place: number): void {
    const [moved] = this.theme.pages.splice(place, 1);
    for (const entry of this.theme.pages) if (entry.dropdownOpen) this.hold(entry, [moved]);
  }
}
