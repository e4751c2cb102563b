import { inject, Injectable } from '@angular/core';

import type { StoredAudience } from '../../../records/kind';
import { PROFILE_SETTINGS, ProfileSettings } from '../../../records/profile-settings';
import { type MenuEntry, newMenuEntry, THEME } from '../../../records/theme';
import {
  adjustLinks,
  AudienceAdjustment,
  LinkedRecord,
  LinkScope,
  ownRecordsLinks,
  placesOf,
  recordLink,
} from '../../../rules/record-links';
import { flatMenu } from '../../../rules/theme';
import { Database } from '../database/database.service';
import { logged } from '../logged';
import { Overlays } from '../overlays/overlays.service';
import { audienceQuestions, menuOffer } from '../overlays/windows';
import { ThemeService } from '../theme/theme.service';

/** What staff decide about a new link. */
export interface AddToMenuChoice {
  type: LinkScope;
  placement: 'features' | 'utilities' | 'profile';
  /** The position in the chosen list. */
  index: number;
  /** Customers get links to their own records of this kind too. */
  addRecord: boolean;
  addRecordType: LinkScope | null;
  setHomepage: boolean;
}

/** Records whose audience was changed, once for each link that leads to them. */
export type UserGroupConfigurerResult = AudienceAdjustment[];

/** Keeps the app's navigation in step with what staff create. Fetched with the first record that staff save. */
@Injectable({ providedIn: 'root' })
export class MenuToolsService {
  private readonly database = inject(Database);
  private readonly theme = inject(ThemeService);
  private readonly overlays = inject(Overlays);

  /** Null while there is no such document; undefined when it could not be read, and must not be written either. */
  private async profileSettings(): Promise<ProfileSettings | null | undefined> {
    try {
      return await this.database.read<ProfileSettings>(PROFILE_SETTINGS.path);
    } catch (error) {
      console.error(error);
      return undefined;
    }
  }

  /** Offers a link to a record that no menu leads to yet. Done when staff have answered; the writes go on. */
  async offerLink(record: LinkedRecord, icon: string | null, offerProfilePage: boolean, audience: StoredAudience = {}): Promise<void> {
    const settings = await this.profileSettings();
    const { containers, ...places } = placesOf(record.kind, record.id, record.containerId);
    const ways = [...Object.values(places), record.containerId && containers];
    if (this.routes(settings).some((route) => route && ways.includes(route))) return;
    await this.ensureProfileLink();

    const answer = await this.overlays.openModal(menuOffer, { record, offerProfilePage });
    if (answer) void logged(this.place(recordLink(record, answer.data.type, icon, audience), record, answer.data, settings));
  }

  /** Every address that the navigation knows, dropdowns and rules for the home page included. */
  private routes(settings: ProfileSettings | null | undefined): (string | null)[] {
    const { pages, utilities, tabs, homepages } = this.theme;
    return [...flatMenu(pages, utilities), ...tabs, ...homepages, ...(settings?.customPages ?? [])].map(({ route }) => route);
  }

  /** Customers reach their own records over the profile page, so a link to it comes first. */
  private async ensureProfileLink(): Promise<void> {
    const { pages, utilities } = this.theme;
    if (flatMenu(pages, utilities).some(({ route }) => route === '/profile')) return;
    pages.push(newMenuEntry({ icon: 'person', title: 'Profile', route: '/profile' }));
    await this.database.merge(THEME.path, { pages });
  }

  private async place(
    link: MenuEntry,
    record: LinkedRecord,
    choice: AddToMenuChoice,
    settings: ProfileSettings | null | undefined,
  ): Promise<void> {
    const profile = settings?.customPages ?? [];
    const lists = { features: this.theme.pages, utilities: this.theme.utilities, profile };
    lists[choice.placement].splice(choice.index, 0, link);
    if (choice.placement === 'features') await this.database.merge(THEME.path, { pages: this.theme.pages });
    else if (choice.placement === 'utilities') await this.database.merge(THEME.path, { utilities: this.theme.utilities });
    else await this.saveProfile(settings, { customPages: profile });

    const own = choice.addRecord ? ownRecordsLinks(record, choice.addRecordType) : null;
    if (own?.links.length) {
      profile.push(...own.links);
      await this.saveProfile(settings, { customPages: profile, ...(own.paid && { showPaymentCards: true }) });
    }
    if (choice.setHomepage) await this.database.update(THEME.path, { homepage: link.route });
  }

  /** Settings that were never saved start from their defaults. */
  private async saveProfile(settings: ProfileSettings | null | undefined, change: Partial<ProfileSettings>): Promise<void> {
    if (settings === undefined) throw new Error('The profile links could not be read, so they are not written.');
    if (settings) await this.database.update(PROFILE_SETTINGS.path, change);
    else await this.database.merge(PROFILE_SETTINGS.path, { ...PROFILE_SETTINGS.blank(), ...change });
  }

  /** The lists whose links follow the audience of their records. */
  private async followingLinks() {
    const { pages, utilities, tabs } = this.theme;
    return { theme: { pages, utilities, tabs }, profile: (await this.profileSettings())?.customPages ?? [] };
  }

  /** Staff decide which records a user group sees; the links to these records follow. */
  async configureGroup(groupId: string, intention: boolean): Promise<void> {
    const linked = await this.followingLinks();
    const flatpaths = [...Object.values(linked.theme), linked.profile].flat().map(({ route }) => route);
    const answer = await this.overlays.openModal(audienceQuestions, { groupId, flatpaths, intention }, { cssClass: 'modal-full' });
    if (answer?.role !== 'adjust') return;
    const { theme, profile } = await this.followingLinks(); // the modal may have been open for long
    for (const change of answer.data) for (const links of [...Object.values(theme), profile]) adjustLinks(links, change);
    await this.database.update(THEME.path, theme);
    if (profile.length) await this.database.update(PROFILE_SETTINGS.path, { customPages: profile });
  }
}
