import { Component, input } from '@angular/core';

/** Stands at the end of a list that is as long as it may be at once. */
@Component({
  selector: 'app-show-more',
  standalone: false,
  template: `
    @if (list().mayHaveMore) {
      <ion-chip role="button" (click)="list().showMore()"><ion-icon name="add" /><span>Show More</span></ion-chip>
    }
  `,
  styles: `
    :host {
      display: block;
      text-align: center;
    }
    ion-chip {
      min-height: 36px;
    }
  `,
})
export class ShowMoreComponent {
  readonly list = input.required<{ mayHaveMore: boolean; showMore(): void }>();
}
