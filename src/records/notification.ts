import type { Channels } from './channels';
import type { RecordKind } from './kind';
import type { Stored } from './stored';

/** Whom staff can write to. */
export const NOTIFICATION_AUDIENCES = [
  { value: 'all', label: 'All Users' },
  { value: 'location', label: 'Store Location' },
  { value: 'userGroup', label: 'User Group' },
  { value: 'subscribedGroup', label: 'Subscribed Group' },
  { value: 'lastPurchase', label: 'Last Purchase' },
  { value: 'lastActive', label: 'Last Active' },
  { value: 'cart', label: 'Abondoned Cart' },
  { value: 'reward', label: 'Reward Program' },
  { value: 'content', label: 'Content Engagement' },
] as const;
export type NotificationAudience = (typeof NOTIFICATION_AUDIENCES)[number]['value'];

/** The audience's type decides which of these count; the others keep what was chosen before. */
export interface NotificationTarget {
  type: NotificationAudience;
  /** "all", or the id of a location. */
  topic: string;
  /** A user group or a subscribable. */
  groupId: string | null;
  contentId: string | null;
  /** Seconds of reading that a customer must have passed. */
  contentTime: number | null;
  contentAfterDate: Date | null;
  rewardId: string | null;
  rewardLowerLimit: number | null;
  rewardUpperLimit: number | null;
  days: number | null;
}

/** A message from staff to customers. The server sends it, once. */
export interface NotificationItem extends Stored, Channels, NotificationTarget {
  title: string | null;
  description: string | null;
  /** When it was written, and once it has gone out when that was. */
  date: Date;
  imageUrl: string | null;
  /** The app's page that it leads to. */
  route: string | null;
  status: 'sent' | 'scheduled' | null;
  scheduledTime: Date | null;
  /** The same in UTC as "7:5". */
  hhmmutc: string | null;
}

export const NOTIFICATION: RecordKind<NotificationItem> = {
  path: 'news',
  noun: 'notficiation', // so it stands in the questions
  title: 'title',
  list: 'notifications/manager',
  editor: 'notifications/send',
  help: 'notifications',
  blank: () => ({
    id: null,
    title: null,
    description: null,
    push: true,
    email: false,
    sms: false,
    date: new Date(),
    imageUrl: null,
    route: null,
    status: null,
    scheduledTime: null,
    hhmmutc: null,
    type: 'all',
    topic: 'all',
    groupId: null,
    contentId: null,
    contentTime: 60,
    contentAfterDate: null,
    rewardId: null,
    rewardLowerLimit: 0,
    rewardUpperLimit: 10,
    days: null,
  }),
};
