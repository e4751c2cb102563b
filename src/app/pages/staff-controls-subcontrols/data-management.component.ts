import { Component, inject } from '@angular/core';
import { NavController } from '@ionic/angular/nav-controller';

import { CHECKOUT_SETTINGS } from '../../../records/checkout-settings';
import { PROFILE_SETTINGS } from '../../../records/profile-settings';
import { blankStaffDisplay, staffDisplayPath } from '../../../records/staff-display';
import type { Stored } from '../../../records/stored';
import { WIZARD_RULE } from '../../../records/theme';
import { AuthService } from '../../services/auth/auth.service';
import { Database } from '../../services/database/database.service';
import { Device } from '../../services/device/device.service';
import { GroupsService } from '../../services/groups/groups.service';
import { logged } from '../../services/logged';
import { ThemeService } from '../../services/theme/theme.service';
import { type Action, UiFeedbackService } from '../../services/uiFeedback/uiFeedback.service';
import { UpdatesService } from '../../services/updates/updates.service';
import { BUSINESS_DATA } from './business-data';

/** The wizard leads staff through their first run; everybody else lands on his profile. */
const FIRST_RUN = {
  utilities: [],
  pages: [],
  tabs: [],
  homepage: '/profile',
  homepages: [WIZARD_RULE],
};
const FIRST_LOOK = {
  booleanfeaturemenuhidden: false,
  booleanutilitymenuhidden: false,
  booleansplitdisabled: true,
  booleansplittoggle: true,
};
const NO_STEP_DONE = Object.fromEntries(Object.entries(blankStaffDisplay()).filter(([field]) => field.startsWith('wizard')));

/** Two tiles that change the app as a whole: back to its first run, and on to its newest build. */
@Component({
  selector: 'app-data-management',
  standalone: false,
  template: `
    <button class="staffCard" (click)="deleteHandler()"><ion-icon name="trash" /><span>DELETE ALL DATA</span></button>
    @if (!device.isPhone) {
      <button class="staffCard" (click)="forceUpdate()"><ion-icon name="refresh-circle" /><span>FORCE RELOAD</span></button>
    }
  `,
})
export class DataManagementComponent {
  readonly device = inject(Device);
  private readonly auth = inject(AuthService);
  private readonly database = inject(Database);
  private readonly groups = inject(GroupsService);
  private readonly nav = inject(NavController);
  private readonly theme = inject(ThemeService);
  private readonly ui = inject(UiFeedbackService);
  private readonly updates = inject(UpdatesService);

  async deleteHandler(): Promise<void> {
    if (!this.auth.developer) return this.ui.presentAlert('Error', null, 'Only developers can delete all data.');
    const sure = async (header: string) => {
      let pressed = false;
      const action: Action = { text: 'Delete', icon: 'trash', danger: true, run: () => (pressed = true) };
      await this.ui.actions(header, [action]);
      return pressed;
    };
    if ((await sure('Deleting data cannot be undone.')) && (await sure('Really....... Dont do it!'))) await this.deleteAll();
  }

  /** Everything is looked up first: what the wizard creates while the deleting goes on stays. */
  async deleteAll(): Promise<void> {
    const { uid, userObject } = this.auth;
    if (!uid) return;
    const reading = Promise.all(BUSINESS_DATA.map(async (path) => ({ path, found: await this.database.readList(path) })));
    if (!(await this.ui.report(this.ui.busy(reading)))) return;
    for (const { path, found } of await reading) void logged(this.remove(path, found));

    void logged(this.database.update(PROFILE_SETTINGS.path, { customPages: [] }));
    void logged(this.database.update(CHECKOUT_SETTINGS.path, { discountCodes: [], requireShippingSelection: false }));
    void logged(this.groups.removeMember(uid, 'developer'));
    if (userObject?.activeLocation) void logged(this.database.update(staffDisplayPath(userObject.activeLocation), NO_STEP_DONE));
    void logged(this.theme.saveNavigation(FIRST_RUN));
    Object.assign(this.theme.redefinedVariables, FIRST_LOOK);
    void logged(this.theme.saveThemeChanges());
    await this.nav.navigateRoot('/wizard');
  }

  private async remove(path: string, found: Stored[]): Promise<void> {
    for (const { id } of found) await this.database.remove(`${path}/${id}`);
  }

  async forceUpdate(): Promise<void> {
    if (!(await this.ui.confirm('Update', 'Force update?', 'Update'))) return;
    await this.ui.report(this.updates.activate());
  }
}
