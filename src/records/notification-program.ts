import { type Audience, blankAudience, type RecordKind } from './kind';
import type { Stored } from './stored';
import type { GroupMembership } from './user';

/** News that customers subscribe to: a topic of push messages and a group at once, both by its id. */
export interface NotificationProgram extends Stored, Audience {
  name: string;
  description: string;
  index: number;
}

export const NOTIFICATION_PROGRAM: RecordKind<NotificationProgram> = {
  path: 'notificationSettings/notificationSettings/notificationTopics',
  noun: 'notficiation program', // so it stands in the questions
  title: 'name',
  list: 'notificationprograms/manager',
  editor: 'notificationprograms/manager',
  help: 'notifications',
  asset: 'notification_program',
  blank: () => ({ id: null, name: '', description: '', index: 0, ...blankAudience() }),
};

/** Topics know no blanks; ids that were imported may hold some. */
export const topicOf = (id: string): string => id.replace(/\s/g, '');

/** Whoever holds it is told what happens at a location, as long as he works here. */
export function staffNotices(location: string): GroupMembership {
  const id = `staff-${location}`;
  return { id, name: id, index: 100, type: 'notifications' };
}
