import { afterNextRender, Component, computed, DestroyRef, effect, ElementRef, inject, input, output, signal } from '@angular/core';

import type { Period } from '../../../rules/free-times';
import { show, timeOfDay, wallClock } from '../../../rules/time';
import { daysOfWeek, placedOn, segmentsOf } from '../../../rules/week-grid';

export interface WeekBlock extends Period {
  title: string;
  color: { primary: string; secondary: string };
}

/** Steps by the arrow keys: in rows, and in days. */
const STEPS: Record<string, [rows: number, days: number]> = { ArrowUp: [-1, 0], ArrowDown: [1, 0], ArrowLeft: [0, -1], ArrowRight: [0, 1] };

/**
 * Seven days side by side, by the clock of a zone, with blocks over them. Every part of an hour can be pressed while `pressable`; a press on a
 * block counts for what lies under it, unless the block itself is `tappable`. On phones the days slide under the hours.
 */
@Component({
  selector: 'app-week-grid',
  standalone: false,
  template: `
    <div class="corner"></div>
    @for (day of days(); track $index) {
      <div class="head" [class.today]="day.today">
        {{ day.date | when: 'weekday' : zone() }}<small>{{ day.date | when: 'dayMonth' : zone() }}</small>
      </div>
    }
    <div class="hours">
      @for (hour of hours(); track hour) {
        <span>{{ hour }}</span>
      }
    </div>
    @for (day of days(); track $index; let place = $index) {
      <div class="day">
        @if (pressable()) {
          @for (time of day.segments; track $index) {
            <button
              type="button"
              class="segment"
              [disabled]="!time"
              [tabIndex]="place * labels().length + $index === current() ? 0 : -1"
              [attr.aria-label]="day.label + ' ' + labels()[$index]"
              (click)="time && segment.emit(time)"
              (keydown)="step($event, $index, place)"
            ></button>
          }
        }
        @for (it of day.placed; track $index) {
          <div
            class="block"
            [class.tappable]="tappable()(it.block)"
            [attr.role]="tappable()(it.block) ? 'button' : null"
            [attr.tabindex]="tappable()(it.block) ? 0 : null"
            [title]="it.block.title"
            [style.top.%]="it.top * 100"
            [style.height.%]="it.height * 100"
            [style.left.%]="it.left * 100"
            [style.width.%]="it.width * 100"
            [style.background]="it.block.color.secondary"
            [style.border-color]="it.block.color.primary"
            (click)="block.emit(it.block)"
            (keydown.enter)="block.emit(it.block)"
          >
            {{ it.block.title }}
          </div>
        }
      </div>
    }
  `,
  host: { '[style.--rows]': 'labels().length', '[style.--per-hour]': 'perHour()' },
  styles: `
    :host {
      --segment: calc(20px + 44px / var(--per-hour)); // a quarter of an hour has room for a line
      display: grid;
      grid-template-columns: 44px repeat(7, minmax(88px, 1fr));
      grid-template-rows: auto calc(var(--rows) * var(--segment));
      height: 100%;
      overflow: auto;
      overscroll-behavior: contain;
      background: #fff;
      color: var(--ion-text-color);
      font-size: 13px;
    }
    .corner,
    .head {
      position: sticky;
      top: 0;
      z-index: 2;
      padding: 6px 0;
      background: #fff;
      border-bottom: 1px solid var(--line);
      text-align: center;
      font-weight: 600;
    }
    .head small {
      display: block;
      font-weight: 400;
      font-size: 12px;
      color: var(--quiet);
    }
    .today {
      color: var(--accent);
    }
    .corner,
    .hours {
      left: 0;
    }
    .corner {
      z-index: 3;
    }
    .hours {
      position: sticky;
      z-index: 1;
      background: #fff;
    }
    .hours span {
      display: block;
      height: calc(var(--per-hour) * var(--segment));
      padding: 2px 6px 0 0;
      box-sizing: border-box;
      text-align: end;
      font-size: 12px;
      color: var(--quiet);
    }
    .day {
      position: relative;
      border-inline-start: 1px solid var(--line);
      background: repeating-linear-gradient(var(--line) 0 1px, transparent 1px calc(var(--per-hour) * var(--segment)));
    }
    .segment {
      display: block;
      width: 100%;
      height: var(--segment);
      padding: 0;
      border: 0;
      border-top: 1px dotted var(--line);
      background: none;
      cursor: pointer;
    }
    .segment:hover:enabled {
      background: color-mix(in srgb, var(--accent) 12%, transparent);
    }
    .segment:disabled {
      cursor: default;
    }
    .block {
      position: absolute;
      box-sizing: border-box;
      overflow: hidden;
      padding: 0 4px;
      border: 1px solid;
      border-inline-start-width: 3px;
      border-radius: 4px;
      font-size: 12px;
      line-height: 15px;
      pointer-events: none;
    }
    .tappable {
      pointer-events: auto;
      cursor: pointer;
    }
  `,
})
export class WeekGridComponent<B extends WeekBlock> {
  private readonly element = inject<ElementRef<HTMLElement>>(ElementRef).nativeElement;
  readonly week = input.required<Period>();
  /** Without a zone by the device's own clock. */
  readonly zone = input<string>();
  readonly fromHour = input(0);
  /** The last hour shown. */
  readonly toHour = input(23);
  readonly perHour = input(1);
  readonly blocks = input<readonly B[]>([]);
  readonly pressable = input(true);
  readonly tappable = input<(block: B) => boolean>(() => false);
  /** What fills its column and lies under all others, as closed hours do. */
  readonly under = input<(block: B) => boolean>(() => false);
  /** A part of an hour was pressed: its first moment. */
  readonly segment = output<Date>();
  readonly block = output<B>();

