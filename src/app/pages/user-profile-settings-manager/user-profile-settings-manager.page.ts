import { Component, inject } from '@angular/core';

import { PROFILE_SETTINGS, type ProfileSettings } from '../../../records/profile-settings';
import type { MenuEntry } from '../../../records/theme';
import { Database } from '../../services/database/database.service';
import { Pickers } from '../../services/overlays/pickers.service';
import { UiFeedbackService } from '../../services/uiFeedback/uiFeedback.service';

@Component({ standalone: false, templateUrl: './user-profile-settings-manager.page.html' })
export class UserProfileSettingsManagerPage {
  private readonly database = inject(Database);
  private readonly pickers = inject(Pickers);
  private readonly ui = inject(UiFeedbackService);

  readonly path = PROFILE_SETTINGS.path;
  /** Null until it is read. A stored record stays as it is: a flag that it lacks is off. */
  settings: ProfileSettings | null = null;

  constructor() {
    void this.ui.report(this.read());
  }

  private async read(): Promise<void> {
    const stored = await this.database.read<ProfileSettings>(PROFILE_SETTINGS.path);
    this.settings = stored ? { ...stored, customPages: stored.customPages ?? [] } : PROFILE_SETTINGS.blank();
  }

  async addPage({ customPages }: ProfileSettings): Promise<void> {
    customPages.push(...(((await this.pickers.links()) ?? []) as MenuEntry[]));
  }

  async save(settings: ProfileSettings): Promise<void> {
    await this.ui.report(this.database.replace(PROFILE_SETTINGS.path, settings), ['Saved', 'Saved profile settings']);
  }
}
