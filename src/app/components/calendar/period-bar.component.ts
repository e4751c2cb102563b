import { Component, input, output } from '@angular/core';

/** Turns the pages of a calendar. What it shows stands between the two buttons. */
@Component({
  selector: 'app-period-bar',
  standalone: false,
  template: `
    <ion-button
      fill="clear"
      [icon]="first() ? 'remove-circle-outline' : 'arrow-back'"
      [attr.aria-label]="'Previous ' + unit()"
      [disabled]="first()"
      (click)="turn.emit(-1)"
    />
    <div class="title" aria-live="polite"><ng-content /></div>
    <ng-content select="[end]" />
    <ion-button
      fill="clear"
      [icon]="last() ? 'remove-circle-outline' : 'arrow-forward'"
      [attr.aria-label]="'Next ' + unit()"
      [disabled]="last() && !beyond()"
      (click)="turn.emit(1)"
    />
  `,
  styles: `
    :host {
      display: flex;
      align-items: center;
      justify-content: space-between;
      min-height: 48px;
    }
    .title {
      flex: 1;
      min-width: 0;
      text-align: center;
      font-weight: 600;
    }
  `,
})
export class PeriodBarComponent {
  readonly unit = input<'week' | 'month'>('week');
  /** Nothing before this can be shown. */
  readonly first = input(false);
  readonly last = input(false);
  /** Who may look further than the last all the same. */
  readonly beyond = input(false);
  readonly turn = output<-1 | 1>();
}
