/*
 * Replaces the profile settings of the demo business with blank ones that carry five links, from
 * orders to friends.
 */
import { PROFILE_SETTINGS } from '../../src/records/profile-settings';
import { newMenuEntry } from '../../src/records/theme';
import type { Seed } from './seed';

/** What customers find on their profile page. */
export const seedProfile: Seed = async ({ own }) => {
  // The blank settings are spread first, so that the pages listed here win over whatever pages the
  // blank ones hold.
  await own.replace(PROFILE_SETTINGS.path, {
    ...PROFILE_SETTINGS.blank(),
    customPages: [
      newMenuEntry({ title: 'My Orders', route: '/purchases', icon: 'cart' }),
      newMenuEntry({ title: 'My Bookings', route: '/bookings', icon: 'calendar' }),
      newMenuEntry({ title: 'My Memberships', route: '/subscriptions', icon: 'infinite' }),
      newMenuEntry({ title: 'My Addresses', route: '/users/myaddresses', icon: 'cube' }),
      newMenuEntry({ title: 'My Friends', route: '/profile/friends?mode=confirmed', icon: 'people' }),
    ],
  });
};
