import { blankAddressConfig, blankStatus, CHECKOUT_SETTINGS, type CheckoutSettings } from '../../src/records/checkout-settings';
import { blankDiscountCode } from '../../src/records/discount-code';
import { FILTERING_TAG } from '../../src/records/filtering-tag';
import { blankTracker, type InventoryLog, inventoryPath, type InventoryTracker } from '../../src/records/inventory';
import { newMarkdownItem } from '../../src/records/markdown-item';
import { PRODUCT, type Product } from '../../src/records/product';
import { PRODUCT_COLLECTION } from '../../src/records/product-collection';
import { PRODUCT_OPTION } from '../../src/records/product-option';
import { SHIPPING_METHOD } from '../../src/records/shipping-method';
import { DRAWINGS } from './pictures';
import { add, type Seed } from './seed';

const COLLECTIONS = { equipment: 'Equipment', food: 'Food and drink', passes: 'Passes and gifts' } as const;

/** Stock of one size of the shirt in Brunswick. */
const size = (id: string, name: string, number: number): InventoryTracker => ({
  ...blankTracker(`tee-${id}`, 'brunswick'),
  name,
  type: 'option',
  options: [id],
  number,
  displayInventoryLevel: true,
  inventoryLevels: [
    { title: 'Last pieces', description: null, lowerLimit: 1, upperLimit: 4 },
    { title: 'In stock', description: null, lowerLimit: 5, upperLimit: 500 },
  ],
});

type DemoProduct = Partial<Product> & { collection: keyof typeof COLLECTIONS; price: number; drawing: keyof typeof DRAWINGS };

const PRODUCTS: Record<string, DemoProduct> = {
  mat: {
    title: 'studio yoga mat',
    collection: 'equipment',
    price: 59,
    drawing: 'mat',
    description: 'Five millimetres of natural rubber that stays where it lies.',
    options: ['long'],
    filteringTags: ['yoga'],
    detailMarkdown: [
      newMarkdownItem({ title: 'care', markdown: '**Care:** wipe it with a damp cloth and let it dry flat, out of the sun.' }),
    ],
  },
  kettlebell: {
    title: 'cast iron kettlebell 16 kg',
    collection: 'equipment',
    price: 74.5,
    preMarkdownPrice: 89,
    drawing: 'kettlebell',
    description: 'One piece of iron with a wide handle for both hands.',
    filteringTags: ['strength'],
    inventoryTrackers: ['brunswick', 'richmond'].map((location, place) => ({
      ...blankTracker(`kettlebell-${location}`, location),
      name: `kettlebells ${location}`,
      number: place ? 0 : 12,
    })),
  },
  tee: {
    title: 'quellon training tee',
    collection: 'equipment',
    price: 45,
    drawing: 'tee',
    description: 'Light organic cotton that is dry before the next set.',
    options: ['small', 'medium', 'large'],
    mandatoryCategorySelect: true,
    disallowMultiInCategorySelect: true,
    inventoryTrackers: [size('small', 'Small', 9), size('medium', 'Medium', 3), size('large', 'Large', 0)],
  },
  bands: {
    title: 'resistance bands, set of three',
    collection: 'equipment',
    price: 34.9,
    drawing: 'bands',
    description: 'Light, middle and strong, in a small bag.',
    filteringTags: ['strength', 'yoga'],
  },
  roller: {
    title: 'recovery foam roller',
    collection: 'equipment',
    price: 42,
    preMarkdownPrice: 52,
    showMarkdownAsPercentage: true,
    drawing: 'roller',
    description: 'For calves, backs and the day after.',
    filteringTags: ['recovery'],
  },
  towels: {
    title: 'organic cotton towels, set of three',
    collection: 'equipment',
    price: 36,
    drawing: 'towels',
    description: 'They fit the bench, the mat and the bag.',
  },
  bag: {
    title: 'weekend training bag',
    collection: 'equipment',
    price: 118,
    drawing: 'bag',
    description: 'Room for shoes, a mat and two days away.',
    currentlyUnavailable: ['richmond'],
  },
  bottle: { title: 'steel water bottle', collection: 'food', price: 28, drawing: 'bottle', description: 'Keeps 750 ml cold for a day.' },
  shake: {
    title: 'plant protein shake',
    collection: 'food',
    price: 9.5,
    drawing: 'shake',
    description: 'Mixed fresh at the bar while you stretch.',
    options: ['vanilla', 'cocoa', 'oat'],
    disallowMultiInCategorySelect: true,
  },
  pass: {
    title: 'five class pass',
    collection: 'passes',
    price: 95,
    drawing: 'pass',
    description: 'Five classes of your choice within three months.',
    gst: 'notApplicable',
    allowQuantitySelect: false,
  },
};

