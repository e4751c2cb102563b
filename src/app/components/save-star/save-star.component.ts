import { Component, inject, input, output } from '@angular/core';

import { SaveItemsService } from '../../services/saveItems/saveItems.service';

/** Keeps a bookmark of the record on screen; gone once there is one, and for visitors. Stands directly in the page's frame. */
@Component({
  selector: 'app-save-star',
  standalone: false,
  host: { slot: 'fixed' },
  styles: `
    :host {
      inset: 0;
      pointer-events: none;
    }
    ion-fab {
      pointer-events: auto;
    }
  `,
  template: `
    @let saved = items.ofKind(kind());
    @if (saved && recordId() && !items.isSaved(saved, recordId())) {
      <ion-fab vertical="bottom" [horizontal]="side()">
        <ion-fab-button color="light" aria-label="Save" (click)="save.emit()"><ion-icon name="star-outline" /></ion-fab-button>
      </ion-fab>
    }
  `,
})
export class SaveStarComponent {
  readonly items = inject(SaveItemsService);
  readonly kind = input.required<'form' | 'sequence'>();
  readonly recordId = input.required<string | null>();
  readonly side = input<'start' | 'end'>('end');
  readonly save = output();
}
