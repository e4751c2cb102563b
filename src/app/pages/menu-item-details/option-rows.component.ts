import { Component, inject, input, model } from '@angular/core';

import type { ProductOption } from '../../../records/product-option';
import { type Choice, isChosen, isClosed, missingCategories, type OptionCategory, type OptionRules, toggled } from '../../../rules/options';
import { UiFeedbackService } from '../../services/uiFeedback/uiFeedback.service';

/** The options of one category to tick, and a word where one is still missing. */
@Component({
  selector: 'app-option-rows',
  standalone: false,
  template: `
    @for (option of category().options; track option.id) {
      @let chosen = isChosen(choice(), option);
      @let gone = !chosen && soldOut()(option);
      <ion-item lines="none">
        <ion-checkbox
          slot="start"
          labelPlacement="end"
          [checked]="chosen"
          [disabled]="gone || isClosed(option, category().options, choice(), rules())"
          (ionChange)="toggle(option)"
        >
          <span class="name">{{ option.name }}</span>
        </ion-checkbox>
        @if (gone) {
          <ion-button slot="end" fill="outline" (click)="explain()">
            <ion-icon slot="start" name="information-circle" />Out of Stock
          </ion-button>
        } @else {
          <span slot="end" class="price">\${{ option.price }}</span>
        }
      </ion-item>
    }
    @if (missingCategories(category().options, choice(), rules()).length) {
      <p class="must">
        must make a selection for <b>'{{ category().name.toLowerCase() }}'</b> category to add to order
      </p>
    }
  `,
  styles: `
    ion-checkbox {
      max-width: 100%;
      margin: 0;
    }
    .name {
      display: inline-block;
      white-space: normal;
    }
    .name::first-letter {
      text-transform: uppercase;
    }
    .must {
      padding: 4px 10px 12px;
    }
  `,
})
export class OptionRowsComponent {
  private readonly ui = inject(UiFeedbackService);
  readonly category = input.required<OptionCategory>();
  readonly rules = input.required<OptionRules>();
  readonly choice = model.required<Choice>();
  readonly soldOut = input<(option: ProductOption) => boolean>(() => false);
  protected readonly isChosen = isChosen;
  protected readonly isClosed = isClosed;
  protected readonly missingCategories = missingCategories;

  toggle({ id }: ProductOption): void {
    if (id) this.choice.set(toggled(this.choice(), id));
  }

  explain(): Promise<void> {
    return this.ui.presentAlert('Options Restricted', 'Options', 'This configuration of options is currently out of stock.');
  }
}
