import { Component, inject } from '@angular/core';
import { ActivatedRoute } from '@angular/router';
import { NavController } from '@ionic/angular/nav-controller';

import { PACKAGES, type PlatformPackage, readPackage } from '../../../records/maker-package';
import { AuthService } from '../../services/auth/auth.service';
import { MakerDatabase } from '../../services/database/database.service';
import { logged } from '../../services/logged';
import { oneAtATime } from '../../services/one-at-a-time';
import { UiFeedbackService } from '../../services/uiFeedback/uiFeedback.service';
import { isMaker } from '../../services/zuvo/maker';
import { ZuvoService } from '../../services/zuvo/zuvo.service';

const LIST = '/controls/import-packages';

/** One package of the library: everybody installs it, as it stands on the screen; its maker changes it. */
@Component({
  standalone: false,
  templateUrl: './staff-controls-import-package-crud.page.html',
  styles: 'ion-chip + ion-chip { margin-inline-start: 6px; }',
})
export class StaffControlsImportPackageCrudPage {
  private readonly auth = inject(AuthService);
  private readonly database = inject(MakerDatabase);
  private readonly nav = inject(NavController);
  private readonly ui = inject(UiFeedbackService);
  private readonly once = oneAtATime();
  readonly zuvo = inject(ZuvoService);
  private readonly id: string = inject(ActivatedRoute).snapshot.params['id'];
  /** Undefined until it has been read. */
  subjectPackage: PlatformPackage | null | undefined;

  constructor() {
    void logged(this.read());
    if (!this.zuvo.assets.length) void this.zuvo.getAssets(); // the page was opened directly
  }

  get maker(): boolean {
    return isMaker(this.auth.userObject);
  }

  private async read(): Promise<void> {
    const found = await this.database.read<PlatformPackage>(`${PACKAGES}/${this.id}`);
    this.subjectPackage = found && readPackage(found);
  }

  async importPackage(): Promise<void> {
    const chosen = structuredClone(this.subjectPackage);
    if (chosen) await this.once(() => this.zuvo.importPackage(chosen));
  }

  toAsset(id: string): void {
    void this.nav.navigateForward(`/controls/import-assets/${id}`);
  }

  // ---- The maker ----

  async addAsset({ ids }: PlatformPackage): Promise<void> {
    const options = this.zuvo.assets.map(({ id, name, type }) => ({ value: id ?? '', label: `${name} - (${type})` }));
    ids.push(...((await this.ui.chooseSeveral('Select Asset', options, [])) ?? []));
  }

  deleteAsset({ ids }: PlatformPackage, place: number): void {
    ids.splice(place, 1);
  }

  async save(): Promise<void> {
    const saving = this.subjectPackage && this.database.replace(`${PACKAGES}/${this.id}`, { ...this.subjectPackage, assets: [] });
    if (saving && (await this.ui.report(saving))) this.leave();
  }

  async delete(): Promise<void> {
    if (!(await this.ui.confirm('Delete Package', 'Are you sure?', 'Delete'))) return;
    if (await this.zuvo.deletePackage(this.id)) this.leave();
  }

  async duplicate(): Promise<void> {
    if (this.subjectPackage && (await this.zuvo.duplicatePackage(this.subjectPackage))) this.leave();
  }

  private leave(): void {
    void this.nav.navigateBack(LIST);
  }
}