  /** Where the keyboard is. */
  readonly current = signal(0);
  readonly hours = computed(() =>
    Array.from({ length: this.toHour() - this.fromHour() + 1 }, (_, place) => timeOfDay((this.fromHour() + place) * 60)),
  );
  readonly labels = computed(() =>
    Array.from({ length: this.hours().length * this.perHour() }, (_, row) => timeOfDay(this.fromHour() * 60 + (row * 60) / this.perHour())),
  );
  readonly days = computed(() => {
    const [zone, from, to] = [this.zone(), this.fromHour(), this.toHour()];
    const today = show(new Date(), 'date', zone);
    const under = this.blocks().filter(this.under());
    const over = this.blocks().filter((block) => !under.includes(block));
    return daysOfWeek(this.week(), zone).map((date) => ({
      date,
      label: show(date, 'day', zone),
      today: show(date, 'date', zone) === today,
      segments: segmentsOf(date, from, to, this.perHour(), zone),
      placed: [...under.flatMap((block) => placedOn(date, [block], from, to, zone)), ...placedOn(date, over, from, to, zone)],
    }));
  });

  private readonly today = computed(() =>
    Math.max(
      this.days().findIndex((day) => day.today),
      0,
    ),
  );

  constructor() {
    effect(() => this.showDay());
    // A modal has no size before it appears.
    const watch = new ResizeObserver(() => {
      if (!this.element.clientHeight) return;
      watch.disconnect();
      this.showDay();
      const hour = Math.max(wallClock(new Date(), this.zone()).minutes / 60 - 1 - this.fromHour(), 0);
      this.element.scrollTop = (this.element.scrollHeight * hour) / this.hours().length;
    });
    afterNextRender(() => watch.observe(this.element));
    inject(DestroyRef).onDestroy(() => watch.disconnect());
  }

  /** Phones show three days: those around today, or the first of another week. */
  private showDay(): void {
    this.element.scrollLeft = (this.element.scrollWidth * this.today()) / 7.5;
  }

  step(event: KeyboardEvent, row: number, day: number): void {
    const [rows, days] = STEPS[event.key] ?? [];
    if (rows === undefined || days === undefined) return;
    event.preventDefault();
    const next = (day + days) * this.labels().length + row + rows;
    const button = this.element.querySelectorAll<HTMLButtonElement>('.segment')[next];
    if (!button || button.disabled) return;
    this.current.set(next);
    button.focus();
  }
}
