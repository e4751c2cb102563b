import { Injectable } from '@angular/core';

import type { Bookable, BookableItem, ClassItem } from '../../../records/bookable';

/** The customer's choice on its way from the lists over the bookable's page to the booking form. It outlives a sign-in between them. */
@Injectable({ providedIn: 'root' })
export class BookingService {
  bookables: Bookable[] = [];
  bookable: Bookable | null = null;
  /** An appointment whose time was chosen with it has a `startTime` and an `endTime`, as a class has: the form opens with them. */
  bookableItem: BookableItem | null = null;
  /** The ticked classes. */
  bookableItems: ClassItem[] = [];
}
