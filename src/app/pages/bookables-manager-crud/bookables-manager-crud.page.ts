import { Component, inject } from '@angular/core';
import { takeUntilDestroyed } from '@angular/core/rxjs-interop';

import {
  BOOKABLE,
  type Bookable,
  BOOKABLE_TYPES,
  type BookableItem,
  BOOKING_PAYMENTS,
  type ClassItem,
  itemsOf,
  NEW_ITEMS,
} from '../../../records/bookable';
import { BOOKABLE_GROUP } from '../../../records/bookable-group';
import { type Booking, BOOKINGS } from '../../../records/booking';
import { BOOKING_TIMES, type BookingTime } from '../../../records/booking-time';
import type { Query } from '../../../records/stored';
import { byStart, closedForClasses, isThere, withBookings } from '../../../rules/class-dates';
import { readable } from '../../../rules/time';
import { storedNumber } from '../../../rules/typed-number';
import { type EntryAnswer, entryList } from '../../components/entries/entry-list';
import { containers } from '../../components/record-editor/containers';
import { joinedGroup } from '../../components/record-editor/joined-group';
import { recordEditor } from '../../components/record-editor/record-editor';
import { AuthService } from '../../services/auth/auth.service';
import { BookablesService } from '../../services/bookables/bookables.service';
import { Database } from '../../services/database/database.service';
import { LocationService } from '../../services/location/location.service';
import { Overlays } from '../../services/overlays/overlays.service';
import { PaymentService } from '../../services/payment/payment.service';
import { UiFeedbackService } from '../../services/uiFeedback/uiFeedback.service';
import { ClassRules } from './class-rules';

/** Staff add, change and delete what customers book: a calendar with its appointments, an event with its tickets, or classes. */
@Component({
  standalone: false,
  templateUrl: './bookables-manager-crud.page.html',
  styleUrl: './bookables-manager-crud.page.scss',
})
export class BookablesManagerCrudPage {
  readonly auth = inject(AuthService);
  readonly places = inject(LocationService);
  private readonly bookables = inject(BookablesService);
  private readonly database = inject(Database);
  private readonly overlays = inject(Overlays);
  private readonly payment = inject(PaymentService);
  private readonly ui = inject(UiFeedbackService);

  readonly types = BOOKABLE_TYPES;
  readonly payments = BOOKING_PAYMENTS;
  readonly intervals = ['15', '20', '30', '60'];
  readonly hints = {
    ongoing: 'What customers choose from, and how long it takes',
    event: 'The tickets that customers choose from',
    recurring: 'Every class by its date',
  };
  showRules = false;
  showItems = false;
  /** Narrow screens have room for what is said about each class only on request. */
  showItemStartChipDetail = false;

  readonly groups = containers(BOOKABLE_GROUP);
  readonly bookers = joinedGroup('who booked a particular bookable.');

  readonly editor = recordEditor(BOOKABLE, {
    ask: {
      add: ['Add Bookable', 'Add new bookable?'],
      edit: (bookable) => this.askedToEdit(bookable),
      delete: async (bookable) => this.asked('Delete this bookable?', 'It has', await this.timesOf(bookable)),
    },
    copy: { ending: ' - copy', ask: ['Duplicate bookable', 'Duplicate this bookable?'] },
    canAdd: ({ name, type, eventOptions: { startTime, endTime }, recurringOptions }) =>
      !!name &&
      (type === 'ongoing' ||
        (type === 'event' && !!startTime && !!endTime) ||
        (type === 'recurring' && !!recurringOptions.bookableItems.length)),
    prepare: (bookable, act) => this.prepare(bookable, act),
    after: (bookable, id) => this.groups.offerLink(bookable, { type: 'Bookables', id, name: bookable.name, container: bookable.group }),
  });

  readonly rules = new ClassRules(this.editor.record);
  readonly items = entryList<BookableItem>(
    () => itemsOf(this.editor.record),
    (item) => this.openItem(item),
    ({ role }) => role === 'add' && this.sortClasses(),
  );
  readonly unavailabilities = entryList(
    () => this.editor.record.ongoingOptions.recurringUnavailable,
    (unavailability) => this.overlays.openModal(unavailabilityEditor, { mode: unavailability ? 'edit' : 'add', unavailability }),
  );
  readonly notifications = entryList(
    () => this.editor.record.statusNotifications,
    (status) => this.overlays.openModal(notificationEditor, { mode: status ? 'edit' : 'add', status }),
  );

  constructor() {
    if (this.editor.mode === 'add')
      this.places.changed
        .pipe(takeUntilDestroyed())
        .subscribe(() => this.editor.preset({ availableAt: this.places.locations[0]?.id ?? '' }));
  }

  get zone(): string {
    return this.places.returnTimeZone(this.editor.record.availableAt);
  }

  readonly readable = readable;

  minutesOf = (length: number | null | undefined): number =>
    (length ?? 0) * storedNumber(this.editor.record.ongoingOptions.baseIntervalMins);

  isPast = (time: Date | null | undefined): boolean => !!time && time < new Date();

  /** What is booked of it and still to come. */
  private async timesOf({ id }: Bookable): Promise<BookingTime[]> {
    const where: Query['where'] = [
      ['bookableId', '==', id],
      ['startTime', '>', new Date()],
    ];
    const times = await this.ui.busyIfSlow(this.database.readList<BookingTime>(BOOKING_TIMES, { where })).catch(() => []);
    return times.filter(({ status }) => status !== 'cancelled');
  }

