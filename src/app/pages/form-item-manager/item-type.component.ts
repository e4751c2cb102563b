/*
 * Offers the kinds of answer as a grid while the list is open and folds it to the chosen kind
 * afterwards. The choice goes out through the two-way value; whether the list is open is kept
 * here.
 */
import { Component, linkedSignal, model } from '@angular/core';

import { FORM_ITEM_KINDS, FORM_ITEM_TYPES, type FormItemType } from '../../../records/form-item';

/** How a question is answered: all kinds with an example while none is chosen, then the chosen one alone. */
@Component({
  selector: 'app-item-type',
  standalone: false,
  host: { role: 'group', 'aria-label': 'Type' },
  template: `
    @if (open()) {
      <ion-item lines="none"><ion-label>How is it answered?</ion-label></ion-item>
      <div class="kinds">
        @for (type of types; track type) {
          @let kind = kinds[type];
          <ion-item button lines="none" [detail]="false" [attr.aria-current]="type === value()" (click)="choose(type)">
            <ion-icon slot="start" [name]="kind.icon" />
            <ion-label>
              {{ kind.name }}
              <p>{{ kind.example }}</p>
            </ion-label>
          </ion-item>
        }
      </div>
    } @else if (value(); as type) {
      <ion-item button [detail]="false" (click)="open.set(true)">
        <ion-icon slot="start" [name]="kinds[type].icon" />
        <ion-label>{{ kinds[type].name }}</ion-label>
        <ion-icon slot="end" name="chevron-down" />
      </ion-item>
    }
  `,
  styles: `
    :host {
      display: block;
    }
    .kinds {
      display: grid;
      grid-template-columns: 1fr 1fr;
      border-bottom: 1px solid var(--line);
      ion-item {
        --inner-padding-end: 0;
      }
    }
    [aria-current='true'] {
      font-weight: 600;
    }
  `,
})
export class ItemTypeComponent {
  readonly value = model.required<FormItemType | null>();
  /**
   * Follows the value: null opens the list and a type set from outside folds it. A click on the
   * folded row opens it without touching the value.
   */
  readonly open = linkedSignal(() => this.value() === null);
  readonly types = FORM_ITEM_TYPES;
  readonly kinds = FORM_ITEM_KINDS;

  choose(type: FormItemType): void {
    this.value.set(type);
    // Needed when the current type is clicked again: the value does not change then, so the linked
    // signal would not recompute and the list would stay open.
    this.open.set(false);
  }
}
