import { Component, computed, inject, input, linkedSignal } from '@angular/core';
import { toSignal } from '@angular/core/rxjs-interop';

import type { Product } from '../../../records/product';
import type { ProductOption } from '../../../records/product-option';
import { type Choice, isChosen, keptChoice, missingCategories, optionCategories, optionsOf } from '../../../rules/options';
import { isSoldOut } from '../../../rules/stock';
import { AuthService } from '../../services/auth/auth.service';
import { modalResult } from '../../services/overlays/modal-result';
import { ProductOptionsService } from '../../services/productOptions/productOptions.service';

/** Chooses the options of a product. Answers all of them, the chosen ones marked as active. */
@Component({
  standalone: false,
  template: `
    <app-modal-page title="Select Options" look="customer" [result]="result">
      <div class="column">
        @for (category of categories(); track category.name) {
          <ion-card class="displayItem">
            <ion-item lines="none">
              <ion-label class="header">{{ category.name | capitals }}</ion-label>
            </ion-item>
            <app-option-rows [category]="category" [rules]="item()" [soldOut]="soldOut" [(choice)]="choice" />
          </ion-card>
        }
      </div>
      <ion-footer class="ion-padding">
        <ion-button class="orderbutton" expand="block" [disabled]="lacksChoice()" (click)="save()">
          <ion-icon slot="start" name="add-circle" />Add To Order
        </ion-button>
      </ion-footer>
    </app-modal-page>
  `,
})
export class MenuItemOptionsSelectPage {
  private readonly auth = inject(AuthService);
  private readonly library = toSignal(inject(ProductOptionsService).changed, { initialValue: [] });
  readonly item = input.required<Product>();
  readonly result = modalResult<ProductOption[]>();

  private readonly options = computed(() => optionsOf(this.item().options, this.library()));
  readonly categories = computed(() => optionCategories(this.options()));
  readonly choice = linkedSignal<ProductOption[], Choice>({
    source: this.options,
    computation: (options, before) => keptChoice(options, before?.source, before?.value),
  });
  readonly lacksChoice = computed(() => missingCategories(this.options(), this.choice(), this.item()).length > 0);

  readonly soldOut = ({ id }: ProductOption): boolean =>
    isSoldOut(this.item().inventoryTrackers, this.auth.chosenLocation, this.choice(), id ?? '');

  async save(): Promise<void> {
    const marked = this.options().map((option) => ({ ...option, active: isChosen(this.choice(), option) }));
    await this.result.close('save', marked);
  }
}
