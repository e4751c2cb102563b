import { Component, inject, input, output } from '@angular/core';

import { SaveItemsService } from '../../services/saveItems/saveItems.service';

/** Keeps a bookmark of the record on screen: a button of the page's bar, gone once there is one, and for visitors. */
@Component({
  selector: 'app-save-star',
  standalone: false,
  template: `
    @let saved = items.ofKind(kind());
    @if (saved && recordId() && !items.isSaved(saved, recordId())) {
      <ion-button icon="star-outline" aria-label="Keep" (click)="save.emit()" />
    }
  `,
})
export class SaveStarComponent {
  readonly items = inject(SaveItemsService);
  readonly kind = input.required<'form' | 'sequence'>();
  readonly recordId = input.required<string | null>();
  readonly save = output();
}
