import { Component, input } from '@angular/core';

/** The seconds of an interval at which a side menu opens or closes. A tap takes one away. */
@Component({
  selector: 'app-toggle-times',
  standalone: false,
  template: `
    <app-number-row placeholder="2" [label]="label()" [empty]="null" [(value)]="pending" (keydown.enter)="enter($event)">
      <div end slot="end">
        @for (time of times(); track $index) {
          <ion-button size="small" [attr.aria-label]="'Remove ' + time" (click)="times().splice($index, 1)">{{ time }}</ion-button>
        }
        <ion-button icon="add" [attr.aria-label]="'Add to ' + label()" (click)="add()" />
      </div>
    </app-number-row>
  `,
})
export class ToggleTimesComponent {
  readonly label = input.required<string>();
  readonly times = input.required<(number | null)[]>();
  pending: number | null = null;

  add(): void {
    this.times().push(this.pending);
    this.pending = null;
  }

  /** Enter takes a typed number first, and ends the interval only after that. */
  enter(event: Event): void {
    if (this.pending === null || !(event.target instanceof HTMLInputElement)) return;
    event.stopPropagation();
    this.add();
  }
}
