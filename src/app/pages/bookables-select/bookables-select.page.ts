import { afterNextRender, Component, computed, ElementRef, inject, Injector, signal } from '@angular/core';
import { toSignal } from '@angular/core/rxjs-interop';
import { ActivatedRoute } from '@angular/router';
import { NavController } from '@ionic/angular/nav-controller';
import { defer, retry } from 'rxjs';

import type { Bookable, BookableItem } from '../../../records/bookable';
import { appointment } from '../../../rules/booking';
import { baseInterval, wholeLength } from '../../../rules/free-times';
import { comingClasses, isFor, isOff, placesLeft } from '../../../rules/places';
import { storedNumber } from '../../../rules/typed-number';
import { BookingCalendar } from '../../components/booking/booking-calendar';
import { whileShown } from '../../components/while-shown';
import { AuthService } from '../../services/auth/auth.service';
import { BookingTimesService } from '../../services/booking/booking-times.service';
import { BookingService } from '../../services/booking/booking.service';
import { GroupsService } from '../../services/groups/groups.service';
import { LocationService } from '../../services/location/location.service';

const FIRST = 5;
const joined = (...parts: string[]) => parts.filter(Boolean).join(' - ');

/** One bookable: the customer chooses an appointment with its time, a ticket, or any number of classes. */
@Component({ standalone: false, templateUrl: './bookables-select.page.html', styleUrl: './bookables-select.page.scss' })
export class BookablesSelectPage {
  private readonly booking = inject(BookingService);
  private readonly times = inject(BookingTimesService);
  private readonly customer = toSignal(inject(AuthService).account);
  private readonly groups = inject(GroupsService);
  private readonly nav = inject(NavController);
  /** Classes and events take place by the clock of their location. */
  readonly places = inject(LocationService);
  private readonly injector = inject(Injector);
  private readonly element = inject<ElementRef<HTMLElement>>(ElementRef).nativeElement;
  private readonly bid: string = inject(ActivatedRoute).snapshot.params['bid'];

  /** Undefined until its places are counted, null where there is none. */
  readonly bookable = signal<Bookable | null | undefined>(undefined);
  readonly item = signal<BookableItem | null>(null);
  /** The ids of the chosen classes. */
  readonly ticked = signal<ReadonlySet<string>>(new Set());
  readonly displayOptions = signal(FIRST);
  private now = new Date();

  /** Visitors have to sign in before a time can be kept for them. */
  readonly calendar = new BookingCalendar(() => {
    const bookable = this.bookable();
    const open = bookable?.type === 'ongoing' && !bookable.disabled && this.customer();
    return open ? { bookable, item: this.item(), status: 'confirmed', ahead: true } : null;
  });

  constructor() {
    whileShown(() => {
      this.now = new Date();
      this.bookable.set(undefined);
      this.clear();
      const offer = defer(() => this.times.offer(this.bid)).pipe(retry({ delay: 2_000 })); // until there is a connection
      return offer.subscribe((bookable) => {
        this.booking.bookable = bookable;
        this.bookable.set(bookable);
        this.calendar.read();
      });
    });
  }

  // ---- What is offered ----

  /** Appointments and tickets, of which one can be chosen. */
  singlesOf({ ongoingOptions, eventOptions }: Bookable): BookableItem[] {
    return [ongoingOptions, eventOptions].flatMap(({ bookableItems }) => this.offered(bookableItems));
  }

  classesOf(bookable: Bookable): BookableItem[] {
    return this.item() ? [] : this.offered(comingClasses(bookable, bookable.recurringOptions.bookableItems, this.now));
  }

  /** Members of a group see more of the same places. */
  private offered(items: readonly BookableItem[]): BookableItem[] {
    return items.slice(0, this.displayOptions()).filter((item) => isFor(item, (id) => this.groups.checkIfUserIsInGroup(id)));
  }

  hasMore({ ongoingOptions, eventOptions, recurringOptions }: Bookable): boolean {
    const lists = [ongoingOptions, eventOptions, recurringOptions];
    return !this.item() && lists.some(({ bookableItems }) => bookableItems.length > this.displayOptions());
  }

  isOff(bookable: Bookable, item: BookableItem): boolean {
    return isOff(bookable, item, this.now);
  }

  /** What an item costs, how long it takes, and whether there is room. */
  lineOf(bookable: Bookable, item: BookableItem): string {
    const price = storedNumber(item.price) > 0 ? `$${item.price}` : '';
    const places = placesLeft(item);
    const off = this.isOff(bookable, item);
    if (item.startTime) return `${item.name}. ${joined(off ? 'not available' : places === null ? '' : `${places} spots left`, price)}`;
    if (bookable.type === 'event') return joined(places === null ? '' : `(${item.number}/${item.capacity})`, off ? '' : price);
    return joined(price, `${wholeLength(item, baseInterval(bookable))} mins`);
  }

  // ---- The choice ----

  readonly anyMultiselected = computed(() => this.item() !== null || this.ticked().size > 0);

  choose(item: BookableItem | null): void {
    this.booking.bookableItem = item;
    this.item.set(item);
    const showTimes = () => this.element.querySelector('app-free-times > *')?.scrollIntoView({ block: 'nearest', behavior: 'smooth' });
    if (item) afterNextRender(showTimes, { injector: this.injector });
  }

  tick({ id }: BookableItem, chosen: boolean): void {
    const others = [...this.ticked()].filter((ticked) => ticked !== id);
    this.ticked.set(new Set(chosen ? [...others, id] : others));
  }

  clear(): void {
    this.choose(null);
    this.ticked.set(new Set());
  }

  /** The form begins with the time. */
  bookAt(time: Date): void {
    const [bookable, item] = [this.bookable(), this.item()];
    if (!bookable || !item) return;
    Object.assign(item, appointment(bookable, item, time));
    this.book();
  }

  book(): void {
    const classes = (this.bookable()?.recurringOptions.bookableItems ?? []).filter(({ id }) => this.ticked().has(id));
    this.booking.bookableItems = classes;
    if (classes.length === 1) this.booking.bookableItem = classes[0];
    const chosen = classes.length > 1 ? 'multiple' : this.booking.bookableItem?.id;
    if (chosen) void this.nav.navigateForward(`/bookables/${this.bid}/${chosen}/newbooking`);
  }
}
