import { type Audience, blankAudience, completed, type RecordKind } from './kind';
import { WEEKDAYS } from './opening-hours';
import type { Stored } from './stored';

/** What staff and customers book: appointments on a calendar, tickets for one event, or dated classes. */
export const BOOKABLE_TYPES = [
  { value: 'ongoing', label: 'calendar' },
  { value: 'event', label: 'event' },
  { value: 'recurring', label: 'class' },
] as const;
export type BookableType = (typeof BOOKABLE_TYPES)[number]['value'];

export const BOOKING_PAYMENTS = [
  { value: 'required', label: 'payment required' },
  { value: 'unavailable', label: 'only send unpaid' },
  { value: 'optional', label: 'send or pay' },
] as const;

interface ItemBase {
  /** Bookings and reward rules name the item by it. */
  id: string;
  name: string;
  description: string | null;
  price: number;
  /** Only members of one of these groups are offered the item; an empty list sets no condition. */
  requiredGroups: string[];
  rewardEarner: boolean;
  rewardClaimable: boolean;
}

/** An appointment. Its lengths count in the calendar's base intervals. */
export interface CalendarItem extends ItemBase {
  bookingLength: number | null;
  /** Kept free after the appointment. */
  postBookingPrepLength: number;
  /** A split appointment has a second part after a gap. */
  splitBookingGap: number;
  splitBookingLength: number;
}

/** A ticket. */
export interface EventItem extends ItemBase {
  /** Null for no limit. */
  capacity: number | null;
  /** Attendees. Stored as 0: whoever shows it counts the bookings. */
  number: number;
  /** Staff have switched the item off. */
  full: boolean;
}

/** One dated class. */
export interface ClassItem extends EventItem {
  startTime: Date | null;
  endTime: Date | null;
  /** The weekly rule that made it; null for one made by hand. */
  configId: string | null;
}

/** An item of any kind, as most readers take it. */
export type BookableItem = ItemBase & Partial<CalendarItem & ClassItem>;

const blankItem = (id: string): ItemBase => ({
  id,
  name: '',
  description: '',
  price: 0,
  requiredGroups: [],
  rewardEarner: true,
  rewardClaimable: true,
});

/** New items by the kind of their bookable. */
export const NEW_ITEMS = {
  ongoing: (id: string): CalendarItem => ({
    ...blankItem(id),
    bookingLength: null,
    postBookingPrepLength: 0,
    splitBookingGap: 0,
    splitBookingLength: 0,
  }),
  event: (id: string): EventItem => ({ ...blankItem(id), capacity: null, number: 0, full: false }),
  recurring: (id: string): ClassItem => ({ ...NEW_ITEMS.event(id), startTime: null, endTime: null, configId: null }),
};

/** A weekly class: every selected day brings one class each week. */
export interface BookableWeeklyRecurranceConfig {
  id: string | null;
  name: string | null;
  description: string | null;
  /** Sunday first; the place in the list decides, not the name. */
  days: { day: string; selected: boolean }[];
  /** Time of day without leading zeros: "9:0". */
  startTime: string | null;
  /** Minutes. */
  duration: number;
  price: number;
  capacity: number | null;
  rewardEarner: boolean;
  rewardClaimable: boolean;
  requiredGroups: string[] | null;
}

export const newWeeklyRule = (): BookableWeeklyRecurranceConfig => ({
  id: null,
  name: null,
  description: null,
  days: WEEKDAYS.map((day) => ({ day, selected: false })),
  startTime: null,
  duration: 60,
  price: 10,
  capacity: null,
  rewardEarner: true,
  rewardClaimable: true,
  requiredGroups: null,
});

/** A time at which a calendar is closed every week. */
export interface RecurringUnavailability {
  id: string;
  name: string;
  /** A weekday in lower case; empty until it is chosen. */
  day: string;
  /** Time of day without leading zeros: "9:0". */
  start: string;
  /** Minutes. */
  duration: number;
}

export const newUnavailability = (id: string): RecurringUnavailability => ({ id, name: '', day: '', start: '', duration: 0 });

/** What can happen to a booking that its customer is told about, with the text that staff start from. */
export const BOOKING_NEWS = {
  request: 'booking request received. #bookable# - #item# : #date# (#until#)',
  confirmed: 'booking confirmed. #bookable# - #item# : #date# (#until#)',
  cancelled: 'booking cancelled. #bookable# - #item# : #date# (#until#)',
  paid: 'booking paid $#paymentAmount# by #paymentMethod#. #bookable# - #item# : #date# (#until#)',
  refunded: 'booking refunded $#refundedAmount#. #bookable# - #item# : #date# (#until#)',
  redeemed: 'booking redeemed. #bookable# - #item# : #date# (#until#)',
} as const;
export type BookingNews = keyof typeof BOOKING_NEWS;

export interface StatusNotification {
  status: BookingNews | null;
  /** Names between "#" signs stand for facts of the booking. */
  message: string | null;
}

export const defaultStatusNotifications = (): StatusNotification[] =>
  Object.entries(BOOKING_NEWS).map(([status, message]) => ({ status: status as BookingNews, message }));