/** How the stock came to its counts, by product: days ago, tracker, number. */
const STOCK: Record<string, [days: number, tracker: string, type: InventoryLog['type'], number: number][]> = {
  kettlebell: [
    [21, 'kettlebell-brunswick', 'stock', 16],
    [4, 'kettlebell-brunswick', 'adjustment', -4],
  ],
  tee: [
    [30, 'tee-small', 'stock', 10],
    [30, 'tee-medium', 'stock', 10],
    [30, 'tee-large', 'stock', 6],
    [9, 'tee-medium', 'adjustment', -7],
    [6, 'tee-large', 'adjustment', -6],
    [2, 'tee-small', 'adjustment', -1],
  ],
};

const SETTINGS: Partial<CheckoutSettings> = {
  orderStatus: [
    { ...blankStatus(), name: 'received', description: 'We have your order.' },
    { ...blankStatus(), name: 'packed', description: 'Your order is packed.', notify: true, notificationMessage: 'Your order is packed.' },
    { ...blankStatus(), name: 'ready', description: 'Come and pick it up.', notify: true, notificationMessage: 'Your order is ready.' },
  ],
  allowedPaidOrderingGroups: ['all'],
  allowedUnpaidOrderingGroups: ['all'],
  tipSuggestions: [5, 10],
  requireShippingSelection: true,
  shippingName: 'delivery',
  shippingAddressConfig: { ...blankAddressConfig(), name: true, cityDefault: 'Melbourne' },
  instorePaymentMethods: ['cash', 'eftpos'],
  businessName: 'Quellon Fitness Pty Ltd',
  tradingName: 'Quellon',
  invoiceTerms: 'Payable within 14 days.',
  allowDiscountCheckout: true,
  discountCodes: [
    { ...blankDiscountCode(), code: 'HELLO10', name: 'first purchase', percentage: 10, firstPurchase: true },
    { ...blankDiscountCode(), code: 'SUMMER15', name: 'summer', percentage: 15 },
    { ...blankDiscountCode(), code: 'IRON10', name: 'iron week', type: 'fixed', fixedDiscount: 10, onlyProduct: 'kettlebell' },
    { ...blankDiscountCode(), name: 'Team', percentage: 20, onlyProduct: 'shake', onlyGroup: 'staff', autoApply: true },
  ],
};

const DAY = 24 * 60 * 60 * 1000;

export const seedStore: Seed = async ({ own, clock }, files) => {
  const products = await Promise.all(
    Object.entries(PRODUCTS).map(async ([id, { drawing, ...product }]): Promise<[string, Partial<Product>]> => {
      const photo = await files.put(`media/${id}`, DRAWINGS[drawing], 'image/svg+xml');
      return [id, { ...product, basePrice: product.price, collectionName: COLLECTIONS[product.collection], imageUrls: [photo] }];
    }),
  );
  const photoOf = (collection: string) => products.find(([, product]) => product.collection === collection)?.[1].imageUrls?.[0];
  await add(own, PRODUCT, Object.fromEntries(products));
  await add(own, PRODUCT_COLLECTION, {
    equipment: { name: COLLECTIONS.equipment, description: 'What we train with.', icon: 'fitness', photo: photoOf('equipment') },
    food: { name: COLLECTIONS.food, description: 'From the bar.', icon: 'nutrition', photo: photoOf('food') },
    passes: { name: COLLECTIONS.passes, description: 'For you or somebody you like.', icon: 'gift', photo: photoOf('passes') },
  });
  await add(own, PRODUCT_OPTION, {
    long: { name: 'extra long', price: 12, category: 'length', categoryGroup: 'equipment', filterable: true },
    small: { name: 'small', category: 'size', categoryGroup: 'clothing' },
    medium: { name: 'medium', category: 'size', categoryGroup: 'clothing' },
    large: { name: 'large', category: 'size', categoryGroup: 'clothing' },
    vanilla: { name: 'vanilla', category: 'flavour', categoryGroup: 'bar' },
    cocoa: { name: 'cocoa', category: 'flavour', categoryGroup: 'bar' },
    oat: { name: 'oat milk', price: 0.8, category: 'milk', categoryGroup: 'bar' },
  });
  await own.batch((batch) => {
    for (const [product, entries] of Object.entries(STOCK)) {
      entries.forEach(([days, tracker, type, number], place) => {
        const date = new Date(clock.now().getTime() - days * DAY);
        const entry: InventoryLog = { type, number, trackerIds: [tracker], date, name: 'Liam Walsh', uid: 'demo-staff' };
        batch.replace(`${inventoryPath(product)}/entry-${place}`, entry);
      });
    }
  });
  await add(own, FILTERING_TAG, {
    yoga: { name: 'yoga', category: 'training' },
    strength: { name: 'strength', category: 'training' },
    recovery: { name: 'recovery', category: 'training' },
  });
  await add(own, SHIPPING_METHOD, {
    pickup: { name: 'Pick up', description: 'At your studio, usually the next day.', requiresAddress: false },
    post: {
      name: 'Standard post',
      description: 'Three to five days.',
      gst: 'inclusive',
      price: 9.5,
      makeFreeIfOverPriceHurdle: true,
      freeShippingPriceHurdle: 100,
    },
  });
  await own.replace(CHECKOUT_SETTINGS.path, { ...CHECKOUT_SETTINGS.blank(), ...SETTINGS });
};
