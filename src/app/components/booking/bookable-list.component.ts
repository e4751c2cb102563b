import { Component, inject, input } from '@angular/core';

import type { Bookable } from '../../../records/bookable';
import { BookingService } from '../../services/booking/booking.service';
import { ThemeService } from '../../services/theme/theme.service';

/** Bookables as customers find them. The road to a booking begins with a tap on one. */
@Component({
  selector: 'app-bookable-list',
  standalone: false,
  template: `
    <app-card-list #list [display]="theme.defaults.selectbookabledisplay" [medium]="2">
      @for (it of bookables() | inSteps; track it.id) {
        @let shut = it.eventOptions.full && list.display() !== 'grid';
        <app-record-card
          [title]="it.name"
          [picture]="it.image"
          [icon]="it.icon"
          [disabled]="shut"
          [link]="shut ? null : [at(), it.id]"
          (click)="launchBookableSelect(it)"
        />
      }
    </app-card-list>
  `,
})
export class BookableListComponent {
  private readonly booking = inject(BookingService);
  readonly theme = inject(ThemeService);
  readonly bookables = input.required<Bookable[]>();
  /** The address under which each of them opens. */
  readonly at = input.required<string>();

  launchBookableSelect(bookable: Bookable): void {
    Object.assign(this.booking, { bookables: this.bookables(), bookable });
  }
}
