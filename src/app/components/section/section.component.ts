import { Component, input, model } from '@angular/core';

/** A panel with rows. With `folds`, its heading opens and closes it; `end` marks buttons beside the title. */
@Component({
  selector: 'app-section',
  standalone: false,
  host: { class: 'panel', role: 'group', '[attr.aria-label]': 'title()' },
  template: `
    @if (title()) {
      <ion-item class="fold" [button]="folds()" [detail]="false" [lines]="open() ? 'inset' : 'none'" (click)="folds() && open.set(!open())">
        <ion-label>
          <span>{{ title() }}</span>
          @if (hint()) {
            <p>{{ hint() }}</p>
          }
        </ion-label>
        <div slot="end" class="beside" (click)="$event.stopPropagation()"><ng-content select="[end]" /></div>
        @if (folds()) {
          <ion-icon slot="end" [name]="open() ? 'chevron-up' : 'chevron-down'" />
        }
      </ion-item>
    }
    @if (open()) {
      <ng-content />
    }
  `,
})
export class SectionComponent {
  readonly title = input.required<string>();
  /** What the section is for, where its title does not tell everybody. */
  readonly hint = input('');
  readonly folds = input(false);
  readonly open = model(true);
}
