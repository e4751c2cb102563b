import { assetKind } from '../../src/records/asset-kinds';
import { BOOKABLE, NEW_ITEMS } from '../../src/records/bookable';
import { BOOKABLE_GROUP } from '../../src/records/bookable-group';
import type { RecordKind } from '../../src/records/kind';
import { type MergeField, newAsset, type PlatformAsset } from '../../src/records/maker-asset';
import { newPackage, type PlatformPackage } from '../../src/records/maker-package';
import { PRODUCT } from '../../src/records/product';
import { PRODUCT_COLLECTION } from '../../src/records/product-collection';
import type { Stored } from '../../src/records/stored';
import { SUBSCRIBABLE } from '../../src/records/subscribable';
import { newMenuEntry } from '../../src/records/theme';

const PUBLISHED = new Date('2026-11-02T09:00:00Z');
const IMAGE = 'assets/shop.svg';

const asset = (type: string, name: string, description: string, body: object, assetId: string | null): PlatformAsset => {
  const kind = assetKind(type);
  if (!kind) throw new Error(`Nothing is published as "${type}".`);
  const { path: firestorePath, method, field: setValue } = kind;
  const place = { type, firestorePath, method, setValue, assetId };
  return newAsset({ name, description, asset: body, ...place, appOriginId: 'zuvora', latestUpdate: PUBLISHED, image: IMAGE });
};

const record = <T extends Stored>(kind: RecordKind<T>, id: string, description: string, known: Partial<T>): PlatformAsset => {
  const body = { ...kind.blank(), ...known, id };
  return asset(kind.asset ?? '', String(body[kind.title]), description, body, id);
};

const PRICE: MergeField = {
  name: 'Price',
  description: 'What it costs in your shop',
  mandatory: true,
  key: 'basePrice',
  type: 'number',
  value: null,
};

const product = (id: string, title: string, collection: string, price: number, description: string): PlatformAsset => ({
  ...record(PRODUCT, id, description, { title, collection, description, price, basePrice: price }),
  mergeFields: [PRICE],
});

/** What everybody is offered, or what a signed-in customer has. */
const menu = (type: 'features_menu' | 'utilities_menu', name: string, ...entries: [title: string, route: string, icon: string][]) => {
  const authStates = type === 'utilities_menu' ? ['authenticated'] : [];
  const links = entries.map(([title, route, icon]) => newMenuEntry({ title, route, icon, authStates }));
  return asset(type, name, 'Adds these links to your menu', links, null);
};

/** An appointment of so many quarters of an hour. */
const appointment = (id: string, name: string, price: number, bookingLength: number) => ({
  ...NEW_ITEMS.ongoing(id),
  name,
  price,
  bookingLength,
});
const BLANK = BOOKABLE.blank();

interface Offer {
  name: string;
  industry: string;
  description: string;
  assets: Record<string, PlatformAsset>;
}

/** What a new business begins with: enough to sell something and to take a booking on the first day. */
const OFFERS: Record<string, Offer> = {
  yoga: {
    name: 'Yoga studio',
    industry: 'fitness',
    description: 'A weekly class, a monthly pass and a mat to take home.',
    assets: {
      'yoga-classes': record(BOOKABLE_GROUP, 'yoga-classes', 'Holds your classes', { name: 'Classes' }),
      'yoga-flow': record(BOOKABLE, 'yoga-flow', 'A class that takes place every week', {
        name: 'Yoga flow',
        type: 'recurring',
        group: 'yoga-classes',
        description: 'An hour for everybody. Mats are here, bring a bottle of water.',
        inappPayment: 'optional',
        allowUserCancel: true,
      }),
      'yoga-pass': record(SUBSCRIBABLE, 'yoga-pass', 'A membership that is paid each week or month', {
        title: 'Studio pass',
        description: 'Come as often as you like.',
        showUnsubscribe: true,
      }),
      'yoga-shop': record(PRODUCT_COLLECTION, 'yoga-shop', 'Holds what you sell', { name: 'For your practice' }),
      'yoga-mat': product('yoga-mat', 'yoga mat', 'yoga-shop', 59, 'Natural rubber, five millimetres.'),
      'yoga-menu': menu(
        'features_menu',
        'Studio menu',
        ['Classes', '/groups/yoga-classes', 'calendar'],
        ['Membership', '/subscribables', 'repeat'],
      ),
      'yoga-own': menu(
        'utilities_menu',
        'Customer menu',
        ['My bookings', '/bookings', 'calendar'],
        ['My subscriptions', '/subscriptions', 'repeat'],
      ),
    },
  },
  salon: {
    name: 'Hair salon',
    industry: 'beauty',
    description: 'A calendar for appointments, and care for afterwards.',
    assets: {
      'salon-calendar': record(BOOKABLE, 'salon-calendar', 'Customers choose a free time', {
        name: 'Appointments',
        type: 'ongoing',
        description: 'Choose what you need, then a free time.',
        inappPayment: 'optional',
        allowUserCancel: true,
        ongoingOptions: {
          ...BLANK.ongoingOptions,
          baseIntervalMins: 15,
          bookableItems: [appointment('short', 'Cut, short hair', 45, 2), appointment('long', 'Cut, long hair', 65, 4)],
        },
      }),
      'salon-shop': record(PRODUCT_COLLECTION, 'salon-shop', 'Holds what you sell', { name: 'Hair care' }),
      'salon-shampoo': product('salon-shampoo', 'gentle shampoo', 'salon-shop', 24, 'For every day, without perfume.'),
      'salon-menu': menu('features_menu', 'Salon menu', ['Book', '/bookables/salon-calendar', 'calendar']),
      'salon-own': menu('utilities_menu', 'Customer menu', ['My bookings', '/bookings', 'calendar']),
    },
  },
  cafe: {
    name: 'Corner café',
    industry: 'food',
    description: 'Coffee and something sweet, ordered from the table or the street.',
    assets: {
      'cafe-drinks': record(PRODUCT_COLLECTION, 'cafe-drinks', 'Holds your drinks', { name: 'Drinks' }),
      'cafe-flat-white': product('cafe-flat-white', 'flat white', 'cafe-drinks', 5, 'Two shots, silky milk.'),
      'cafe-food': record(PRODUCT_COLLECTION, 'cafe-food', 'Holds your food', { name: 'To eat' }),
      'cafe-croissant': product('cafe-croissant', 'butter croissant', 'cafe-food', 6, 'Baked this morning.'),
    },
  },
};

export const LIBRARY: Record<string, PlatformAsset> = Object.assign({}, ...Object.values(OFFERS).map(({ assets }) => assets));

export const LIBRARY_PACKAGES: Record<string, PlatformPackage> = Object.fromEntries(
  Object.entries(OFFERS).map(([id, { name, industry, description, assets }], index) => [
    id,
    {
      ...newPackage({ ids: Object.keys(assets), name, industry, type: 'starter', image: IMAGE, appOriginId: 'zuvora' }),
      description,
      index,
    },
  ]),
);
