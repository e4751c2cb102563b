import { Component, input } from '@angular/core';

/** Stands at the end of a list that is as long as it may be at once. */
@Component({
  selector: 'app-show-more',
  standalone: false,
  template: `
    @if (list().mayHaveMore) {
      <ion-button class="orderbutton" (click)="list().showMore()">Show More</ion-button>
    }
  `,
  styles: `
    :host {
      display: block;
      text-align: center;
    }
  `,
})
export class ShowMoreComponent {
  readonly list = input.required<{ mayHaveMore: boolean; showMore(): void }>();
}
