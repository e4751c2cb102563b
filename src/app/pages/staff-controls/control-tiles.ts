import type { Params } from '@angular/router';

import type { HelpTopic } from '../../../records/maker-app';

export interface ControlTile {
  name: string;
  icon: string;
  route: string;
  queryParams: Params;
  developerOnly: boolean;
}

export interface StaffControlGroup {
  /** The last part of its address. */
  id: string;
  /** Where the last part of the address would make none. */
  title?: string;
  /** Topic of the lessons that the help button opens. */
  help: HelpTopic | '';
  rows: ControlTile[][];
}

const tile = (name: string, icon: string, route: string, queryParams: Params = {}, developerOnly = false): ControlTile => ({
  name,
  icon,
  route,
  queryParams,
  developerOnly,
});

/** The rows of the control centre's first page. */
export const CONTROLS: ControlTile[][] = [
  [tile('USERS', 'person', '/controls/user'), tile('MARKETING', 'send', '/controls/marketing'), tile('POS', 'pricetags', '/pos')],
  [
    tile('STORE', 'basket', '/controls/store'),
    tile('BOOKINGS', 'calendar', '/controls/bookings'),
    tile('SUBSCRIPTIONS', 'repeat', '/controls/subscriptions'),
    tile('FORMS', 'list-box', '/controls/forms'),
  ],
  [
    tile('CONTENT', 'brush', '/contentManager'),
    tile('REWARDS', 'star', '/rewardprogram/manager'),
    tile('TOOLS', 'hammer', '/controls/tools'),
    tile('CUSTOM', 'code-working', '/controls/custom'),
  ],
  [
    tile('NAVIGATION', 'menu', '/controls/navigation'),
    tile('THEME', 'color-palette', '/controls/theme'),
    tile('LOCATIONS', 'pin', '/controls/stores'),
  ],
];

/** Stands among them until the owner has asked for the apps in the stores. */
export const BUILD = tile('BUILD', 'appstore', '/controls', { mode: 'build' });

