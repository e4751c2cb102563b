import { AfterViewChecked, Component, DestroyRef, ElementRef, inject } from '@angular/core';

import { elapsedText, lengthOf, shortTime } from '../../../rules/timer';
import { TimerService } from '../../services/timer/timer.service';

/** The running interval for somebody who trains two metres away: what to do and how long still, with the buttons under one thumb. */
@Component({
  selector: 'app-run-panel',
  standalone: false,
  host: { role: 'region', 'aria-label': 'Running', tabindex: '-1' },
  template: `
    @if (timer.interval; as interval) {
      <h2>{{ interval.name }}</h2>
      @if (!interval.hideTime) {
        <div class="clock" role="timer" [class.still]="!timer.running" [style.--letters]="clock.length">{{ clock }}</div>
      }
      <div class="acts">
        @if (interval.type === 'triggered') {
          <ion-button class="orderbutton next" expand="block" (click)="timer.triggerNext = true"
            ><ion-icon slot="start" name="play" />{{ timer.nextText }}</ion-button
          >
        }
        <ion-button class="orderbutton" expand="block" (click)="timer.pauseUnpause()"
          ><ion-icon slot="start" [name]="timer.running ? 'pause' : 'play'" />{{ timer.running ? 'Pause' : 'Continue' }}</ion-button
        >
        <ion-button class="orderbutton" expand="block" (click)="timer.timerUtilityActionSheet()"
          ><ion-icon slot="start" name="more" />Options</ion-button
        >
      </div>
    }
  `,
  styleUrl: './run-panel.component.scss',
})
export class RunPanelComponent implements AfterViewChecked {
  readonly timer = inject(TimerService);
  private readonly panel = inject<ElementRef<HTMLElement>>(ElementRef).nativeElement;
  /** The focus is in here, or was on the button that has begun the run. */
  private focused = true;

  constructor() {
    const { panel } = this;
    // Messages stand above it: they may stay as long as the interval, and would cover the buttons.
    const heights = new ResizeObserver(() => document.body.style.setProperty('--runpanel', `${panel.offsetHeight}px`));
    heights.observe(panel);
    inject(DestroyRef).onDestroy(() => heights.disconnect());
  }

  /** Buttons go when they are pressed. The keyboard stays here then, and need not walk through the whole list again. */
  ngAfterViewChecked(): void {
    const { activeElement: at } = document;
    if (this.focused && at === document.body) this.panel.focus({ preventScroll: true });
    else this.focused = this.panel.contains(at);
  }

  /** What is left of a timed interval; how long one lasts that waits. */
  get clock(): string {
    const { interval, currentTimeRemaining, timerDisplay } = this.timer;
    return shortTime(interval?.type === 'timer' ? elapsedText(Math.min(currentTimeRemaining, lengthOf(interval))) : timerDisplay);
  }
}
