import { environment } from '../src/environments/environment';
import { blankAddressConfig, blankStatus, CHECKOUT_SETTINGS, type CheckoutSettings } from '../src/records/checkout-settings';
import { CONTENT_SETTINGS } from '../src/records/content';
import { CONTENT_CONTAINER_SETTINGS } from '../src/records/content-container';
import { FORM_SETTINGS, type FormSettings } from '../src/records/form';
import { LOCATION } from '../src/records/location';
import { LOCAL_KEY, PUBLISHABLE_KEY } from '../src/records/payment';
import { blankWeek, DEFAULT_OPENING_HOURS } from '../src/records/opening-hours';
import { PROFILE_SETTINGS } from '../src/records/profile-settings';
import { SUBSCRIPTION_SETTINGS, type SubscriptionSettings } from '../src/records/subscription';
import { blankStaffDisplay, staffDisplayPath } from '../src/records/staff-display';
import { newMenuEntry, THEME, THEME_IMAGES, THEME_PALETTE, WIZARD_RULE } from '../src/records/theme';
import type { Context } from './context';

const menuEntry = (title: string, route: string, icon: string, authStates: string[] = []) =>
  newMenuEntry({ title, route, icon, authStates });

/** What every business has. Staff add the rest when they need it. */
const MENUS = {
  pages: [menuEntry('Shop', '/products', 'basket'), menuEntry('Our place', '/location', 'map')],
  utilities: [
    menuEntry('My orders', '/purchases', 'list-box', ['authenticated']),
    menuEntry('Profile', '/profile', 'contact', ['authenticated']),
    menuEntry('Sign in', '/signin', 'log-in', ['unauthenticated']),
    menuEntry('Opening hours', '/hours', 'time'),
  ],
};

/** A new shop takes orders that are paid by card, asks where to send them, and tells customers of these and of their bookings. */
const CHECKOUT: CheckoutSettings = {
  ...CHECKOUT_SETTINGS.blank(),
  orderStatus: [
    { ...blankStatus(), name: 'received' },
    { ...blankStatus(), name: 'ready', notify: true, notificationMessage: 'Your order is ready.' },
  ],
  allowedPaidOrderingGroups: ['all'],
  shippingAddressConfig: blankAddressConfig(),
  onStatusBookingNotification: ['request', 'confirmed', 'cancelled', 'refunded'],
};

const FORMS: FormSettings = {
  ...FORM_SETTINGS.blank(),
  formStatus: ['received', 'answered'].map((name) => ({ ...blankStatus(), name })),
};

const SUBSCRIPTIONS: SubscriptionSettings = {
  ...SUBSCRIPTION_SETTINGS.blank(),
  subscriptionPaymentStatus: [{ ...blankStatus(), name: 'paid' }],
};

/** Until the business has a picture of its own, its cards show any shop. */
const IMAGES = { images: { ...THEME_IMAGES.blank().images, inappicon: 'assets/shop.svg' } };

const PALETTE = { colors: ['#1e5a8a', '#00796b', '#2e7d32', '#b3261e', '#7b3fa0', '#c25700', '#333333'] };

/** Settings that screens wait for or change in part. The key is that of the card provider's stand-in. */
const ESSENTIALS = {
  [THEME.path]: { ...THEME.blank(), ...MENUS, homepage: '/products', homepages: [WIZARD_RULE] },
  [THEME_PALETTE.path]: PALETTE,
  [THEME_IMAGES.path]: IMAGES,
  [DEFAULT_OPENING_HOURS.path]: { openingHours: blankWeek() },
  [PROFILE_SETTINGS.path]: PROFILE_SETTINGS.blank(),
  [CHECKOUT_SETTINGS.path]: CHECKOUT,
  [FORM_SETTINGS.path]: FORMS,
  [CONTENT_SETTINGS.path]: CONTENT_SETTINGS.blank(),
  [CONTENT_CONTAINER_SETTINGS.path]: CONTENT_CONTAINER_SETTINGS.blank(),
  [SUBSCRIPTION_SETTINGS.path]: SUBSCRIPTIONS,
  [PUBLISHABLE_KEY]: { publishableKey: LOCAL_KEY },
};

/** Where a new business is, until the wizard has asked. */
const PLACE = 'main';
const FIRST_PLACE = {
  [`${LOCATION.path}/${PLACE}`]: { ...LOCATION.blank(), id: PLACE, name: environment.appName, default: true, openingHours: blankWeek() },
  [staffDisplayPath(PLACE)]: blankStaffDisplay(),
};

/** A business without the demo has these from its first start on. */
export async function addEssentials({ own }: Pick<Context, 'own'>): Promise<void> {
  const isNew = !own.read(THEME.path) && !own.readList(LOCATION.path).length;
  for (const [path, record] of Object.entries(isNew ? { ...FIRST_PLACE, ...ESSENTIALS } : ESSENTIALS))
    if (!own.read(path)) await own.replace(path, record);
}
