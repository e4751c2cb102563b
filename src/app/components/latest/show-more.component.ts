import { Component, input } from '@angular/core';

/** Stands at the end of a list that is as long as it may be at once. */
@Component({
  selector: 'app-show-more',
  standalone: false,
  template: `
    @if (list().mayHaveMore) {
      <ion-chip role="button" (click)="list().showMore()"><ion-icon name="add" /><ion-label>Show More</ion-label></ion-chip>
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
