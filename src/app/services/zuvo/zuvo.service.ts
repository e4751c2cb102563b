import { inject, Injectable } from '@angular/core';

import { environment } from '../../../environments/environment';
import { type AssetMethod, ASSETS, newAsset, type PlatformAsset } from '../../../records/platform-asset';
import { PlatformDatabase } from '../database/database.service';
import { ThemeService } from '../theme/theme.service';
import { UiFeedbackService } from '../uiFeedback/uiFeedback.service';

/** Lists that an importing app may add to its own or put in their place. */
const LISTS = ['features_menu', 'utilities_menu', 'discount_codes'];

/** The app's link to the platform of its maker. */
@Injectable({ providedIn: 'root' })
export class ZuvoService {
  private readonly database = inject(PlatformDatabase);
  private readonly theme = inject(ThemeService);
  private readonly ui = inject(UiFeedbackService);

  readonly appId = environment.zuvoId;
  /** Taps on names since the last dialog, wherever they were. */
  activationNumber = 0;

  /** Every fifth tap on a name offers to publish what it names in the maker's library; the others only count. */
  async uploadAsset(
    type: string,
    firestorePath: string,
    firestoreMethod: AssetMethod,
    firestoreSetValue: string | null,
    assetTemplate: object,
    assetId: string | null,
  ): Promise<void> {
    if (this.activationNumber < 4) {
      this.activationNumber++;
      return;
    }
    this.activationNumber = 0;
    const fields = ['name', 'description'].map((name) => ({ name, placeholder: name }));
    const typed = await this.ui.prompt('Add Asset', fields, 'Create');
    if (!typed) return;
    const asset = newAsset({
      name: typed['name'] || 'unnamed',
      description: typed['description'] || null,
      appOriginId: this.appId,
      type,
      firestorePath,
      method: (LISTS.includes(type) && (await this.returnUpdateOrSet())) || firestoreMethod,
      setValue: firestoreSetValue,
      asset: assetTemplate,
      assetId,
      latestUpdate: new Date(),
      image: this.theme.images.inappicon ?? '',
    });
    let outcome = 'Added new';
    const publish = async () => {
      const stored = assetId ? await this.database.read<PlatformAsset>(`${ASSETS}/${assetId}`) : null;
      if (!stored) return this.database.replace(`${ASSETS}/${this.database.newId()}`, asset);
      outcome = 'Updated existing';
      return this.database.replace(`${ASSETS}/${assetId}`, { ...asset, name: stored.name, description: stored.description });
    };
    if (await this.ui.report(publish())) await this.ui.presentToast(`${outcome} ${type} asset to zuvo`, 2000);
  }

  async returnUpdateOrSet(): Promise<'update' | 'set' | null> {
    let chosen: 'update' | 'set' | null = null;
    await this.ui.actions('Change Asset Method', [
      { text: 'Update', icon: 'arrow-dropright-circle', run: () => (chosen = 'update') },
      { text: 'Set', icon: 'arrow-dropright-circle', run: () => (chosen = 'set') },
    ]);
    return chosen;
  }
}
