import { inject, Injector } from '@angular/core';

import { environment } from '../../../environments/environment';
import { assetKind } from '../../../records/asset-kinds';
import type { BookableWeeklyRecurranceConfig } from '../../../records/bookable';
import {
  type AssetMethod,
  ASSETS,
  type MergeConfig,
  type MergeField,
  newAsset,
  type PlatformAsset,
  readAsset,
  type SubscribableConfig,
} from '../../../records/maker-asset';
import { newPackage, PACKAGES, type PlatformPackage, readPackage } from '../../../records/maker-package';
import type { Stored } from '../../../records/stored';
import { byIndex } from '../../../rules/by-index';
import { MakerDatabase } from '../database/database.service';
import { logged } from '../logged';
import { ThemeService } from '../theme/theme.service';
import { UiFeedbackService } from '../uiFeedback/uiFeedback.service';
import type { AssetImport, ImportOutcome } from './asset-import.service';

/** What an import did not bring, or not whole, by the names of its assets. */
export type LeftOut = [name: string, outcome: Exclude<ImportOutcome, 'whole'> | 'failed'][];

const REASONS = {
  failed: 'could not be imported',
  'left out': 'needs card payments and a price',
  'without scripts': 'came without its scripts, which only developers can import',
};

const distinct = (names: (string | null)[]): string[] => [...new Set(names.filter((name) => !!name) as string[])].sort();

/** Of reads that overlap only the latest counts, and everybody waits for that one. */
function latest(read: () => Promise<() => Promise<void> | void>): () => Promise<void> {
  let last: Promise<void>;
  return () => {
    const run = async () => {
      const take = await read();
      await (mine === last ? take() : last);
    };
    const mine = logged(run());
    return (last = mine);
  };
}

/** The library that the maker keeps for all apps: records to take over, and packages of them. It is held once, for every page. */
export abstract class Library {
  protected readonly database = inject(MakerDatabase);
  protected readonly injector = inject(Injector);
  protected readonly ui = inject(UiFeedbackService);
  private readonly theme = inject(ThemeService);

  readonly appId = environment.zuvoId;
  assets: PlatformAsset[] = [];
  allAssetTypes: string[] = [];
  packages: PlatformPackage[] = [];
  allPackageIndustries: string[] = [];
  /** Taps on names since the last dialog, wherever they were. */
  activationNumber = 0;

  // ---- Reading ----

  readonly getAssets = latest(async () => {
    const assets = (await this.database.readList<PlatformAsset>(ASSETS)).map(readAsset);
    return () => {
      this.assets = assets;
      this.allAssetTypes = distinct(assets.map(({ type }) => type));
      return this.getPackages();
    };
  });

  readonly getPackages = latest(async () => {
    const packages = (await this.database.readList<PlatformPackage>(PACKAGES)).map(readPackage);
    return () => {
      const assetsOf = (ids: string[]) => ids.flatMap((id) => this.returnAsset(id) ?? []);
      this.packages = byIndex(packages.map((found) => ({ ...found, assets: assetsOf(found.ids) })));
      this.allPackageIndustries = distinct(packages.map(({ industry }) => industry));
    };
  });

  returnAsset(id: string): PlatformAsset | undefined {
    return this.assets.find((asset) => asset.id === id);
  }

  // ---- Keeping ----

  /** Each of these answers whether it was done. */
  async deleteAsset(id: string, event?: Event): Promise<boolean> {
    event?.stopPropagation();
    return this.change(this.ui.busy(this.database.remove(`${ASSETS}/${id}`)), 'deleted asset', () => this.getAssets());
  }

  duplicateAsset(asset: PlatformAsset): Promise<boolean> {
    return this.change(this.addCopy(ASSETS, asset), 'asset package', () => this.getAssets());
  }

  createPackage(name: string, ids: string[], industry: string | null, type: string | null): Promise<boolean> {
    const created = newPackage({ ids, name, industry, type, image: this.icon, appOriginId: this.appId });
    return this.ui.report(this.write(PACKAGES, created), 'Created package for zuvo');
  }

  duplicatePackage(original: PlatformPackage): Promise<boolean> {
    return this.change(this.addCopy(PACKAGES, { ...original, assets: [] }), 'duplicated package', () => this.getPackages());
  }

  deletePackage(id: string, event?: Event): Promise<boolean> {
    event?.stopPropagation();
    return this.change(this.database.remove(`${PACKAGES}/${id}`), 'deleted package', () => this.getPackages());
  }

  /** Saves the order in which the packages stand now. */
  reorderPackages(): Promise<boolean> {
    return this.ui.report(this.database.saveOrder(PACKAGES, this.packages));
  }

  private async change(work: Promise<unknown>, done: string, reload: () => Promise<void>): Promise<boolean> {
    if (!(await this.ui.report(work))) return false;
    await this.ui.presentToast(done, 500);
    await reload();
    return true;
  }

  private addCopy<T extends Stored & { name: string }>(path: string, original: T): Promise<void> {
    return this.write(path, { ...structuredClone(original), name: `${original.name} Duplicate` });
  }

  private write<T extends Stored>(path: string, record: T, id = this.database.newId()): Promise<void> {
    return this.database.replace(`${path}/${id}`, { ...record, id: null });
  }

