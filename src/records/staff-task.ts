import type { Stored } from './stored';

/** Something that staff want to do for a customer, who never sees it. */
export interface StaffTask extends Stored {
  name: string | null;
  description: string | null;
  dueTime: Date | null;
  /** The time of day in UTC: "9:5" is five past nine. */
  hhmmutc: string | null;
  complete: boolean;
  archived: boolean;
  /** Nobody in particular: these three are always null. */
  assignedToUid: null;
  assignedToName: null;
  assignedToProfile: null;
}

/** The collection of every customer, for reading all tasks at once. */
export const STAFF_TASKS = 'staffTasks';
export const staffTasksPath = (uid: string) => `users/${uid}/${STAFF_TASKS}`;

export const blankStaffTask = (): StaffTask => ({
  id: null,
  name: null,
  description: null,
  dueTime: null,
  hhmmutc: null,
  complete: false,
  archived: false,
  assignedToUid: null,
  assignedToName: null,
  assignedToProfile: null,
});
