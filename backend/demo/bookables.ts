/*
 * Puts six bookables and their three groups into the demo database. Small builders and a table
 * hold what is fixed, and the seed adds what depends on the clock or on other records: dated
 * classes, the hours of the workshop and a picture. Products have to be stored before it runs,
 * because the pictures come from them. The demo bookings read the stored bookables back, so they
 * have to be made afterwards.
 */
import {
  BOOKABLE,
  type Bookable,
  type BookableWeeklyRecurranceConfig,
  type CalendarItem,
  type EventItem,
  NEW_ITEMS,
  newUnavailability,
  newWeeklyRule,
} from '../../src/records/bookable';
import { BOOKABLE_GROUP } from '../../src/records/bookable-group';
import { WEEKDAYS } from '../../src/records/opening-hours';
import { PRODUCT, type Product } from '../../src/records/product';
import { byStart, expandRules, newClasses } from '../../src/rules/class-dates';
import { MINUTE } from '../../src/rules/duration';
import { addDays, atTimeOfDay, inZone, startOfDay } from '../../src/rules/time';
import { add, type Seed } from './seed';

/**
 * The demo bookings count their days in this zone too, so that both sides agree on where a day
 * begins.
 */
export const ZONE = 'Australia/Melbourne';
/**
 * Defaults for the nested option maps. An entry that brings its own map spreads the blank one
 * first and then sets only what differs.
 */
const BLANK = BOOKABLE.blank();

/**
 * The length counts base intervals of the bookable, not minutes: 2 is an hour for the training
 * with its 30 minutes, while the massage with its 15 needs 4 for the same hour. What is in `more`
 * wins over the other values.
 */
const appointment = (id: string, name: string, price: number, bookingLength: number, more: Partial<CalendarItem> = {}): CalendarItem => ({
  ...NEW_ITEMS.ongoing(id),
  name,
  price,
  bookingLength,
  ...more,
});

/**
 * Capacity belongs to each kind of ticket, not to the whole event: 16, 4 and 5 make 25 places at
 * the workshop.
 */
const ticket = (id: string, name: string, price: number, capacity: number, more: Partial<EventItem> = {}): EventItem => ({
  ...NEW_ITEMS.event(id),
  name,
  price,
  capacity,
  ...more,
});

/** Weekly classes on some days; 0 is Sunday. */
const weekly = (
  id: string,
  days: number[],
  startTime: string,
  duration: number,
  more: Partial<BookableWeeklyRecurranceConfig>,
): BookableWeeklyRecurranceConfig => ({
  ...newWeeklyRule(),
  id,
  days: WEEKDAYS.map((day, index) => ({ day, selected: days.includes(index) })),
  startTime,
  duration,
  ...more,
});

/** Somebody who works from seven to twelve and from two to seven, and on Saturdays in the morning. */
const notIn = WEEKDAYS.flatMap((day, index) => {
  // Start and length in minutes, so 12:0 with 120 ends at 14:00. The demo bookings keep their own
  // list of the trainer's hours, which has to change along with these.
  const times: [start: string, duration: number][] = [
    ['6:0', 60],
    ['12:0', 120],
    ['19:0', 120],
  ];
  // Sunday is closed in one piece, 900 minutes from 6:00 to 21:00. Saturday has a single block of
  // 540 minutes from noon, which also ends at 21:00.
  const away: typeof times = index === 0 ? [['6:0', 900]] : index === 6 ? [['12:0', 540]] : times;
  return away.map(([start, duration]) => ({ ...newUnavailability(`${day}-${start}`), name: 'not in', day, start, duration }));
});

const CANCEL_A_DAY_BEFORE = { allowUserCancel: true, userCantCancelWithinXDaysPrior: 1 } as const;

/**
 * `picture` is the id of a product, not a field of the record; the seed takes it out before it
 * stores the rest.
 */
type DemoBookable = Partial<Bookable> & { picture: string };

/**
 * The keys become document ids, and the demo bookings look bookables up by them. They also pick
 * items by position, such as the second and third of the training, so a new item belongs at the
 * end of its list.
 */
