import { Component, inject } from '@angular/core';
import { Router } from '@angular/router';

import { staffDisplayPath } from '../../../records/staff-display';
import { type MenuEntry, newMenuEntry, THEME } from '../../../records/theme';
import { settingsEditor } from '../../components/settings-editor/settings-editor';
import { Pickers } from '../../services/overlays/pickers.service';
import { StaffDisplayService } from '../../services/staffDisplay/staffDisplay.service';

type Links = Partial<Record<'staffPages' | 'appstoreScreenshots', MenuEntry[]>>;

/** Links for the staff of one location, or the pages that the stores show of the app. */
@Component({ standalone: false, templateUrl: './pellion-pages-staff.page.html' })
export class PellionPagesStaffPage {
  private readonly pickers = inject(Pickers);
  readonly screenshots = inject(Router).url.includes('screenshots');
  readonly mode = this.screenshots ? 'Appstore Screenshots' : 'Staff Controls';
  private readonly field = this.screenshots ? 'appstoreScreenshots' : 'staffPages';
  private readonly path = this.screenshots ? THEME.path : staffDisplayPath(inject(StaffDisplayService).activeLocationStaffDisplay ?? '');
  /** The one field of a record that others change all the time. */
  readonly settings = settingsEditor<Links>({ path: this.path, blank: () => ({ [this.field]: [] }) }, (found) => ({
    [this.field]: (found[this.field] ?? []).map((link) => newMenuEntry(link)),
  }));

  get links(): MenuEntry[] {
    return this.settings.record[this.field] ?? [];
  }

  /** Every location has a record for its staff from the start. */
  get editable(): boolean {
    return this.settings.ready && (this.screenshots || this.settings.exists);
  }

  async addPage(): Promise<void> {
    const links = await this.pickers.links();
    this.links.push(...((links ?? []) as MenuEntry[]));
  }

  async save(): Promise<void> {
    await this.settings.save(['Saved', 'Saved display preferences']);
  }
}
