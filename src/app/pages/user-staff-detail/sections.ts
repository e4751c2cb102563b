import { inject } from '@angular/core';
import { BehaviorSubject, combineLatest, map, Observable, of, startWith, switchMap, take } from 'rxjs';

import { type Booking, customerBookingsPath } from '../../../records/booking';
import { type ContentEngagement, engagementPath } from '../../../records/content';
import type { CustomObject } from '../../../records/custom-object';
import { type CustomerNote, customerNotesPath } from '../../../records/customer-note';
import { customerFeedbackPath, type FeedbackRecord } from '../../../records/feedback';
import { FORM, type FormDefinition } from '../../../records/form';
import { customerFormsPath, type FormSubmission } from '../../../records/form-submission';
import {
  type CartItem,
  cartPath,
  customerOrdersPath,
  type Order,
  type ShippingAddress,
  shippingAddressesPath,
} from '../../../records/order';
import { type PushToken, pushTokensPath } from '../../../records/push-token';
import { type Reminder, remindersPath } from '../../../records/reminder';
import { type RewardCounts, rewardCountsPath } from '../../../records/reward-program';
import { type SequenceCompletion, sequenceCompletionsPath } from '../../../records/sequence-completion';
import { type SessionLog, sessionLogsPath } from '../../../records/session-log';
import { type StaffNote, staffNotesPath } from '../../../records/staff-note';
import { type StaffTask, staffTasksPath } from '../../../records/staff-task';
import type { Query, Stored } from '../../../records/stored';
import { customerSubscriptionsPath, type Subscription } from '../../../records/subscription';
import { type GroupMembership, membershipsPath } from '../../../records/user';
import { isBooking } from '../../../rules/booking';
import { brief } from '../../../rules/glance';
import { addressLine } from '../../../rules/locations';
import { objectPath } from '../../../rules/objects';
import { isOrder } from '../../../rules/purchase';
import { levelName } from '../../../rules/rewards';
import { isSubmission } from '../../../rules/submissions';
import { show } from '../../../rules/time';
import { Database } from '../../services/database/database.service';
import { GroupsService } from '../../services/groups/groups.service';
import { NoteCollectionsService } from '../../services/noteCollections/noteCollections.service';
import { RewardProgramsService } from '../../services/rewardPrograms/rewardPrograms.service';
import { CustomerActions } from './customer-actions';

/** A record as it stands in its section. */
export interface Row {
  title: string;
  /** There is no more to it: a tap does nothing. */
  whole?: boolean;
  lines?: string[];
  chips?: string[];
  icon?: string;
  done?: boolean;
  /** Over, and kept for the record. */
  struck?: boolean;
  /** Still to come. */
  shaded?: boolean;
  /** A whole record, as it is stored. */
  text?: string;
}

/** One kind of records that the business has of a customer. */
export interface CustomerSection<T extends Stored = Stored> {
  title: string;
  /** Followed only while the section is open; of some records only the latest. */
  read(limit?: number): Observable<T[]>;
  row(record: T): Row;
  /** Whether the page of a record could draw it. */
  drawable?: (record: T) => boolean;
  /** What a tap on a row does. */
  tap?: (record: T) => unknown;
  add?: () => unknown;
  remove?: (record: T) => unknown;
  removable?: (record: T) => boolean;
  /** How many more each press on "more" shows. */
  steps?: number;
  /** Holds archived records, which are shown on request. */
  archives?: boolean;
  /** Adds a number that staff type. */
  adjust?: (amount: number | null) => unknown;
}

/** Customers store most of this themselves, so a text may be anything; what nobody could read counts as nothing. */
const text = (value: unknown): string => (typeof value === 'string' || typeof value === 'number' ? brief(String(value), 300) : '');
const small = (value: unknown): string => text(value).toLowerCase();
/** A line with such texts in it. */
const line = (parts: TemplateStringsArray, ...values: unknown[]): string => String.raw({ raw: parts }, ...values.map(text));
const filled = (...lines: (string | false | null | undefined)[]): string[] =>
  lines.filter((line) => typeof line === 'string' && line !== '') as string[];
const time = (value: unknown): number => (value instanceof Date ? +value : 0);
const last = (isLast: boolean): number => (isLast ? 1 : 0);

/** As many rows as a list draws at first, so that none is pushed down by what follows. */
const DRAWN = 40;

interface Reward extends Stored {
  count: number;
}

/** A form of which every customer has records of his own, or one of these records. */
type ObjectEntry = Stored & ({ form: FormDefinition } | { object: CustomObject });