  private get icon(): string {
    return this.theme.images.inappicon ?? '';
  }

  // ---- Importing ----

  /** Fails when the asset was refused or not written. */
  async importAsset(
    asset: PlatformAsset,
    mergeConfig: readonly MergeConfig[] | null,
    subscribableConfig: SubscribableConfig | null,
    bookableConfigs: readonly BookableWeeklyRecurranceConfig[] | null,
    displayToasts: boolean,
  ): Promise<ImportOutcome> {
    const answers = { merges: mergeConfig, price: subscribableConfig, classes: bookableConfigs };
    return (await this.importer()).run(asset, answers, displayToasts);
  }

  /** Fetched when it is needed: customers read this service's short addresses, and import nothing. */
  async importer(): Promise<AssetImport> {
    const { AssetImport } = await import('./asset-import.service');
    return this.injector.get(AssetImport);
  }

  /** Takes the assets of a package one after another, whatever becomes of each, and names what is missing in the end. */
  async importPackage({ ids, name }: Pick<PlatformPackage, 'ids' | 'name'>): Promise<void> {
    await this.getAssets(); // without them nothing would be found, and nothing installed
    const leftOut: LeftOut = [];
    for (const id of ids) {
      const asset = this.returnAsset(id);
      if (!asset) {
        leftOut.push(['An asset that is no longer in the library', 'failed']);
        continue;
      }
      const outcome = await this.ui.busy(this.outcomeOf(asset), creating(asset));
      if (outcome !== 'whole') leftOut.push([asset.name, outcome]);
    }
    await new Promise((later) => setTimeout(later, 1000));
    await this.ui.presentToastWithOptions(`Completed implmentation of "${name}" package.`, true, 'Ok');
    await this.tellLeftOut(leftOut);
  }

  /** With what its importer has filled in, when he has: then nothing is said on the way. */
  async outcomeOf(asset: PlatformAsset, configured?: 'configured'): Promise<ImportOutcome | 'failed'> {
    const { mergeFields, subscribableConfig, bookableConfigs } = asset;
    try {
      if (configured) return await this.importAsset(asset, mergeFields, subscribableConfig, bookableConfigs, false);
      return await this.importAsset(asset, null, null, null, true);
    } catch (error) {
      console.error(error);
      return 'failed';
    }
  }

  /** Says nothing when everything has arrived. */
  async tellLeftOut(leftOut: LeftOut): Promise<void> {
    const lines = leftOut.map(([name, outcome]) => `${name} ${REASONS[outcome]}.`);
    if (lines.length) await this.ui.presentAlert('Not Everything Was Imported', null, lines.join('<br>'));
  }

  // ---- Publishing ----

  /** A record or settings of this app, as its kind is published. */
  publish(type: string, published: object): Promise<void> {
    const kind = assetKind(type);
    if (!kind) throw new Error(`Nothing is published as "${type}".`);
    const asset = Array.isArray(published) ? published : { ...published };
    for (const field of kind.unpublished ?? []) Reflect.deleteProperty(asset, field);
    const id = kind.method === 'add' ? (published as Stored).id : null;
    return this.uploadAsset(type, kind.path, kind.method, kind.field, asset, id);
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
      method: (assetKind(type)?.appends && (await this.returnUpdateOrSet())) || firestoreMethod,
      setValue: firestoreSetValue,
      asset: assetTemplate,
      assetId,
      latestUpdate: new Date(),
      image: this.icon,
    });
    let outcome = 'Added new';
    const publish = async () => {
      const stored = assetId ? await this.database.read<PlatformAsset>(`${ASSETS}/${assetId}`) : null;
      if (!stored) return this.write(ASSETS, asset);
      outcome = 'Updated existing';
      return this.write(ASSETS, { ...asset, name: stored.name, description: stored.description } as PlatformAsset, assetId ?? '');
    };
    await this.ui.report(publish(), () => this.ui.presentToast(`${outcome} ${type} asset to zuvo`, 2000));
  }

  async returnUpdateOrSet(): Promise<'update' | 'set' | null> {
    let chosen: 'update' | 'set' | null = null;
    await this.ui.actions('Change Asset Method', [
      { text: 'Update', icon: 'arrow-dropright-circle', run: () => (chosen = 'update') },
      { text: 'Set', icon: 'arrow-dropright-circle', run: () => (chosen = 'set') },
    ]);
    return chosen;
  }

  /** What importers are asked instead of taking over the value of a field; null when it was cancelled. */
  async addMergeAlert([key, value]: [string, unknown]): Promise<MergeField | null> {
    const fields = [
      { name: 'name', placeholder: 'name' },
      { name: 'description', placeholder: 'description' },
      { name: 'mandatory', placeholder: 'mandatory (y/n)' },
    ];
    const typed = await this.ui.prompt(`${key} merge`, fields, 'Ok');
    if (!typed) return null;
    const { name = '', description = '', mandatory } = typed;
    return { name, description, mandatory: mandatory === 'y', key, type: typeof value as MergeField['type'], value: null };
  }
}

export const creating = ({ name, type }: PlatformAsset): string => `Creating... "${name}" ${type}.`;
