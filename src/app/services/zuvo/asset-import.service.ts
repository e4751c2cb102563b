import { inject, Injectable } from '@angular/core';

import type { BookableWeeklyRecurranceConfig } from '../../../records/bookable';
import { PUBLISHABLE_KEY, type PublishableKey } from '../../../records/payment';
import type { MergeConfig, PlatformAsset, SubscribableConfig } from '../../../records/maker-asset';
import type { Subscribable, SubscribablePlan } from '../../../records/subscribable';
import { begun, type ImportTarget, importTarget, isRecurring, renewed, withClasses } from '../../../rules/asset-import';
import { AuthService } from '../auth/auth.service';
import { BookablesService } from '../bookables/bookables.service';
import { Database } from '../database/database.service';
import { PricingService } from '../subscribables/pricing.service';
import { reasonOf, UiFeedbackService } from '../uiFeedback/uiFeedback.service';
import { scriptedFields, withoutScripts } from './page-scripts';

/** What an importer says about a record that his app does not have yet. */
export interface ImportAnswers {
  merges?: readonly MergeConfig[] | null;
  price?: SubscribableConfig | null;
  classes?: readonly BookableWeeklyRecurranceConfig[] | null;
}

/** What became of an asset that was not refused. */
export type ImportOutcome = 'whole' | 'without scripts' | 'left out';

type Fields = Record<string, unknown>;
/** `scripted`: the record has left its scripts behind. */
type Target = ImportTarget & { scripted: boolean };
type Say = (text: string) => Promise<void>;

/** Writes what comes from the maker's library into the app's own database. */
@Injectable({ providedIn: 'root' })
export class AssetImport {
  private readonly auth = inject(AuthService);
  private readonly bookables = inject(BookablesService);
  private readonly database = inject(Database);
  private readonly pricing = inject(PricingService);
  private readonly ui = inject(UiFeedbackService);

  /** Whether the app has the record already, so that nobody is asked about it. Fails, and says so, where the asset is refused. */
  isStored(asset: PlatformAsset): Promise<boolean> {
    return this.orFail(asset, true, async ({ path }) => (await this.database.read(path)) !== null);
  }

  run(asset: PlatformAsset, answers: ImportAnswers, displayToasts: boolean): Promise<ImportOutcome> {
    return this.orFail(asset, displayToasts, async (target) => {
      const sayPlainly: Say = async (text) => void (displayToasts && (await this.ui.presentToastWithOptions(text, true, 'Ok')));
      const say: Say = (text) => sayPlainly(`${asset.name} ${asset.type}${text}`);
      const scripted = !this.auth.developer && scriptedFields(asset.asset).length > 0;
      if (scripted) asset.asset = withoutScripts(asset.asset);
      if (target.kind.method !== 'add') await this.set(asset, target, say);
      else if (!(await this.add(asset, { ...target, scripted }, answers, say, sayPlainly))) return 'left out';
      return scripted ? 'without scripts' : 'whole';
    });
  }

  private async orFail<T>(asset: PlatformAsset, displayToasts: boolean, work: (target: ImportTarget) => Promise<T>): Promise<T> {
    try {
      const target = importTarget(asset);
      if (!target) throw new Error('It does not belong where it says.');
      return await work(target);
    } catch (error) {
      if (displayToasts)
        await this.ui.presentToastWithOptions(`${asset.name} ${asset.type} could not be imported. ${reasonOf(error)}`, true, 'Ok');
      throw error;
    }
  }

  /** False when a price was needed and could not be made. */
  private async add(asset: PlatformAsset, target: Target, answers: ImportAnswers, say: Say, sayPlainly: Say): Promise<boolean> {
    const stored = await this.database.read<Fields>(target.path);
    if (stored) await say(' already exists... updating ');
    const scripts = target.scripted ? scriptedFields(stored ?? {}) : []; // a page's buttons and its scripts belong together
    const record = stored ? renewed(asset, target, stored, scripts) : await this.begin(asset, target, answers, sayPlainly);
    if (!record) return false;
    asset.asset = record; // whoever holds the asset sees what was completed
    await this.database.replace(target.path, { ...record, ...this.placeOf(target), id: asset.assetId });
    await say(stored ? ' updated asset ' : ' created asset ');
    return true;
  }

  private async begin(asset: PlatformAsset, target: ImportTarget, answers: ImportAnswers, say: Say): Promise<Fields | null> {
    const record = begun(asset, target, answers.merges ?? []);
    if (asset.type === 'subscribable') return this.price(asset, record, answers.price, say);
    if (!isRecurring(asset)) return record;
    const rules = answers.classes ?? [];
    return withClasses(record, this.bookables.returnRecurrancesFromRecConfigArray(rules), { recurranceConfigs: rules });
  }

  /** The provider's ids are those of the app that published it: this business needs its own. */
  private async price(asset: PlatformAsset, record: Fields, config: SubscribableConfig | null | undefined, say: Say) {
    const key = await this.database.read<PublishableKey>(PUBLISHABLE_KEY); // the payment service may not know it yet
    if (!config || !key?.publishableKey) {
      await say('cannot create subscribable... please setup stripe');
      return null;
    }
    try {
      const own = { amount: config.price, interval: config.interval, stripeProductId: '', stripePlanId: '', availableAt: this.location };
      const priced = { ...record, ...own } as unknown as Subscribable;
      await this.pricing.createProduct(asset.assetId ?? '', priced);
      const plans: SubscribablePlan[] = [];
      for (const plan of priced.plans ?? []) plans.push(await this.pricing.createPlan(priced, plan));
      return { ...priced, plans: priced.plans && plans };
    } catch (error) {
      console.error(error);
      await say('cannot create subscribable... an error occurred');
      return null;
    }
  }

  /** One document of settings, or a list in it. It must be there: an app that lacks it is not set up yet. */
  private async set(asset: PlatformAsset, { kind, path }: ImportTarget, say: Say): Promise<void> {
    await this.database.transaction(async (transaction) => {
      const stored = await transaction.read<Fields>(path);
      if (!stored) throw new Error(`There is no ${path} to change.`);
      const own = (kind.unpublished ?? []).map((field) => [field, stored[field] ?? null]);
      if (!kind.field) return transaction.replace(path, { ...asset.asset, ...Object.fromEntries(own) });
      const before = asset.method === 'update' && kind.appends ? (stored[kind.field] as unknown[]) : [];
      transaction.update(path, { [kind.field]: [...before, ...(asset.asset as unknown[])] });
    });
    await say(' set asset ');
  }

  private placeOf({ kind }: ImportTarget): { availableAt?: string | string[] } {
    if (!kind.places) return {};
    return { availableAt: kind.places === 'here' ? this.location : [] };
  }

  private get location(): string {
    const location = this.auth.getCurrentActiveLocationLid();
    if (!location) throw new Error('Choose your location first.');
    return location;
  }
}
