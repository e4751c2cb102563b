import { assetKind, type AssetKind } from '../records/asset-kinds';
import { isBlock } from '../records/kind';
import type { MergeConfig, MergeField, PlatformAsset } from '../records/maker-asset';

type Fields = Record<string, unknown>;

export interface ImportTarget {
  kind: AssetKind;
  /** The document that the import writes. */
  path: string;
}

/** A product holds its price twice: what lists show, and what options are added to. Whichever was answered counts. */
function samePrices({ type, mergeFields }: PlatformAsset, record: Fields): Fields {
  if (type !== 'product') return record;
  const answered = mergeFields.some(({ key }) => key === 'price') ? record['price'] : record['basePrice'];
  const price = answered ?? record['price'] ?? 0;
  return { ...record, price, basePrice: price };
}

const isId = (id: unknown): boolean => typeof id === 'string' && /^(?!\.{1,2}$|__)[^/]+$/.test(id);

/**
 * Where an asset belongs in this app. Everybody can write into the library and an import writes with the rights of staff, so it may only go
 * where its kind goes; null for all else.
 */
export function importTarget({ type, firestorePath, method, setValue, assetId, asset }: PlatformAsset): ImportTarget | null {
  const kind = assetKind(type);
  if (kind?.path !== firestorePath || kind.field !== (setValue || null)) return null;
  if (method !== kind.method && !(kind.appends && method === 'set')) return null;
  if (!(kind.field ? Array.isArray(asset) : isBlock(asset))) return null;
  if (kind.method !== 'add') return assetId ? null : { kind, path: kind.path };
  return isId(assetId) ? { kind, path: `${kind.path}/${assetId}` } : null;
}

export const isRecurring = ({ type, asset }: PlatformAsset): boolean => type === 'bookable' && Reflect.get(asset, 'type') === 'recurring';

/** What only the business itself can say: what its card provider knows, its appointments and dates with their prices, and its stock. */
const OWN: Partial<Record<string, readonly string[]>> = {
  subscribable: ['amount', 'interval', 'stripeProductId', 'stripePlanId', 'plans'],
  bookable: ['ongoingOptions', 'eventOptions'],
  product: ['inventoryTrackers'],
};

/** A record that comes again is renewed, but for what the business has set itself: answers, classes, prices, stock, secrets and scripts. */
export function renewed(asset: PlatformAsset, { kind }: ImportTarget, stored: Fields, scripts: readonly string[]): Fields {
  const record: Fields = { ...asset.asset };
  const answered = asset.mergeFields.map(({ key }) => key);
  for (const field of [...answered, ...scripts, ...(kind.unpublished ?? []), ...(OWN[asset.type] ?? [])])
    if (stored[field] !== undefined) record[field] = stored[field];
  if (isRecurring(asset)) return withClasses(record, Reflect.get(stored['recurringOptions'] as object, 'bookableItems'), stored);
  return samePrices(asset, record);
}

export const withClasses = (record: Fields, bookableItems: unknown, { recurranceConfigs }: { recurranceConfigs?: unknown }): Fields => ({
  ...record,
  recurringOptions: { ...(record['recurringOptions'] as object), bookableItems: bookableItems ?? [] },
  recurranceConfigs: recurranceConfigs ?? [],
});

/** A record that is new here takes the importer's answers. What its own business kept to itself is as in any new record. */
export function begun(offered: PlatformAsset, { kind }: ImportTarget, answers: readonly MergeConfig[]): Fields {
  const blank = (kind.record?.blank() ?? {}) as Fields;
  const secrets = (kind.unpublished ?? []).map((field) => [field, blank[field]]);
  const said = answers.map(({ key, value }) => [key, value]);
  return samePrices(offered, { ...Object.fromEntries(secrets), ...offered.asset, ...Object.fromEntries(said) });
}

export const isFilled = (value: unknown): boolean =>
  value !== null && value !== undefined && value !== '' && value !== 0 && value !== false;

/** Nothing is left for the importer to say. */
export function isConfigured(asset: PlatformAsset): boolean {
  const { merges, price, classes } = openNeeds(asset);
  return !merges.length && !price && !classes;
}

/** What an asset leaves for its importer to say. */
const openNeeds = (asset: PlatformAsset): { merges: MergeField[]; price: boolean; classes: boolean } => ({
  merges: asset.mergeFields.filter(({ value }) => !isFilled(value)),
  price: asset.type === 'subscribable' && !isFilled(asset.subscribableConfig?.price),
  classes: isRecurring(asset) && !asset.bookableConfigs?.length,
});
