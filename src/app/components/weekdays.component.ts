import { Component, input } from '@angular/core';

/** The days of the week to tick. It changes them in the list itself. */
@Component({
  selector: 'app-weekdays',
  standalone: false,
  template: `
    @for (day of days(); track day.day) {
      <ion-checkbox labelPlacement="stacked" alignment="center" [attr.aria-label]="day.day | capitals" [(ngModel)]="day.selected">{{
        day.day | slice: 0 : 2 | capitals
      }}</ion-checkbox>
    }
  `,
  styles: `
    :host {
      display: flex;
      justify-content: space-between;
      width: 100%;
      padding: 10px 0;
    }
    ion-checkbox::part(label) {
      margin-bottom: 6px;
    }
  `,
})
export class WeekdaysComponent {
  readonly days = input.required<readonly { day: string; selected: boolean }[]>();
}
