import { MAIL_SETTINGS, type MailSettings, TEXT_SETTINGS, type TextSettings } from '../../src/records/channels';
import { newNote } from '../../src/records/customer-note';
import { MEDIA, type MediaItem } from '../../src/records/media';
import { NOTIFICATION, type NotificationItem } from '../../src/records/notification';
import { NOTIFICATION_PROGRAM, type NotificationProgram } from '../../src/records/notification-program';
import { blankReminder, type ChosenTimes, type Reminder, remindersPath } from '../../src/records/reminder';
import { membershipsPath } from '../../src/records/user';
import { recurranceOf, utcTime } from '../../src/rules/schedule';
import { addDays, atTimeOfDay } from '../../src/rules/time';
import type { Records } from '../context';
import { countAsSent } from '../jobs/notifications';
import { add, type Seed } from './seed';

const ZONE = 'Australia/Melbourne';
const CUSTOMER = 'demo-customer';

type News = Partial<NotificationItem> & { title: string; description: string; picture?: string } & (
    { daysAgo: number } | { inDays: number }
  );

const NEWS: Record<string, News> = {
  towels: {
    title: 'Fresh towels are back',
    description: 'The laundry has found its way to Sydney Road again. Take two, they are warm.',
    type: 'location',
    topic: 'brunswick',
    daysAgo: 1,
  },
  creek: {
    title: 'Tuesday: we run, rain or not',
    description: 'Six o’clock in front of the Brunswick studio. Easy laps, dry socks and tea afterwards.',
    type: 'userGroup',
    groupId: 'runners',
    route: '/bookables/run',
    daysAgo: 3,
  },
  workshop: {
    title: 'Four places left in the deadlift workshop',
    description: 'Liam takes three hours for a lift that most of us learn in three minutes. Bring flat shoes and a sandwich.',
    picture: 'product-kettlebell',
    route: '/bookables/workshop',
    email: true,
    daysAgo: 6,
  },
  reformer: {
    title: 'A second reformer class on Thursdays',
    description: 'The first one was full by Monday, every week. So there is another at seven.',
    route: '/bookables/reformer',
    daysAgo: 11,
  },
  cart: {
    title: 'Something is still in your cart',
    description: 'We keep it until Sunday. After that it goes back on the shelf.',
    type: 'cart',
    email: true,
    push: false,
    route: '/checkout',
    daysAgo: 14,
  },
  founders: {
    title: 'Ten years! Cake at four',
    description: 'You were here when the floor was still concrete. Come and cut the first slice.',
    type: 'userGroup',
    groupId: 'founders',
    daysAgo: 20,
  },
  studio: {
    title: 'The weights room has windows now',
    description: 'Two weeks of dust, and it was worth it: morning sun on the racks until half past nine.',
    picture: 'studio',
    daysAgo: 25,
  },
  hours: {
    title: 'Open on the public holiday',
    description: 'Both studios, from eight to noon. The coffee machine works too.',
    route: '/hours',
    daysAgo: 40,
  },
  winter: {
    title: 'Bring a friend on Friday',
    description: 'One friend, one class, no charge. He only has to be able to laugh about himself.',
    inDays: 2,
  },
  missed: {
    title: 'We have kept your spot',
    description: 'It has been a month. Come for twenty minutes, we will not count.',
    type: 'lastActive',
    days: 30,
    email: true,
    inDays: 6,
  },
};

const PROGRAMS: Record<string, Partial<NotificationProgram>> = {
  lastminute: {
    name: 'last-minute places',
    description: 'Somebody has cancelled and a class of today has room again. Rarely more than one a day.',
  },
  kitchen: {
    name: 'what the kitchen cooks',
    description: 'Every Sunday: one recipe that you can make after training with what is at home.',
  },
  creek: {
    name: 'creek run weather',
    description: 'On Tuesdays at four: whether we run along the creek or stay inside.',
    availableAt: ['brunswick'],
  },
};

interface DemoReminder extends Partial<Reminder> {
  /** A single one comes so many days from now. */
  inDays?: number;
  at: string;
  repeat?: Pick<ChosenTimes, 'repeat' | 'day'>;
}

