import { Component, inject } from '@angular/core';

import { PROFILE_SETTINGS, type ProfileSettings } from '../../../records/profile-settings';
import { type MenuEntry, newMenuEntry } from '../../../records/theme';
import { settingsEditor } from '../../components/settings-editor/settings-editor';
import { Pickers } from '../../services/overlays/pickers.service';

@Component({ standalone: false, templateUrl: './user-profile-settings-manager.page.html' })
export class UserProfileSettingsManagerPage {
  private readonly pickers = inject(Pickers);
  /** A flag that the stored document lacks is off. */
  readonly settings = settingsEditor(PROFILE_SETTINGS, (found) => {
    const customPages = (found.customPages ?? []).map((link) => newMenuEntry(link));
    return { ...found, customPages } as ProfileSettings;
  });

  async addPage({ customPages }: ProfileSettings): Promise<void> {
    customPages.push(...(((await this.pickers.links()) ?? []) as MenuEntry[]));
  }

  save(): Promise<boolean> {
    return this.settings.save(['Saved', 'Saved profile settings']);
  }
}
