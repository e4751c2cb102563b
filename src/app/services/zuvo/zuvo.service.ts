import { inject, Injectable } from '@angular/core';

import { environment } from '../../../environments/environment';
import { APP_LINK, type AppLinkRecord } from '../../../records/app-link';
import { type AppIndexRecord, appIndexPath, type DisplayConfig, displayConfigPath } from '../../../records/platform-app';
import { type AssetMethod, ASSETS, newAsset, type PlatformAsset } from '../../../records/platform-asset';
import { PlatformDatabase } from '../database/database.service';
import { logged } from '../logged';
import { ThemeService } from '../theme/theme.service';
import { UiFeedbackService } from '../uiFeedback/uiFeedback.service';

/** Lists that an importing app may add to its own or put in their place. */
const LISTS = ['features_menu', 'utilities_menu', 'discount_codes'];

const APP_STORE = 'https://apps.apple.com';
const PLAY_STORE = 'https://play.google.com';

/** The app's link to the platform of its maker: its short addresses, its places in the stores, and the library of all apps. */
@Injectable({ providedIn: 'root' })
export class ZuvoService {
  private readonly database = inject(PlatformDatabase);
  private readonly theme = inject(ThemeService);
  private readonly ui = inject(UiFeedbackService);

  readonly appId = environment.zuvoId;
  appIndexObject: AppIndexRecord | null = null;
  appDisplayConfigObject: DisplayConfig | null = null;
  /** The app's short addresses, and the first of them. */
  links: AppLinkRecord[] = [];
  link: AppLinkRecord | null = null;
  zuvoraLink: string | null = null;
  appstoreLink: string | null = null;
  playstoreLink: string | null = null;
  /** Taps on names since the last dialog, wherever they were. */
  activationNumber = 0;

  constructor() {
    for (const load of [this.getDetails(), this.getLinks()]) void logged(load);
  }

  async getDetails(): Promise<void> {
    this.appIndexObject = await this.database.read<AppIndexRecord>(appIndexPath(this.appId));
  }

  async getLinks(): Promise<void> {
    this.links = await this.database.readList<AppLinkRecord>(APP_LINK.path, { where: [['uid', '==', this.appId]] });
    if (!this.links.length) return;
    this.link = this.links[0];
    this.zuvoraLink = this.addressOf(this.link);
    void logged(this.readDisplayConfig());
  }

  addressOf({ linkId }: AppLinkRecord): string {
    return `${environment.zuvoLinkDomain}/${linkId}`;
  }

  /** Done when the app's places in the stores are known; fails when the platform does not tell them. */
  async awaitConfig(): Promise<void> {
    const { appId } = await this.readDisplayConfig();
    const [shared] = await this.database.readList<AppLinkRecord>(APP_LINK.path, { where: [['appId', '==', appId]] });
    if (shared) this.zuvoraLink = this.addressOf(shared);
  }

  private async readDisplayConfig(): Promise<DisplayConfig> {
    const found = await this.database.read<{ config?: DisplayConfig }>(displayConfigPath(this.appId));
    if (!found?.config) throw new Error('The platform has no display settings for this app.');
    const { appName, appstoreId, appId } = (this.appDisplayConfigObject = found.config);
    this.appstoreLink = `${APP_STORE}/au/app/${appName}/id${appstoreId}?mt=8`;
    this.playstoreLink = `${PLAY_STORE}/store/apps/details?id=${appId}`;
    return found.config;
  }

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