export const CONTROL_GROUPS: StaffControlGroup[] = [
  {
    id: 'store',
    help: 'store',
    rows: [
      [tile('ORDERS', 'cart', '/purchases/manager')],
      [tile('PRODUCTS', 'basket', '/products/manager')],
      [tile('SETTINGS', 'settings', '/controls/checkout')],
    ],
  },
  {
    id: 'bookings',
    help: 'bookings',
    rows: [
      [tile('BOOKINGS', 'repeat', '/bookings/manager')],
      [tile('BOOKABLES', 'calendar', '/bookables/manager')],
      [tile('SETTINGS', 'settings', '/controls/checkout_bookings')],
    ],
  },
  {
    id: 'subscriptions',
    help: 'subscribables',
    rows: [
      [tile('SUBSCRIPTIONS', 'repeat', '/subscriptions/manager')],
      [tile('SUBSCRIBABLES', 'bookmark', '/subscribables/manager')],
      [tile('SETTINGS', 'settings', '/subscribables/manager/settings')],
    ],
  },
  {
    id: 'forms',
    help: 'forms',
    rows: [
      [tile('SUBMISSIONS', 'checkbox', '/form-review')],
      [tile('FORMS', 'list-box', '/form-manager', { type: 'submittable' })],
      [tile('SETTINGS', 'settings', '/form-manager/settings')],
    ],
  },
  {
    id: 'navigation',
    help: 'navigation',
    rows: [
      [tile('LH MENU', 'menu', '/pages/manager', { mode: 'features' }), tile('RH MENU', 'more', '/pages/manager', { mode: 'utilities' })],
      [
        tile('TABBAR', 'apps', '/pages/manager', { mode: 'tabs' }),
        tile('PROFILE', 'contact', '/profileSettingsManager'),
        tile('STAFF ONLY', 'arrow-dropright', '/pages/manager/staff', {}, true),
      ],
      [tile('HOME', 'home', '/pages/manager', { mode: 'homepages' })],
    ],
  },
  {
    id: 'tools',
    help: '',
    rows: [
      [
        tile('NOTE COLLECTIONS', 'journal', '/note-collection-manager'),
        tile('SEQUENCES', 'timer', '/timer-manager'),
        tile('FORMS', 'checkbox', '/form-manager', { type: 'tool' }),
        tile('OBJECTS', 'list', '/form-manager', { type: 'object' }),
      ],
    ],
  },
  {
    id: 'stores',
    help: '',
    rows: [[tile('STORE LOCATIONS', 'home', '/location/manager'), tile('OPENING HOURS', 'clock', '/openinghours/manager')]],
  },
  {
    id: 'custom',
    help: '',
    rows: [[tile('PAGES', 'code-working', '/pages-manager'), tile('INTEGRATIONS', 'cloud-upload', '/controls/integrations')]],
  },
  {
    id: 'marketing',
    help: 'notifications',
    rows: [
      [
        tile('PUSH', 'notifications', '/notifications/send/add', { mode: 'push' }),
        tile('EMAIL', 'mail', '/notifications/send/add', { mode: 'email' }),
        tile('SMS', 'text', '/notifications/send/add', { mode: 'sms' }),
      ],
      [tile('RECORDS', 'list-box', '/notifications/manager')],
    ],
  },
  {
    id: 'theme',
    help: 'theme',
    rows: [
      [
        tile('MEDIA LIBRARY', 'images', '/mediaUploader'),
        tile('VARIABLES', 'options', '/theme/manager', { mode: 'detail' }),
        tile('IMAGES', 'image', '/theme/manager', { mode: 'images' }),
      ],
      [tile('SCREENSHOTS', 'appstore', '/pages/manager/screenshots', {}, true)],
    ],
  },
  {
    id: 'checkout',
    help: 'checkout',
    rows: [
      [tile('SHIPPING', 'cube', '/controls/shipping')],
      [tile('DISCOUNT CODES', 'calculator', '/checkout/manager/discount', { mode: 'store' })],
      [
        tile('SURCHAGES', 'card', '/checkout/manager/surchages'),
        tile('ORDER RESTRICT', 'close', '/checkout/manager/ordering'),
        tile("ORDER STATUS'", 'apps', '/checkout/manager/order-status'),
        tile('INVOICE', 'list-box', '/checkout/manager/invoice'),
        tile('INSTORE PAYMENT', 'home', '/checkout/manager/instore-payment'),
      ],
    ],
  },
  {
    id: 'checkout_bookings',
    title: 'Bookings checkout',
    help: 'checkout',
    rows: [
      [tile('DISCOUNT CODES', 'calculator', '/checkout/manager/discount', { mode: 'booking' })],
      [
        tile('SURCHAGES', 'card', '/checkout/manager/surchages'),
        tile('INVOICE', 'list-box', '/checkout/manager/invoice'),
        tile('INSTORE PAYMENT', 'home', '/checkout/manager/instore-payment'),
      ],
    ],
  },
  {
    id: 'user',
    help: '',
    rows: [
      [tile('USERS', 'person', '/controls/users')],
      [
        tile('MESSAGES', 'chatbubbles', '/supportStaffIndex'),
        tile('FEEDBACK', 'star', '/feedback/manager'),
        tile('TASKS', 'checkbox-outline', '/controls/crm'),
      ],
      [tile('USER GROUPS', 'people', '/usergroups/manager'), tile('TOOLS', 'hammer', '/controls/usertools')],
    ],
  },
  {
    id: 'usertools',
    title: 'User tools',
    help: '',
    rows: [
      [
        tile('USER AUDITOR', 'options', '/profileAuditor'),
        tile('IMPORT USERS', 'add-circle', '/controls/users/import'),
        tile('REPORTS', 'trending-up', '/controls/userreports'),
      ],
    ],
  },
  {
    id: 'reports',
    help: '',
    rows: [
      [
        tile('USERS', 'people', '/controls/userreports'),
        tile('ORDERS', 'cart', '/purchases/report'),
        tile('BOOKINGS', 'calendar', '/bookings/report'),
        tile('SUBSCRIPTIONS', 'repeat', '/subscriptions/report'),
        tile('FORMS', 'list-box', '/reports/forms'),
      ],
    ],
  },
  {
    id: 'userreports',
    title: 'User reports',
    help: '',
    rows: [
      [
        tile('ACQUISITION', 'people', '/reports/users'),
        tile('GROUPS', 'people', '/usergroups/manager/members/search'),
        tile('CART ITEMS', 'cart', '/cartItemAnalysis'),
        tile('REWARD ACCUMULATION', 'star', '/rewardActivity/search'),
        tile('CONTENT ENGAGEMENT', 'brush', '/contentEngagement/search'),
        tile('TIME INACTIVE', 'timer', '/timeInactiveAnalysis'),
        tile('LAST PURCHASE', 'clock', '/lastPurchaseAnalysis'),
      ],
    ],
  },
  {
    id: 'shipping',
    help: '',
    rows: [
      [
        tile('SETUP', 'options', '/checkout/manager/shipping-detail'),
        tile('METHODS', 'cube', '/checkout/manager/shipping-methods'),
        tile('ADDRESS CONFIG.', 'home', '/checkout/manager/shipping-config'),
      ],
    ],
  },
  {
    id: 'integrations',
    help: 'integrations',
    rows: [
      [tile('APPLINK', 'open', '/controls/applink-manager'), tile('EMBEDDING', 'browsers', '/controls/integrations/embedding')],
      [
        tile('ANALYTICS', 'analytics', '/setupAnalytics'),
        tile('STRIPE', 'card', '/setupStripe'),
        tile('SENDGRID', 'mail', '/setupEmail'),
        tile('TWILIO', 'text', '/setupTwilio'),
      ],
      [tile('WEBHOOKS', 'code', '/controls/integrations/webhooks')],
    ],
  },
  {
    id: 'datamanagement',
    title: 'Data management',
    help: '',
    rows: [
      [
        tile('IMPORT ASSETS', 'code-download', '/controls/import-assets'),
        tile('IMPORT PACKAGES', 'cloud-download', '/controls/import-packages'),
        tile('REVISIT WIZARD', 'color-wand', '/wizard'),
      ],
    ],
  },
];