const note = (title: string, text: string, collection: string) => ({
  ...newNote('customer', collection, new Date(0)),
  title,
  note: text,
  addedAt: null,
});

const REMINDERS: Record<string, DemoReminder> = {
  physio: { title: 'Ring the physio', message: 'Ask about the ankle, and whether jumping is allowed again.', inDays: 2, at: '10:30' },
  stretch: {
    title: 'Five minutes for the hips',
    message: 'Before the coffee, not after.',
    at: '7:00',
    repeat: { repeat: 'daily', day: null },
  },
  bag: {
    title: 'Pack the bag',
    message: 'Reformer tomorrow: socks with grip!',
    at: '20:00',
    repeat: { repeat: 'weekly', day: 1 },
  },
  shoes: { title: 'Try the squat without shoes', message: 'As agreed on Monday. Liam', addedBy: 'staff', inDays: 4, at: '17:45' },
  week: {
    push: false,
    noteTemplate: note('How was my week?', 'Best moment:\n\nNext week I want to:', 'diary'),
    at: '18:00',
    repeat: { repeat: 'weekly', day: 0 },
  },
  month: {
    title: 'A new month, a new goal',
    message: 'It is waiting in your goals.',
    noteTemplate: note('One thing for this month', '', 'goals'),
    at: '8:00',
    repeat: { repeat: 'monthly', day: 1 },
  },
};

function seedNews(own: Records, now: Date): Promise<void> {
  return own.batch((batch) => {
    for (const [id, { picture, ...known }] of Object.entries(NEWS)) {
      const { daysAgo, inDays, ...item } = { daysAgo: null, inDays: null, ...known };
      const hour = atTimeOfDay(addDays(now, daysAgo === null ? (inDays ?? 0) : -daysAgo, ZONE), '9:00', ZONE);
      const times: Partial<NotificationItem> =
        daysAgo === null ? { status: 'scheduled', date: now, scheduledTime: hour, hhmmutc: utcTime(hour) } : { status: 'sent', date: hour };
      const imageUrl = picture ? (own.read<MediaItem>(`${MEDIA.path}/${picture}`)?.url ?? null) : null;
      batch.replace(`${NOTIFICATION.path}/${id}`, { ...NOTIFICATION.blank(), ...item, ...times, imageUrl, id });
      if (daysAgo !== null) countAsSent(batch, id);
    }
  });
}

function seedReminders(own: Records, now: Date): Promise<void> {
  return own.batch((batch) => {
    for (const [id, { inDays, at, repeat, ...known }] of Object.entries(REMINDERS)) {
      const chosen = repeat ? { ...repeat, time: at, zone: ZONE } : null;
      const time = atTimeOfDay(addDays(now, inDays ?? 0, ZONE), at, ZONE);
      const recurrance = chosen && recurranceOf(chosen, now);
      const times = recurrance
        ? { type: 'recurring', chosen, recurrance, hhmmutc: recurrance.time }
        : { type: 'single', time, hhmmutc: utcTime(time) };
      const place = { location: 'brunswick', locationTimezone: ZONE };
      batch.replace(`${remindersPath(CUSTOMER)}/${id}`, { ...blankReminder(CUSTOMER, 'user'), ...known, ...times, ...place, id });
    }
  });
}

/** What the business writes to its customers, what they subscribe to, and what one of them wants to be reminded of. */
export const seedNotifications: Seed = async ({ own, clock }) => {
  const now = clock.now();
  const mail: Partial<MailSettings> = { apiKey: 'none', senderEmail: 'hello@quellon.example', senderName: 'Your team at Quellon' };
  const text: Partial<TextSettings> = { accountSid: 'none', fromNumber: '491570110' };
  await own.replace(MAIL_SETTINGS, { subjectPrefix: null, templates: [], ...mail });
  await own.replace(TEXT_SETTINGS, text);

  await seedNews(own, now);
  await add(own, NOTIFICATION_PROGRAM, PROGRAMS);
  const program = own.read<NotificationProgram>(`${NOTIFICATION_PROGRAM.path}/lastminute`);
  await own.replace(`${membershipsPath(CUSTOMER)}/lastminute`, { ...program, type: 'notifications' });
  await seedReminders(own, now);
};
