import { Component, inject } from '@angular/core';

import { PRODUCT_OPTION, type ProductOption } from '../../../records/product-option';
import { recordEditor } from '../../components/record-editor/record-editor';
import { AuthService } from '../../services/auth/auth.service';
import { ProductOptionsService } from '../../services/productOptions/productOptions.service';
import { UiFeedbackService } from '../../services/uiFeedback/uiFeedback.service';

const tidy = (text: string | null): string => (text ?? '').trim().toLowerCase();

@Component({
  standalone: false,
  template: `
    @let option = editor.record;
    <app-editor [editor]="editor">
      <app-section title="Option">
        @if (auth.developer) {
          <app-text-row label="Group" placeholder="tees" [(value)]="option.categoryGroup">
            <ion-button end slot="end" icon="arrow-dropdown" aria-label="Choose group" (click)="selectCategoryGroupFromExisting(option)" />
          </app-text-row>
        }
        <app-text-row label="Category" placeholder="sizes" [(value)]="option.category">
          <ion-button end slot="end" icon="arrow-dropdown" aria-label="Choose category" (click)="selectCategoryFromExisting(option)" />
        </app-text-row>
        <app-text-row label="Name" placeholder="medium" [(value)]="option.name" />
        <app-number-row fits="surcharge" label="Price" [empty]="0" [(value)]="option.price" />
        @if (auth.developer) {
          <app-toggle-row label="Filterable" [(value)]="option.filterable" />
        }
      </app-section>
    </app-editor>
  `,
})
export class MenuItemOptionCrudPage {
  readonly auth = inject(AuthService);
  private readonly library = inject(ProductOptionsService);
  private readonly ui = inject(UiFeedbackService);

  readonly editor = recordEditor(PRODUCT_OPTION, {
    title: 'Option',
    back: 'controls',
    prepare: (option, act) => {
      option.category = tidy(option.category);
      option.categoryGroup = tidy(option.categoryGroup);
      if (act === 'add') option.name = tidy(option.name); // staff may give a stored name capitals
    },
  });

  async selectCategoryFromExisting(option: ProductOption): Promise<void> {
    option.category = (await this.existing(this.library.allCategories)) ?? option.category;
  }

  async selectCategoryGroupFromExisting(option: ProductOption): Promise<void> {
    option.categoryGroup = (await this.existing(this.library.allCategoryGroups)) ?? option.categoryGroup;
  }

  private existing(names: string[]): Promise<string | null> {
    const options = names.filter(Boolean).map((name) => ({ value: name, label: name }));
    return this.ui.choose('Select Existing', options, null);
  }
}
