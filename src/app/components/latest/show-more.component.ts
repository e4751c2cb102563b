import { Component, input } from '@angular/core';

/** Stands under a list that is as long as it may be at once. */
@Component({
  selector: 'app-show-more',
  standalone: false,
  template: `
    @if (list().mayHaveMore) {
      <ion-button class="orderbutton" expand="block" fill="outline" (click)="list().showMore()">Show More</ion-button>
    }
  `,
})
export class ShowMoreComponent {
  readonly list = input.required<{ mayHaveMore: boolean; showMore(): void }>();
}