  /** The classes that staff have ended before. Their bookings alone still know what they were called, the last one after any change. */
  private async endedBefore(stored: readonly ClassItem[], booked: readonly BookingTime[]): Promise<ClassItem[]> {
    const times = booked.filter(({ bookableItemId }) => !stored.some(({ id }) => id === bookableItemId));
    times.sort((one, other) => +(one.sentAt ?? 0) - +(other.sentAt ?? 0));
    const last = new Map(times.map(({ id, bookableItemId }) => [`${bookableItemId}`, id]));
    const named = async ([id, booking]: [string, string | null]) => {
      const found = await this.database.read<Booking>(`${BOOKINGS}/${booking}`).catch(() => null);
      return { ...NEW_ITEMS.recurring(id), name: found?.bookableItem?.name ?? '' };
    };
    return this.ui.busyIfSlow(Promise.all([...last].map(named)));
  }

  /** Staff read how many have booked what they delete: the customers are not told, and what has been paid stays paid. */
  private asked(question: string, subject: string, { length }: readonly BookingTime[]): string {
    const bookings = length === 1 ? 'one booking' : `${length} bookings`;
    return `${question}${length ? ` ${subject} ${bookings} to come, whose customers are not told.` : ''}`;
  }

  private async askedToEdit(bookable: Bookable): Promise<string> {
    const { recurringOptions } = bookable;
    const stored = this.bookables.bookables.find(({ id }) => id === bookable.id)?.recurringOptions.bookableItems ?? [];
    const missing = (some: readonly ClassItem[], others: readonly ClassItem[]) =>
      some.filter(({ id }) => !others.some((other) => other.id === id));
    const items = recurringOptions.bookableItems;
    const isSame = !missing(stored, items).length && items.every((item) => isThere(item, stored));
    const booked = isSame ? [] : await this.timesOf(bookable);
    recurringOptions.bookableItems = withBookings(items, [...stored, ...(await this.endedBefore(stored, booked))], booked);
    const deleted = missing(stored, recurringOptions.bookableItems);
    const lost = booked.filter(({ bookableItemId }) => deleted.some(({ id }) => id === bookableItemId));
    return this.asked('Edit this bookable?', 'Its deleted classes have', lost);
  }

  private async prepare(bookable: Bookable, act: 'add' | 'edit'): Promise<void> {
    bookable.group = await this.groups.store(bookable.group);
    bookable.onBookAddToGroup = await this.bookers.store(bookable.onBookAddToGroup, bookable.name);
    if (act === 'edit' && bookable.type !== 'ongoing') for (const item of itemsOf(bookable)) item.number = 0;
  }

  private async openItem(item?: BookableItem): Promise<EntryAnswer<BookableItem> | undefined> {
    const { type, ongoingOptions } = this.editor.record;
    const inputs = {
      mode: item ? ('edit' as const) : ('add' as const),
      type: type ?? 'ongoing',
      interval: ongoingOptions.baseIntervalMins,
    };
    const answer = await this.overlays.openModal(itemEditor, { ...inputs, timezone: this.zone, item });
    if (answer?.role === 'base_rule') {
      this.rules.convert(answer.data[0].id, this.zone);
      this.showRules = true;
      return undefined;
    }
    if (!answer) return undefined;
    const [data, ...repeats] = answer.data;
    this.items.list.push(...repeats);
    return { role: answer.role, data };
  }

  private sortClasses(): void {
    const { recurringOptions } = this.editor.record;
    recurringOptions.bookableItems = byStart(recurringOptions.bookableItems);
  }

  async deletePastBookableItems(): Promise<void> {
    const { recurringOptions } = this.editor.record;
    const answers = ['Cancel', 'Delete Past', 'Delete All'] as const;
    const chosen = await this.ui.ask('Delete Items', null, answers, 'Delete all past bookable items?');
    if (chosen && chosen !== 'Cancel')
      recurringOptions.bookableItems = recurringOptions.bookableItems.filter(
        ({ startTime }) => chosen === 'Delete Past' && !this.isPast(startTime),
      );
  }

  async autoCreateRecurringUnavailabilities(): Promise<void> {
    const question =
      'Do you wish to auto create recurring unavailabilities for the bookable? This will use all other bookables class rules to create unavailabilities. You can edit them from there..';
    if (!(await this.ui.confirm('Auto Create', question, 'Create'))) return;
    const closed = closedForClasses(await this.bookables.waitForBookables(), this.editor.record.availableAt, this.bookables.newId);
    this.unavailabilities.list.push(...closed);
  }

  /** By the stored rules: a class that an unsaved one has moved would come once more, at its old time. */
  async forceUpdate(): Promise<void> {
    if (this.editor.changed) return this.ui.presentAlert('Force update', null, 'Please save your changes first.');
    const message =
      'These updates happen once per 24 hour period on your server to keep bookable items up to date with rules. Force update is available here for testing purposes.';
    if (await this.ui.confirm('Force update', message, 'Force')) await this.ui.report(this.payment.updateBookables());
  }
}

const itemEditor = () => import('../bookables-add-item/bookables-add-item.page').then((file) => file.BookablesAddItemPage);
const unavailabilityEditor = () =>
  import('../bookables-add-unavailability/bookables-add-unavailability.page').then((file) => file.BookablesAddUnavailabilityPage);
const notificationEditor = () =>
  import('../bookables-add-status-notification/bookables-add-status-notification.page').then(
    (file) => file.BookablesAddStatusNotificationPage,
  );
