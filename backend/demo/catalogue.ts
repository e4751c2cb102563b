import { FILTERING_TAG } from '../../src/records/filtering-tag';
import { blankTracker, type InventoryLog, inventoryPath, type InventoryTracker } from '../../src/records/inventory';
import { newMarkdownItem } from '../../src/records/markdown-item';
import { PRODUCT, type Product } from '../../src/records/product';
import { PRODUCT_COLLECTION, type ProductCollection } from '../../src/records/product-collection';
import { PRODUCT_OPTION, type ProductOption } from '../../src/records/product-option';
import { DAY } from '../../src/rules/duration';
import { PRODUCT_PICTURES } from './product-pictures';
import { add, type Seed } from './seed';

type Picture = keyof typeof PRODUCT_PICTURES;

const COLLECTIONS: Record<string, Partial<ProductCollection> & { picture: Picture }> = {
  clothing: { name: 'Clothing', description: 'Light, quick to dry and made to last.', picture: 'hoodie' },
  equipment: { name: 'Equipment', description: 'What we train with ourselves.', picture: 'kettlebell' },
  food: { name: 'Food and drink', description: 'From the bar in both studios.', picture: 'shake' },
  passes: { name: 'Passes and gifts', description: 'For you, or for somebody you like.', picture: 'gift' },
  recovery: { name: 'Recovery', description: 'For the evening, and for the day after.', picture: 'roller' },
  yoga: { name: 'Yoga and stillness', description: 'Props that make a pose easier to hold.', picture: 'cushion' },
};

/** Options by category: name and extra price. */
const OPTIONS: Record<string, { group: string; options: Record<string, [name: string, price: number]> }> = {
  length: { group: 'equipment', options: { standard: ['standard, 183 cm', 0], long: ['extra long, 210 cm', 12] } },
  colour: { group: 'equipment', options: { forest: ['forest green', 0], ocean: ['ocean blue', 0], clay: ['clay red', 0] } },
  'carry strap': { group: 'equipment', options: { loop: ['cotton loop', 6], sling: ['leather sling, adjustable', 18] } },
  size: { group: 'clothing', options: { small: ['small', 0], medium: ['medium', 0], large: ['large', 0] } },
  flavour: { group: 'bar', options: { vanilla: ['vanilla', 0], cocoa: ['cocoa', 0], berry: ['forest berry', 0] } },
  milk: { group: 'bar', options: { oat: ['oat milk', 0.8], soy: ['soy milk', 0.6] } },
  extras: { group: 'bar', options: { shot: ['extra shot', 1], scoop: ['scoop of peanut butter', 1.5] } },
  value: { group: 'gifts', options: { fifty: ['$50', 0], hundred: ['$100', 50], twohundred: ['$200', 150] } },
};

const LEVELS = [
  { title: 'Last pieces', description: null, lowerLimit: 1, upperLimit: 4 },
  { title: 'In stock', description: null, lowerLimit: 5, upperLimit: 500 },
];

/** What is left in Brunswick, and in Richmond where a second number says so. */
const stock = (id: string, name: string, ...left: number[]): InventoryTracker[] =>
  left.map((number, index) => {
    const place = ['Brunswick', 'Richmond'][index];
    const location = place.toLowerCase();
    const label = left.length > 1 ? `${name} in ${place}` : name;
    return { ...blankTracker(`${id}-${location}`, location), name: label, number, displayInventoryLevel: true, inventoryLevels: LEVELS };
  });

/** What is left of each size in Brunswick. */
const sizes = (id: string, left: Record<string, number>): InventoryTracker[] =>
  Object.entries(left).flatMap(([size, number]) =>
    stock(`${id}-${size}`, size, number).map((tracker) => ({ ...tracker, id: `${id}-${size}`, type: 'option' as const, options: [size] })),
  );

const slide = (title: string, markdown: string) => newMarkdownItem({ title, markdown });
const ONE_EACH = { mandatoryCategorySelect: true, disallowMultiInCategorySelect: true };
const SIZED = { options: ['small', 'medium', 'large'], ...ONE_EACH };
/** A service is neither counted in pieces nor taxed like goods. */
const SERVICE = { gst: 'notApplicable', allowQuantitySelect: false } as const;

type DemoProduct = Partial<Product> & { title: string; price: number; description: string; pictures?: Picture[] };

