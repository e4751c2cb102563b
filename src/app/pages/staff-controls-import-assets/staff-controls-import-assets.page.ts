import { Component, inject } from '@angular/core';
import { NavController } from '@ionic/angular/nav-controller';

import type { PlatformAsset } from '../../../records/maker-asset';
import { whileShown } from '../../components/while-shown';
import { UiFeedbackService } from '../../services/uiFeedback/uiFeedback.service';
import { ZuvoService } from '../../services/zuvo/zuvo.service';

/** What other apps have published, to take over one by one or to put together in a package. */
@Component({ standalone: false, templateUrl: './staff-controls-import-assets.page.html' })
export class StaffControlsImportAssetsPage {
  readonly zuvo = inject(ZuvoService);
  private readonly nav = inject(NavController);
  private readonly ui = inject(UiFeedbackService);
  /** By their ids, in the order in which they were chosen: each return reads the records anew. */
  selectedAssets: string[] = [];
  assetTypeFilter: string | null = null;

  constructor() {
    whileShown(() => void this.zuvo.getAssets());
  }

  get shown(): PlatformAsset[] {
    return this.zuvo.assets.filter(({ type }) => this.assetTypeFilter === null || type === this.assetTypeFilter);
  }

  importAsset({ id }: PlatformAsset): void {
    void this.nav.navigateForward(`/controls/import-assets/${id}`);
  }

  isSelected({ id }: PlatformAsset): boolean {
    return this.selectedAssets.includes(id ?? '');
  }

  addToSelected(asset: PlatformAsset): void {
    const id = asset.id ?? '';
    this.selectedAssets = this.isSelected(asset) ? this.selectedAssets.filter((other) => other !== id) : [...this.selectedAssets, id];
  }

  async addPackage(): Promise<void> {
    const fields = ['name', 'industry', 'type'].map((name) => ({ name, placeholder: name }));
    const typed = await this.ui.prompt('Create Package', fields, 'Ok');
    if (!typed) return;
    const { name = '', industry, type } = typed;
    if (await this.zuvo.createPackage(name, this.selectedAssets, industry || null, type || null)) this.selectedAssets = [];
  }
}
