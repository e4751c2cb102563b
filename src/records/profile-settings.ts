import type { SettingsKind } from './kind';
import type { MenuEntry } from './theme';

/** What the customer's profile page offers. A flag that a stored document lacks is off, so never lay one over the blank record. */
export interface ProfileSettings {
  showLocation: boolean;
  showMyMedia: boolean;
  showUserGroups: boolean;
  showNotifications: boolean;
  showPaymentCards: boolean;
  showPhone: boolean;
  showProfileImage: boolean;
  showOrders: boolean;
  showBookings: boolean;
  showRewards: boolean;
  showSupport: boolean;
  showFeedback: boolean;
  /** Not a slip of this file: stored documents hold this name too. */
  showNotifictaions: boolean;
  showSubscriptions: boolean;
  showShipping: boolean;
  customPages: MenuEntry[];
}

export const PROFILE_SETTINGS: SettingsKind<ProfileSettings> = {
  path: 'profileSettings/profileSettings',
  blank: () => ({
    showLocation: true,
    showMyMedia: false,
    showUserGroups: true,
    showNotifications: true,
    showPaymentCards: true,
    showPhone: true,
    showProfileImage: true,
    showOrders: true,
    showBookings: true,
    showRewards: true,
    showSupport: true,
    showFeedback: true,
    showNotifictaions: true,
    showSubscriptions: true,
    showShipping: true,
    customPages: [],
  }),
};