/** By collection, in the order of its list. A product's id names its picture, unless it has several. */
const PRODUCTS: Record<string, Record<string, DemoProduct>> = {
  equipment: {
    mat: {
      title: 'studio yoga mat',
      price: 59,
      pictures: ['mat', 'matBlue', 'matClay'],
      description: 'Five millimetres of natural rubber with a soft, closed surface. It lies flat from the first class on.',
      options: ['forest', 'ocean', 'clay', 'standard', 'long', 'loop', 'sling'],
      disallowMultiInCategorySelect: true,
      filteringTags: ['yoga'],
      detailMarkdown: [
        slide(
          'post',
          '**Care:** wipe it with a damp cloth and let it dry flat, out of the sun.\n\n**Good to know:** contains natural latex.',
        ),
      ],
    },
    kettlebell: {
      title: 'cast iron kettlebell 16 kg',
      price: 74.5,
      preMarkdownPrice: 89,
      description: 'One piece of iron with a wide handle for both hands, and a flat foot that does not roll away.',
      filteringTags: ['strength'],
      inventoryTrackers: stock('kettlebell', 'kettlebells', 12, 0),
    },
    dumbbells: {
      title: 'hex dumbbells, pair of 6 kg',
      price: 64,
      description: 'Rubber on the ends, a knurled grip in the middle. Kind to your hands and to your floor.',
      filteringTags: ['strength'],
    },
    bands: {
      title: 'resistance bands, set of three',
      price: 34.9,
      description: 'Light, middle and strong, in a small cotton bag. They go wherever you go.',
      filteringTags: ['strength', 'yoga'],
    },
    rope: {
      title: 'speed rope',
      price: 22,
      description: 'A thin steel cable on ball bearings, cut to your height in a minute.',
      filteringTags: ['strength'],
    },
    ball: {
      title: 'medicine ball 5 kg',
      price: 54,
      description: 'Stitched by hand, soft enough to catch and heavy enough to remember.',
      filteringTags: ['strength'],
      inventoryTrackers: stock('ball', 'medicine balls', 3, 2),
    },
    rings: {
      title: 'birch gymnastic rings',
      price: 69,
      preMarkdownPrice: 82,
      showMarkdownAsPercentage: true,
      description: 'Two smooth rings with straps of four and a half metres: a whole gym for the next strong branch.',
      filteringTags: ['strength'],
    },
    plate: {
      title: 'bumper plate 10 kg',
      price: 79,
      description: 'Solid rubber that lands quietly. Fits every bar of fifty millimetres.',
      filteringTags: ['strength'],
      currentlyUnavailable: ['brunswick'],
    },
  },
  yoga: {
    block: {
      title: 'natural cork block',
      price: 19.5,
      description: 'Firm, light and never slippery. One brings the floor closer, two make a bridge.',
      filteringTags: ['yoga'],
    },
    strap: {
      title: 'cotton yoga strap',
      price: 16,
      description: 'Two and a half metres with a steel ring that holds where you want it.',
      filteringTags: ['yoga'],
    },
    bolster: {
      title: 'restorative bolster',
      price: 72,
      description: 'Filled with buckwheat husks that take your shape and keep it. The cover comes off for the wash.',
      filteringTags: ['yoga', 'recovery'],
    },
    cushion: {
      title: 'meditation cushion',
      price: 58,
      preMarkdownPrice: 68,
      description: 'High enough for your hips, so that your back can forget about itself.',
      filteringTags: ['yoga'],
      inventoryTrackers: stock('cushion', 'cushions', 2, 6),
    },
  },
  recovery: {
    roller: {
      title: 'recovery foam roller',
      price: 42,
      preMarkdownPrice: 52,
      showMarkdownAsPercentage: true,
      description: 'For calves, backs and the day after. Firm blocks that find the spot.',
      filteringTags: ['recovery'],
    },
    balls: {
      title: 'massage ball duo',
      price: 18,
      description: 'A large one for the back, a small one for the feet.',
      filteringTags: ['recovery'],
    },
    gun: {
      title: 'massage gun',
      price: 189,
      preMarkdownPrice: 229,
      description: 'Three speeds, four heads and quiet enough for the sofa. Runs six hours on one charge.',
      filteringTags: ['recovery'],
      inventoryTrackers: stock('gun', 'massage guns', 4, 1),
    },
    towels: {
      title: 'organic cotton towels, set of three',
      price: 36,
      description: 'They fit the bench, the mat and the bag, and get softer with every wash.',
    },
    salts: {
      title: 'magnesium bath salts',
      price: 24.5,
      description: 'Lavender and a little pine. Half a cup, warm water, twenty minutes.',
      filteringTags: ['recovery'],
    },
  },
  clothing: {
    tee: {
      title: 'quellon training tee',
      price: 45,
      pictures: ['tee', 'teeSand', 'teeBlack'],
      description: 'Light organic cotton that is dry before the next set.',
      ...SIZED,
      inventoryTrackers: sizes('tee', { small: 9, medium: 3, large: 0 }),
    },
    leggings: {
      title: 'high waist leggings',
      price: 89,
      description: 'They stay up in a headstand and have a pocket for your phone.',
      ...SIZED,
    },
    hoodie: {
      title: 'after class hoodie',
      price: 95,
      preMarkdownPrice: 119,
      description: 'Heavy fleece with a deep hood, for the way home along the creek.',
      ...SIZED,
      inventoryTrackers: sizes('hoodie', { small: 2, medium: 6, large: 4 }),
    },
    socks: { title: 'grip socks', price: 15, description: 'Small dots under the sole, so that you stay where you stand.' },
    cap: { title: 'running cap', price: 32, description: 'Weighs as much as a letter and folds into a pocket.' },
    bag: {
      title: 'weekend training bag',
      price: 118,
      description: 'Room for shoes, a mat and two days away. Waxed canvas with leather handles.',
      currentlyUnavailable: ['richmond'],
    },
  },
  food: {
    shake: {
      title: 'plant protein shake',
      price: 9.5,
      description: 'Mixed fresh at the bar while you stretch: 24 grams of protein, no added sugar.',
      options: ['vanilla', 'cocoa', 'berry', 'oat', 'soy', 'scoop'],
      disallowMultiInCategorySelect: true,
      addToOrderCta: 'Mix #quantity for me',
    },
    coffee: {
      title: 'flat white',
      price: 5,
      description: 'Our own roast with steamed milk, ready when you come out of the shower.',
      options: ['oat', 'soy', 'shot'],
    },
    bottle: {
      title: 'steel water bottle',
      price: 28,
      pictures: ['bottle', 'bottleGreen', 'bottleCoral'],
      description: 'Keeps 750 ml cold for a day, or warm for half of one. Fill it for free in both studios.',
    },
    bars: { title: 'almond and date bars, box of 12', price: 39, description: 'Five ingredients, all of which you know.' },
    granola: { title: 'seed granola', price: 14.5, description: 'Baked in Coburg with oats, four kinds of seeds and a little honey.' },
    beans: { title: 'espresso beans, 250 g', price: 17, description: 'Chocolate, hazelnut and a clear end. Roasted every Tuesday.' },
    protein: {
      title: 'pea protein, vanilla, 900 g',
      price: 62,
      preMarkdownPrice: 69,
      description: 'The powder from our shakes. Thirty servings.',
      inventoryTrackers: stock('protein', 'protein tubs', 0, 8),
    },
    shaker: {
      title: 'leakproof shaker',
      price: 16.5,
      description: 'A steel ball inside, a lid that really closes, and marks every 100 ml.',
    },
  },
  passes: {
    pass: { title: 'five class pass', price: 95, description: 'Five classes of your choice within three months.', ...SERVICE },
    passTen: {
      title: 'ten class pass',
      price: 175,
      preMarkdownPrice: 190,
      description: 'Ten classes of your choice within six months. Share them with a friend if you like.',
      ...SERVICE,
    },
    coach: {
      title: 'personal training, one hour',
      price: 98,
      description: 'An hour that is only about you. Pay here, and your coach calls you the same day.',
      instantPurchase: true,
      addToOrderCta: 'Get My Coach',
      ...SERVICE,
      detailMarkdown: [
        slide(
          'post',
          '**How it goes**\n\n1. We talk about what you want to reach.\n2. You train, your coach watches.\n3. You take a plan for four weeks home.',
        ),
      ],
    },
    gift: {
      title: 'gift card',
      price: 50,
      description: 'For classes, coffee and everything in this shop. It arrives by e-mail and never runs out.',
      options: ['fifty', 'hundred', 'twohundred'],
      ...ONE_EACH,
      ...SERVICE,
    },
  },
};