/** Every kind has all three blocks of options and fills its own. */
export interface Bookable extends Stored, Omit<Audience, 'availableAt'> {
  index: number;
  name: string;
  /** The id of its bookable group. */
  group: string | null;
  /** Nothing reads it. */
  groupName: null;
  description: string | null;
  /** A picture or an icon, not both. */
  image: string | null;
  icon: string | null;
  /** Chosen once; null until then. */
  type: BookableType | null;
  inappPayment: (typeof BOOKING_PAYMENTS)[number]['value'];
  gst: 'inclusive' | 'notApplicable';
  eventOptions: {
    startTime: Date | null;
    endTime: Date | null;
    eventMaxCapacity: null;
    /** For every kind: lists show the bookable, but it does not open. */
    full: boolean;
    bookableItems: EventItem[];
  };
  ongoingOptions: {
    /** Minutes. A chosen one is stored as text. */
    baseIntervalMins: number | string;
    /** Customers may book times that are taken. */
    allowFreebooking: boolean;
    bookableItems: CalendarItem[];
    recurringUnavailable: RecurringUnavailability[];
    /** How far customers can look ahead. */
    limitWeeks: number | null;
  };
  recurringOptions: { eventMaxCapacity: null; bookableItems: ClassItem[] };
  /** Everything can be looked at, nothing can be booked. */
  disabled: boolean;
  prohibitBookingXMinsPrior: number;
  /** Events and classes; wins over the one above. */
  allowBookingXMinsAfter: number;
  selectionInstructions: string | null;
  allowUserCancel: boolean;
  allowUserRedeem: boolean;
  allowUserMarkPaid: boolean;
  autoConfirm: boolean;
  autoRedeem: boolean;
  noteInstructions: string | null;
  userCantCancelWithinXDaysPrior: number | null;
  autoRefundOnUserCancelPercentage: number;
  reservationMaxNumber: number | null;
  /** Customers say how many they are. */
  showBookingNumber?: boolean;
  /** Nothing reads it. */
  allowUserInputNumber: boolean;
  rewardPrograms: string[];
  rewardStamps: number;
  rewardCost: number | null;
  rewardPercentageDiscount: number;
  rewardClaimable: boolean;
  /** The one location that it belongs to. */
  availableAt: string;
  bookingReminderMessage: string;
  bookingPaymentMessage: string;
  bookingThanksMessage: string;
  statusNotifications: StatusNotification[];
  /** Minutes from the start of the booking; negative ones lie before it. */
  firstReminder: number | null;
  secondReminder: number | null;
  /** Remind also whoever has the booking in the calendar of his phone. */
  forceAppReminder: boolean;
  reqCardOnAccountForSend: boolean;
  reqCardOnAccountMessage: string;
  /** An address of the app or of the web. */
  onBookRoute: string | null;
  /** The user group that bookers join. */
  onBookAddToGroup: string | null;
  recurranceConfigs: BookableWeeklyRecurranceConfig[];
}

export const BOOKABLE: RecordKind<Bookable> = {
  path: 'bookables/bookables/bookables',
  noun: 'bookable',
  title: 'name',
  list: 'bookables/manager',
  editor: 'bookables/manager',
  help: 'bookables',
  asset: 'bookable',
  blank: () => ({
    id: null,
    index: 0,
    name: '',
    group: null,
    groupName: null,
    description: null,
    image: null,
    icon: null,
    type: null,
    inappPayment: 'required',
    gst: 'inclusive',
    eventOptions: { startTime: null, endTime: null, eventMaxCapacity: null, full: false, bookableItems: [] },
    ongoingOptions: {
      baseIntervalMins: 60,
      allowFreebooking: false,
      bookableItems: [],
      recurringUnavailable: [],
      limitWeeks: null,
    },
    recurringOptions: { eventMaxCapacity: null, bookableItems: [] },
    disabled: false,
    prohibitBookingXMinsPrior: 0,
    allowBookingXMinsAfter: 0,
    selectionInstructions: null,
    allowUserCancel: false,
    allowUserRedeem: false,
    allowUserMarkPaid: false,
    autoConfirm: true,
    autoRedeem: false,
    noteInstructions: null,
    userCantCancelWithinXDaysPrior: null,
    autoRefundOnUserCancelPercentage: 100,
    reservationMaxNumber: 10,
    allowUserInputNumber: false,
    rewardPrograms: [],
    rewardStamps: 0,
    rewardCost: null,
    rewardPercentageDiscount: 100,
    rewardClaimable: false,
    ...blankAudience(),
    availableAt: '',
    bookingReminderMessage: '',
    bookingPaymentMessage: '',
    bookingThanksMessage: '',
    statusNotifications: [],
    firstReminder: -60,
    secondReminder: null,
    forceAppReminder: false,
    reqCardOnAccountForSend: false,
    reqCardOnAccountMessage: 'You must add a card to your account to send bookings.',
    onBookRoute: null,
    onBookAddToGroup: null,
    recurranceConfigs: [],
  }),
};

/** A stored bookable with every block and list in place; older and imported ones lack some. */
export const readBookable = (stored: Partial<Bookable>): Bookable => completed(BOOKABLE.blank(), stored);

/** The items of its own kind. */
export function itemsOf(bookable: Bookable): BookableItem[] {
  if (!bookable.type) return [];
  return { ongoing: bookable.ongoingOptions, event: bookable.eventOptions, recurring: bookable.recurringOptions }[bookable.type]
    .bookableItems;
}