const BOOKABLES: Record<string, DemoBookable> = {
  training: {
    name: 'Personal training with Liam',
    picture: 'kettlebell',
    type: 'ongoing',
    group: 'personal',
    description: 'An hour that is only about you: strength, technique, or the way back after a break.',
    selectionInstructions: 'New here? Begin with the first session. It is free, and you leave with a plan.',
    inappPayment: 'optional',
    ...CANCEL_A_DAY_BEFORE,
    prohibitBookingXMinsPrior: 120,
    firstReminder: -1440,
    secondReminder: -60,
    bookingReminderMessage: 'See you on #date# for "#item#". Please bring a towel.',
    noteInstructions: 'Is there anything that Liam should know, such as an old injury?',
    ongoingOptions: {
      ...BLANK.ongoingOptions,
      baseIntervalMins: '30',
      limitWeeks: 6,
      recurringUnavailable: notIn,
      bookableItems: [
        appointment('first', 'First session', 0, 1, { description: 'Half an hour to talk, move and plan.' }),
        appointment('hour', 'Personal training', 85, 2),
        appointment('half', 'Half an hour on technique', 48, 1),
        appointment('assessment', 'Movement assessment', 110, 2, { postBookingPrepLength: 1, description: 'With a written report.' }),
      ],
    },
  },
  massage: {
    name: 'Sports massage',
    picture: 'roller',
    type: 'ongoing',
    group: 'personal',
    description: 'In the quiet room behind the mats, for the legs after a race and the neck after a week of desk work.',
    inappPayment: 'optional',
    reqCardOnAccountForSend: true,
    reqCardOnAccountMessage: 'We keep a card for each massage. It is charged when you have been here.',
    autoConfirm: false,
    allowUserCancel: true,
    userCantCancelWithinXDaysPrior: 2,
    autoRefundOnUserCancelPercentage: 50,
    firstReminder: -1440,
    ongoingOptions: {
      ...BLANK.ongoingOptions,
      baseIntervalMins: '15',
      limitWeeks: 4,
      recurringUnavailable: notIn,
      bookableItems: [
        appointment('back', 'Back and neck, 30 minutes', 55, 2, { postBookingPrepLength: 1 }),
        appointment('whole', 'Whole body, 60 minutes', 95, 4, { postBookingPrepLength: 1 }),
        appointment('contrast', 'Massage, sauna, massage', 130, 2, {
          splitBookingGap: 2,
          splitBookingLength: 2,
          description: 'Half an hour on the table, half an hour in the sauna, and once more.',
        }),
      ],
    },
  },
  reformer: {
    name: 'Reformer pilates',
    picture: 'mat',
    type: 'recurring',
    group: 'classes',
    description: 'Ten reformers, ten people, fifty minutes. Springs make it as hard or as gentle as you need it.',
    inappPayment: 'optional',
    allowUserMarkPaid: true,
    ...CANCEL_A_DAY_BEFORE,
    firstReminder: -120,
    recurranceConfigs: [
      weekly('evening', [2, 4], '18:0', 50, { name: 'Reformer, all levels', price: 26, capacity: 10 }),
      weekly('saturday', [6], '9:0', 50, { name: 'Reformer for beginners', price: 22, capacity: 10 }),
    ],
  },
  run: {
    name: 'Creek run',
    picture: 'rope',
    type: 'recurring',
    group: 'classes',
    description: 'Six easy kilometres along Merri Creek. We wait for everybody.',
    inappPayment: 'unavailable',
    allowUserCancel: true,
    showBookingNumber: true,
    reservationMaxNumber: 4,
    recurranceConfigs: [weekly('tuesday', [2], '6:30', 45, { name: 'Creek run', price: 0 })],
  },
  workshop: {
    name: 'Deadlift workshop',
    picture: 'plate',
    type: 'event',
    group: 'events',
    description: 'Three hours on one lift, with video of every attempt. For everybody who has lifted a bar before.',
    inappPayment: 'optional',
    allowUserCancel: true,
    userCantCancelWithinXDaysPrior: 7,
    autoRefundOnUserCancelPercentage: 80,
    firstReminder: -1440,
    secondReminder: 240,
    bookingThanksMessage: 'Thank you for coming. Your videos are at the desk.',
    eventOptions: {
      ...BLANK.eventOptions,
      bookableItems: [
        ticket('standard', 'Standard', 60, 16),
        ticket('student', 'Student', 42, 4, { requiredGroups: ['students'] }),
        ticket('watch', 'Watch and ask', 25, 5),
      ],
    },
  },
  express: {
    name: 'Lunch express',
    picture: 'bands',
    type: 'recurring',
    group: 'classes',
    availableAt: 'richmond',
    description: 'Half an hour of circuits, showers included, and you are back at your desk by one.',
    inappPayment: 'optional',
    ...CANCEL_A_DAY_BEFORE,
    recurranceConfigs: [weekly('noon', [1, 2, 3, 4], '12:15', 30, { name: 'Lunch express', price: 16, capacity: 12 })],
  },
};