/** How the stock came to its counts, by product: days ago, tracker, number. */
const ENTRIES: Record<string, [days: number, tracker: string, type: InventoryLog['type'], number: number][]> = {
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

/** What the shop sells. */
export const seedCatalogue: Seed = async ({ own, clock }, files) => {
  const drawn = Object.entries(PRODUCT_PICTURES).map(
    async ([name, picture]) => [name, await files.put(`media/product-${name}`, picture, 'image/svg+xml')] as const,
  );
  const urls = Object.fromEntries(await Promise.all(drawn)) as Record<Picture, string>;

  const products = Object.entries(PRODUCTS).flatMap(([collection, members]) =>
    Object.entries(members).map(([id, { pictures = [id as Picture], ...product }]): [string, Partial<Product>] => {
      const imageUrls = pictures.map((picture) => urls[picture]);
      return [id, { ...product, collection, collectionName: COLLECTIONS[collection].name, basePrice: product.price, imageUrls }];
    }),
  );
  await add(own, PRODUCT, Object.fromEntries(products));

  const collections = Object.entries(COLLECTIONS).map(([id, { picture, ...collection }]) => [id, { ...collection, photo: urls[picture] }]);
  await add(own, PRODUCT_COLLECTION, Object.fromEntries(collections));

  const options = Object.entries(OPTIONS).flatMap(([category, { group, options }]) =>
    Object.entries(options).map(([id, [name, price]]): [string, Partial<ProductOption>] => [
      id,
      { name, price, category, categoryGroup: group },
    ]),
  );
  await add(own, PRODUCT_OPTION, Object.fromEntries(options));

  await own.batch((batch) => {
    for (const [product, entries] of Object.entries(ENTRIES)) {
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
};
