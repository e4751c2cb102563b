import { Component, inject, input, linkedSignal } from '@angular/core';

import { newUnavailability, type RecurringUnavailability } from '../../../records/bookable';
import { WEEKDAYS } from '../../../records/opening-hours';
import { withoutZeros } from '../../../rules/time';
import { GenerateIdService } from '../../services/generateId/generateId.service';
import { modalResult } from '../../services/overlays/modal-result';

/** A time at which a calendar is closed every week. A given one is changed itself: the list behind the modal follows. */
@Component({
  standalone: false,
  template: `
    @let it = unavailable();
    <app-modal-page [title]="mode() + ' Recurring Unavailability' | capitals" [result]="result" [draft]="mode() === 'add' && it">
      <app-entry-buttons
        end
        [mode]="mode()"
        (add)="result.close('add', it)"
        (save)="result.close('edit', it)"
        (delete)="result.close('delete', it)"
      />
      <div class="column">
        <app-section title="">
          <app-text-row label="Name" placeholder="name" [(value)]="it.name" />
          <app-select-row label="Day" placeholder="day" [options]="days" [(value)]="it.day" />
          <app-number-row label="Duration (mins)" placeholder="60" [empty]="0" [(value)]="it.duration" />
          <app-time-row label="Start Time" placeholder="set" [value]="it.start" (valueChange)="it.start = withoutZeros($event)" />
        </app-section>
      </div>
    </app-modal-page>
  `,
})
export class BookablesAddUnavailabilityPage {
  private readonly ids = inject(GenerateIdService);
  readonly mode = input<'add' | 'edit'>('add');
  readonly unavailability = input<RecurringUnavailability>();
  readonly result = modalResult<RecurringUnavailability, 'add' | 'edit' | 'delete'>();
  readonly unavailable = linkedSignal(() => this.unavailability() ?? newUnavailability(this.ids.generatePushID()));
  readonly days: readonly string[] = WEEKDAYS;
  readonly withoutZeros = withoutZeros;
}
