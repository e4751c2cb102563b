import { Component, input, model } from '@angular/core';

/** A panel with rows. With `folds`, its heading opens and closes it; `end` marks buttons beside the title. */
@Component({
  selector: 'app-section',
  standalone: false,
  host: { class: 'panel', role: 'group', '[attr.aria-label]': 'title()' },
  styles: ':host { display: block; }',
  template: `
    @if (title()) {
      <ion-item
        class="fold"
        [lines]="open() ? 'inset' : 'none'"
        [style.cursor]="folds() ? 'pointer' : null"
        (click)="folds() && open.set(!open())"
      >
        <ion-label>
          <span>{{ title() }}</span>
          @if (hint()) {
            <p>{{ hint() }}</p>
          }
        </ion-label>
        <div slot="end" class="beside" (click)="$event.stopPropagation()">
          <ng-content select="[end]" />
          @if (folds()) {
            <ion-button
              [icon]="open() ? 'chevron-up' : 'chevron-down'"
              [attr.aria-label]="title()"
              [aria-expanded]="open()"
              (click)="open.set(!open())"
            />
          }
        </div>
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