/** The Saturday afternoon after next. */
function workshopTimes(now: Date) {
  // Adds 13 to 19 days. On a Sunday the remainder is 0 and 13 days lead to a Saturday; on a Monday
  // it is 6, which makes 19; on a Saturday it is 1, which makes 14.
  const saturday = addDays(startOfDay(now, ZONE), 13 + ((6 - inZone(now, ZONE).day() + 1) % 7), ZONE);
  return { startTime: atTimeOfDay(saturday, '14:00', ZONE), endTime: atTimeOfDay(saturday, '17:00', ZONE) };
}

/** What can be booked in the two studios. Classes have been running for two weeks. */
export const seedBookables: Seed = async ({ own, clock }) => {
  // The keys are the ids that `group` names in the table above.
  await add(own, BOOKABLE_GROUP, {
    personal: { name: 'one to one', icon: 'person', description: 'Time with one of us.' },
    classes: { name: 'classes', icon: 'people', description: 'Every week, at the same hour.' },
    events: { name: 'workshops', icon: 'calendar', description: 'Once in a while, and worth the afternoon.' },
  });
  // Cuts off seconds and milliseconds, so that 10:15:42 counts as 10:15:00.
  const now = new Date(Math.floor(+clock.now() / MINUTE) * MINUTE);
  const before = addDays(now, -14, ZONE);
  const bookables = Object.entries(BOOKABLES).map(([id, { picture, ...bookable }]): [string, Partial<Bookable>] => {
    // Appointments and events have no rules, so the calls below get an empty list for them.
    const rules = bookable.recurranceConfigs ?? [];
    // One counter serves both calls below. Starting again for the second one would give out
    // `reformer-1` twice; the bookable's id in front keeps classes of different bookables apart.
    let made = 0;
    const newId = () => `${id}-${++made}`;
    // Classes are made in two steps: first as seen from two weeks ago, then those that the rules
    // call for as of now, with the first ones passed along as already there.
    const first = expandRules(rules, ZONE, before, newId);
    // The demo bookings take the first class that starts after now as the next one and those
    // before it as past, which needs this order.
    const bookableItems = byStart([...first, ...newClasses(rules, first, [ZONE], now, newId)]);
    // The order of the spreads decides: Brunswick is only a default, so the lunch class keeps
    // Richmond, while image and classes are set last and win. A missing product or one without
    // pictures leaves the image null. Only a bookable with event options gets the workshop's start
    // and end.
    return [
      id,
      {
        availableAt: 'brunswick',
        ...bookable,
        image: own.read<Product>(`${PRODUCT.path}/${picture}`)?.imageUrls[0] ?? null,
        recurringOptions: { ...BLANK.recurringOptions, bookableItems },
        ...(bookable.eventOptions && { eventOptions: { ...bookable.eventOptions, ...workshopTimes(now) } }),
      },
    ];
  });
  await add(own, BOOKABLE, Object.fromEntries(bookables));
};
