import { inject, Injectable } from '@angular/core';
import type { Calendar } from '@ebarooni/capacitor-calendar';

import { environment } from '../../../environments/environment';
import type { Bookable, BookableItem } from '../../../records/bookable';
import { MINUTE } from '../../../rules/duration';
import { baseInterval, wholeLength } from '../../../rules/free-times';
import { Device } from '../device/device.service';

/** The calendar of the phone. It never fails towards a caller: what the phone refuses is answered with false, and so is everything in a browser. */
@Injectable({ providedIn: 'root' })
export class NativeCalendarService {
  private readonly device = inject(Device);

  /** As the phone listed them last. */
  calendars: Calendar[] | null = null;

  createEvent(name: string, description: string | null, start: Date, end: Date): Promise<boolean> {
    return this.ask(async ({ CapacitorCalendar: calendar }) => {
      await calendar.requestFullCalendarAccess();
      await calendar.createEvent({ ...eventOf(name, description, start, end), alerts: [-60, -120] });
    });
  }

  /** Deletes what `createEvent` has made of the same values. */
  deleteEvent(name: string, description: string | null, start: Date, end: Date): Promise<boolean> {
    return this.ask(async ({ CapacitorCalendar: calendar }) => {
      const wanted = eventOf(name, description, start, end);
      const { result } = await calendar.listEventsInRange({ from: +start, to: +end + 1 });
      const found = result.find(({ title, startDate, endDate }) => title === wanted.title && startDate === +start && endDate === +end);
      if (!found) throw new Error('The calendar has no such event.');
      await calendar.deleteEvent({ id: found.id });
    });
  }

  listCalendars(): void {
    void this.ask(async ({ CapacitorCalendar: calendar }) => {
      this.calendars = (await calendar.listCalendars()).result;
    });
  }

  /** When an appointment is over for its customer. Tickets and classes have no length here. */
  returnBookingEndTime(start: Date, bookable: Pick<Bookable, 'ongoingOptions'>, item: BookableItem): Date {
    return new Date(+start + wholeLength(item, baseInterval(bookable)) * MINUTE);
  }

  private async ask(work: (plugin: typeof import('@ebarooni/capacitor-calendar')) => Promise<void>): Promise<boolean> {
    if (!this.device.isPhone) return false;
    try {
      await work(await import('@ebarooni/capacitor-calendar'));
      return true;
    } catch (error) {
      console.error(error);
      return false;
    }
  }

  // ---- @public: agreed names that no screen asks for yet ----

  /** The same event. */
  createEventNoNotification = (name: string, description: string | null, start: Date, end: Date): Promise<boolean> =>
    this.createEvent(name, description, start, end);
}

const eventOf = (name: string, description: string | null, start: Date, end: Date) => ({
  title: `${name} - ${environment.appName}`,
  description: description ?? 'zuvo',
  startDate: +start,
  endDate: +end,
});
