import { Directive } from '@angular/core';

/** The `title` of these elements is drawn by themselves; left on them, it would also be a tooltip over all that they hold. */
@Directive({
  selector: `app-staff-page[title], app-modal-page[title], app-section[title], app-record-list[title], app-record-card[title],
    app-status-list[title], app-status-desk[title], app-customer-search[title], app-payment-sheet[title], app-wizard-step[title]`,
  standalone: false,
  host: { '[attr.title]': 'null' },
})
export class PlainTitleDirective {}
