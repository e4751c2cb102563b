import { Component, inject } from '@angular/core';
import { ActivatedRoute } from '@angular/router';

import type { SavedItem } from '../../../records/saved-item';
import { SaveItemsService } from '../../services/saveItems/saveItems.service';
import { UiFeedbackService } from '../../services/uiFeedback/uiFeedback.service';

const ROUTES: Record<SavedItem['type'], (id: string) => string> = {
  content: (id) => `/contentdetail/${id}`,
  sequence: (id) => `/sequences/${id}`,
  product: (id) => `/products/${id}`,
  order: () => '/checkout',
  form: (id) => `/forms/${id}`,
};

/** Where there is more of a kind to keep. */
const LISTS = new Map<string | undefined, string>([
  ['content', '/content'],
  ['product', '/products'],
  ['form', '/forms'],
]);

/** The user's bookmarks: all of them, or those of one kind. */
@Component({
  standalone: false,
  template: `
    <app-customer-page heading="Saved" icon="star" tabs [loading]="items.loading">
      <app-card-list>
        @for (item of savedItems | inSteps; track item.savedItemId) {
          <app-record-card [title]="item.name | capitals" [link]="routeToSaved(item)">
            <ion-button end slot="end" icon="trash" aria-label="Delete" (click)="deleteSavedItem(item, $event)" />
          </app-record-card>
        } @empty {
          <app-notice-card heading="None saved" icon="star" message="The star on a page keeps it here." [route]="more" />
        }
      </app-card-list>
    </app-customer-page>
  `,
})
export class SavedItemsPage {
  readonly items = inject(SaveItemsService);
  private readonly ui = inject(UiFeedbackService);
  private readonly type: string | undefined = inject(ActivatedRoute).snapshot.params['type'];

  readonly more = LISTS.get(this.type) ?? '/sequences';

  get savedItems(): SavedItem[] | null {
    return this.type ? this.items.ofKind(this.type) : this.items.saved;
  }

  routeToSaved({ type, id }: SavedItem): string | null {
    return ROUTES[type]?.(id) ?? null;
  }

  async deleteSavedItem({ savedItemId: id, name }: SavedItem, event: Event): Promise<void> {
    // The row around the button is a link to the record.
    event.stopPropagation();
    event.preventDefault();
    if (id && (await this.ui.confirmDelete(`"${name}"`))) this.items.delete(id);
  }
}
