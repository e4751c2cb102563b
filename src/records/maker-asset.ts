import type { BookableWeeklyRecurranceConfig } from './bookable';
import { completed } from './kind';
import type { PlanInterval } from './payment';
import type { Stored } from './stored';

export type AssetMethod = 'add' | 'set' | 'update';

/** A value that whoever imports an asset is asked for. */
export interface MergeField {
  name: string;
  description: string;
  mandatory: boolean;
  /** The field of the record that takes the value. */
  key: string;
  type: 'string' | 'number' | 'boolean';
  value: string | number | boolean | null;
}

/** The same once it is answered. */
export type MergeConfig = Pick<MergeField, 'key' | 'value'>;

/** The price of something to subscribe to, in the importer's own currency. */
export interface SubscribableConfig {
  price: number;
  interval: PlanInterval;
}

/** A record of one app in the library that the maker keeps for all its apps, with where and how another app stores it. */
export interface PlatformAsset extends Stored {
  name: string;
  description: string | null;
  appOriginId: string;
  type: string;
  firestorePath: string;
  method: AssetMethod;
  /** The field of the target document that takes the asset; null for the whole document. */
  setValue: string | null;
  asset: object;
  assetId: string | null;
  price: number;
  mergeFields: MergeField[];
  customPageMerges: never[];
  latestUpdate: Date;
  rating: number;
  image: string;
  skip: boolean;
  installed: boolean;
  installFailed: boolean;
  duplicate: boolean;
  /** What the importer adds before a first import: a price, and weekly classes. */
  subscribableConfig: SubscribableConfig | null;
  bookableConfigs: BookableWeeklyRecurranceConfig[];
}

export const ASSETS = 'assets';

type Published = Pick<
  PlatformAsset,
  'name' | 'description' | 'appOriginId' | 'type' | 'firestorePath' | 'method' | 'setValue' | 'asset' | 'assetId' | 'latestUpdate' | 'image'
>;

export const newAsset = (published: Published): PlatformAsset => ({
  id: null,
  price: 0,
  mergeFields: [],
  customPageMerges: [],
  rating: 0,
  skip: false,
  installed: false,
  installFailed: false,
  duplicate: false,
  subscribableConfig: null,
  bookableConfigs: [],
  ...published,
});

/** An asset of the library. Any app may have written it. */
export const readAsset = (stored: Partial<PlatformAsset>): PlatformAsset => {
  const nothing = {
    name: 'unnamed',
    description: null,
    appOriginId: '',
    type: '',
    firestorePath: '',
    setValue: null,
    assetId: null,
    image: '',
  };
  const asset = stored.asset ?? {}; // a record, or the list that a settings document holds
  return { ...completed(newAsset({ ...nothing, method: 'add', asset, latestUpdate: new Date(0) }), stored), asset };
};
