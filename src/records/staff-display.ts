import type { Stored } from './stored';
import type { MenuEntry } from './theme';

const COUNTERS = {
  /** Raised by the server, cleared when staff open the list. */
  newCustomers: 0,
  newSubscriptions: 0,
  /** Counted anew by the desk that shows the records; lists follow the order of the configured statuses. */
  orderStatus: [] as number[],
  bookingRequest: 0,
  bookingConfirmed: 0,
  bookingCancelled: 0,
  subscriptionPaymentStatus: [] as number[],
  formStatus: [] as number[],
  newCustomerSupportMessages: 0,
  newFeedback: 0,
  reviewedFeedback: 0,
  /** Nothing reads these. */
  orderPending: 0,
  orderProcessed: 0,
  orderPrepared: 0,
  orderCompleted: 0,
  newStaffSupportMessages: 0,
  pendingFormSubmissions: 0,
};

/** Which editors still wait for their first visit, and which steps of the setup wizard are done. */
const PROGRESS = {
  setupOpeningHours: true,
  setupTheme: false,
  setupFeatures: false,
  setupLocations: false,
  setupCheckoutSettings: false,
  seeLessons: false,
  wizardIntro: false,
  wizardTheme: false,
  wizardLogo: false,
  wizardLocation: false,
  wizardOpening: false,
  wizardStripe: false,
  wizardBase: false,
  wizardEnableNotifications: false,
  wizardPasswordReset: false,
  wizardAppLink: false,
  wizardSubmitBuild: false,
  wizardLessons: false,
};

/** What waits for the staff of one location. Its id is the location's. */
export type StaffDisplayRecord = Stored & typeof COUNTERS & typeof PROGRESS & { staffPages: MenuEntry[]; hideStandard: boolean };

export const staffDisplayPath = (location: string) => `staffDisplay/${location}`;

export const blankStaffDisplay = (): Omit<StaffDisplayRecord, 'id'> => ({
  ...structuredClone(COUNTERS),
  ...PROGRESS,
  staffPages: [],
  hideStandard: false,
});