/** All that the business knows about the customer whose page asks, in the order of the screen. */
export function customerSections(): CustomerSection[] {
  const [actions, database, groups] = [inject(CustomerActions), inject(Database), inject(GroupsService)];
  const [collections, rewards] = [inject(NoteCollectionsService), inject(RewardProgramsService)];
  const { uid } = actions;

  const list = <T extends Stored>(path: string, query: Query = {}, order?: (one: T, other: T) => number) => {
    const read = (limit?: number) => database.liveList<T>(path, { ...query, limit });
    return order ? () => read().pipe(map((records) => records.sort(order))) : read;
  };
  /** Hundreds of records take a second to arrive. The newest ones, or what the device knows of them, are there before. */
  const latest = <T extends Stored>(path: string, time: keyof T & string) => {
    const query: Query = { orderBy: [`-${time}`] };
    const newest = () => database.liveList<T>(path, { ...query, limit: DRAWN }).pipe(take(1));
    const all = () => database.liveList<T>(path, { ...query, lasting: true });
    return () => newest().pipe(switchMap((records) => all().pipe(startWith(records))));
  };

  // What has no time of its own comes again and again: it stands at the present.
  const at = (reminder: Reminder) => time(reminder.time) || Date.now();
  const allReminders = list<Reminder>(remindersPath(uid), {}, (one, other) => at(other) - at(one));
  const reminders = (title: string, isNote: boolean): CustomerSection<Reminder> => ({
    title,
    read: () => allReminders().pipe(map((found) => found.filter(({ noteTemplate }) => !!noteTemplate === isNote))),
    row: (it) => ({
      icon: isNote ? 'list' : 'notifications',
      shaded: !it.archived,
      title: small(line`${text(it.title) || 'no push title'} - added by ${it.addedBy}`),
      lines: filled(show(it.time, 'long'), line`${it.type} - ${it.archived ? 'archived' : 'active'}`),
    }),
  });

  const notes = (
    title: string,
    addedBy: CustomerNote['addedBy'],
    own: Partial<CustomerSection<CustomerNote>>,
  ): CustomerSection<CustomerNote> => ({
    title,
    archives: true,
    read: list<CustomerNote>(
      customerNotesPath(uid),
      { where: [['addedBy', '==', addedBy]] },
      (one, other) => last(one.archived) - last(other.archived),
    ),
    row: ({ title: name, archived, complete, collection, note, addedAt, archivedAt }) => ({
      title: small(addedBy === 'staff' ? line`${name}${archived ? ' --archived--' : ''}` : text(name) || 'Note'),
      struck: archived,
      done: complete,
      lines: filled(
        collection && `collection: ${collections.returnNoteCollection(collection)}`,
        ...(addedBy === 'staff'
          ? [small(note) || 'none']
          : [addedAt && `added: ${show(addedAt, 'full')}`, archivedAt && `archived: ${show(archivedAt, 'full')}`]),
      ),
    }),
    tap: (note) => actions.crudCustomerNote(note),
    ...own,
  });

  const chosenForm = new BehaviorSubject<FormDefinition | null>(null);
  const objects: CustomerSection<ObjectEntry> = {
    title: 'Objects',
    read: () => {
      const forms = database.liveList<FormDefinition>(FORM.path, { where: [['object', '==', true]] });
      const records = chosenForm.pipe(
        switchMap((form) => {
          const path = form && objectPath(form, uid);
          return path ? database.liveList<CustomObject>(path) : of([]);
        }),
      );
      return combineLatest([forms, records]).pipe(
        map(([all, stored]) => [
          ...all.filter(({ object_type: kind }) => kind === 'staff_user' || kind === 'user_display').map((form) => ({ id: form.id, form })),
          ...stored.map((object) => ({ id: `object ${object.id}`, object })),
        ]),
      );
    },
    row: (entry) =>
      'object' in entry
        ? { title: '', text: brief(JSON.stringify(entry.object, null, 2), 5000), whole: true }
        : {
            title: small(entry.form.name),
            lines: filled(entry.form.object_type),
            chips: entry.id === chosenForm.value?.id ? ['Showing'] : [],
          },
    tap: (entry) => 'form' in entry && chosenForm.next(entry.form),
  };

  return [
    section<StaffTask>({
      title: 'Tasks',
      // What has no time yet waits for one.
      read: list(staffTasksPath(uid), {}, (one, other) => (time(other.dueTime) || Infinity) - (time(one.dueTime) || Infinity) || 0),
      row: ({ name, dueTime, description, complete, archived }) => ({
        title: line`${name}${dueTime ? ` (${show(dueTime, 'short')})` : ''}`,
        lines: [text(description) || 'nd'],
        icon: complete ? 'checkmark-circle' : 'radio-button-off',
        chips: archived ? ['Archived'] : [],
      }),
      tap: actions.loadStaffTask,
      add: actions.addTask,
    }),
    section<StaffNote>({
      title: 'Records',
      read: list(staffNotesPath(uid), {}, (one, other) => time(other.time) - time(one.time)),
      row: (it) => ({ title: small(it.content), lines: [show(it.time, 'short')] }),
      tap: actions.loadStaffNote,
      add: actions.addNote,
    }),
    section<GroupMembership>({
      title: 'User Groups',
      read: list(membershipsPath(uid)),
      row: ({ name, type }) => ({ title: small(line`${name} (${text(type) || 'group'})`) }),
      add: () => actions.launchGroupManager(),
      remove: ({ id }) => actions.deleteUserGroup(id),
      removable: ({ id }) => groups.mayChange(uid, id),
    }),
    section<PushToken & Stored>({
      title: 'Push Tokens',
      read: list(pushTokensPath(uid)),
      row: (it) => ({ title: small(it.token), chips: filled(show(it.time, 'dayTime'), it.platforms?.map(text).join(', ')) }),
    }),
    section<Order>({
      title: 'Purchases',
      read: latest(customerOrdersPath(uid), 'time'),
      row: (it) => ({ title: small(line`${it.status} - $${it.price}`), lines: [show(it.time, 'timeDate')] }),
      drawable: isOrder,
      tap: (order) => actions.show('selectedOrder', order, '/staffDetailOrder'),
    }),
    section<CartItem>({
      title: 'Cart',
      read: list(cartPath(uid)),
      row: ({ product }) => ({ title: small(product.title) }),
      drawable: ({ product }) => typeof product.title === 'string',
    }),
    section<ShippingAddress>({
      title: 'Shipping Addresses',
      read: list(shippingAddressesPath(uid)),
      row: (it) => ({ title: small(line`C/O ${it.recipientName}`), lines: [small(addressLine(it))] }),
    }),
    section<Booking>({
      title: 'Bookings',
      read: latest(customerBookingsPath(uid), 'startTime'),
      row: (it) => ({ title: small(it.bookable.name), lines: [show(it.startTime, 'timeDate')] }),
      drawable: isBooking,
      tap: (booking) => actions.show('selectedBooking', booking, '/staffDetailBooking'),
    }),
    section<Subscription>({
      title: 'Subscriptions',
      read: list(customerSubscriptionsPath(uid), {}, (one, other) => last(one.status === 'cancelled') - last(other.status === 'cancelled')),
      row: (it) => ({ title: small(it.status), lines: [small(it.subscribableTitle)] }),
      tap: (subscription) => actions.show('selectedSubscription', subscription, '/staffDetailSubscription'),
    }),
    section<Reward>({
      title: 'Rewards',
      read: () =>
        database
          .live<RewardCounts>(rewardCountsPath(uid))
          .pipe(map((counts) => Object.entries(counts ?? {}).flatMap(([id, count]) => (id === 'id' ? [] : [{ id, count }])))),
      row: ({ id, count }) => {
        const program = rewards.returnProgramFromId([id ?? '']);
        const level = program && levelName(program, count);
        return {
          title: small(line`${program?.name ?? 'cancelled program'} : ${count}`),
          lines: [level ? `Level: "${level}"` : 'No Levels Defined'],
        };
      },
      tap: ({ id }) => actions.go(`reward-logs/${id}`),
      adjust: (amount) => actions.addStamps(amount),
    }),
    section<FormSubmission>({
      title: 'Forms',
      read: latest(customerFormsPath(uid), 'submissionTime'),
      row: (it) => ({
        title: small(filled(text(it.form.name), text(it.status)).join(' - ')),
        lines: [show(it.submissionTime, 'timeDate')],
      }),
      drawable: isSubmission,
      tap: (submission) => actions.show('selectedFormSubmission', submission, '/form-review/form-submission-detail'),
    }),
    section<FeedbackRecord>({
      title: 'Feedback',
      read: list(customerFeedbackPath(uid), { orderBy: ['-date'] }),
      row: (it) => ({ title: small(it.feedback), lines: [show(it.date, 'long')] }),
    }),
    section<ContentEngagement>({
      title: 'Engagement',
      read: list(engagementPath(uid), { orderBy: ['-date'] }),
      row: (it) => ({
        title: small(line`${it.title} (${it.time} seconds)`),
        lines: filled(
          it.complete && 'complete.',
          text(it.ctaClicked) && line`cta clicked : ${it.ctaClicked}.`,
          it.date && `${show(it.date, 'long')}.`,
        ),
      }),
      remove: ({ id }) => actions.deleteEngagement(id),
    }),
    section({ ...reminders('Reminders', false), add: () => actions.go('addreminder') }),
    section(notes('Notes (Staff)', 'staff', { add: () => actions.go('add/note') })),
    section(notes('Notes (User)', 'customer', {})),
    section(reminders('Notes (Recurring)', true)),
    section(objects),
    section<SequenceCompletion>({
      title: 'Sequence Completions',
      read: list(sequenceCompletionsPath(uid), { orderBy: ['-start'] }),
      row: (it) => ({ title: small(it.sequence.name), lines: [`${show(it.start, 'timeDate')} - ${show(it.end, 'timeDate')}`] }),
    }),
    section<SessionLog>({
      title: 'Activity Logs',
      read: list(sessionLogsPath(uid), { orderBy: ['-time'] }),
      row: (it) => ({ title: small(`${show(it.time, 'short')} - ${it.platforms.map(text).join(', ')}`) }),
      tap: (log) => actions.displayLog(log),
      steps: 15,
    }),
  ];
}

/** Each section knows its own kind of records; the screen treats them all alike. */
const section = <T extends Stored>(one: CustomerSection<T>): CustomerSection => one as unknown as CustomerSection;
