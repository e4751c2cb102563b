import { Component, computed, effect, inject, input, type TemplateRef } from '@angular/core';

import type { ProductOption } from '../../../records/product-option';
import { optionCategories, type OptionGroup } from '../../../rules/options';
import { AuthService } from '../../services/auth/auth.service';

/** The option library by groups and categories. Only developers sort options into groups, so only they see them. */
@Component({
  selector: 'app-option-tree',
  standalone: false,
  host: { class: 'panel' },
  template: `
    @for (group of branches(); track group.group) {
      @if (auth.developer) {
        <ion-item class="fold" button [detail]="false" [aria-expanded]="group.show" (click)="group.show = !group.show">
          <ion-icon slot="start" [name]="group.show ? 'chevron-up' : 'chevron-down'" />
          <ion-label>Group: {{ group.group | capitals }}</ion-label>
        </ion-item>
      }
      @if (group.show || !auth.developer) {
        <div [class.group]="auth.developer">
          @for (category of group.categories; track category.category) {
            <ion-item class="fold" button [detail]="false" [aria-expanded]="category.show" (click)="category.show = !category.show">
              <ion-label>Category: {{ category.category | capitals }}</ion-label>
              <ion-icon slot="end" [name]="category.show ? 'chevron-up' : 'chevron-down'" />
            </ion-item>
            @if (category.show) {
              <div class="category">
                @for (option of category.options; track option.id) {
                  <ng-container [ngTemplateOutlet]="row()" [ngTemplateOutletContext]="{ $implicit: option }" />
                }
              </div>
            }
          }
        </div>
      }
    }
  `,
  styles: `
    ion-icon[slot='start'] {
      margin-inline-end: 12px;
    }
    .group {
      padding-inline-start: 30px;
    }
    .category {
      padding-inline-start: 16px;
    }
  `,
})
export class OptionTreeComponent {
  readonly auth = inject(AuthService);
  readonly groups = input.required<OptionGroup[]>();
  readonly row = input.required<TemplateRef<{ $implicit: ProductOption }>>();

  /** Without the groups' names a category of two groups would stand there twice: it is shown once, as customers see it. */
  readonly branches = computed(() => (this.auth.developer ? this.groups() : [this.joined()]));

  constructor() {
    effect(() => this.unfold(true)); // each change of the library brings a new tree, all folded
  }

  unfold(show: boolean): void {
    for (const group of this.branches()) {
      group.show = show;
      for (const category of group.categories) category.show = show;
    }
  }

  private joined(): OptionGroup {
    const options = this.groups().flatMap((group) => group.categories.flatMap((category) => category.options));
    const categories = optionCategories(options).map(({ name, options }) => ({ category: name, show: false, options }));
    return { group: '', show: false, categories };
  }
}
