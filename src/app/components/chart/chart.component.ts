import { Component, computed, input, output } from '@angular/core';

import { scale } from '../../../rules/chart';

export interface ChartSeries {
  label: string;
  /** One for each label of the chart, from 0 up. */
  values: readonly number[];
  /** What the others are measured by, drawn as their background. */
  goal?: boolean;
}

/**
 * Many themes have one colour for all of these, and paint cards in it as well: each is mixed with the text's, so that it stands out, and every
 * other one with the card's, so that they differ.
 */
const COLOURS = ['primary', 'secondary', 'tertiary', 'dark'].map((name, place) => {
  const strong = `color-mix(in oklab, var(--ion-color-${name}) ${place < 2 ? 60 : 20}%, currentcolor)`;
  return place % 2 ? `color-mix(in oklab, ${strong} 58%, var(--itembackground))` : strong;
});

/** So many labels have room below a chart on a phone, and so many letters. */
const ROOM = { labels: 7, letters: 44 };

/** More points than this are a line already. */
const MANY = 40;

/**
 * Numbers as bars or lines in the theme's colours, as wide as its place: `<app-chart type="line" [labels]="weeks" [series]="[runs, goal]" />`.
 * The drawing is stretched, so its strokes keep their width and all text stands beside it.
 */
@Component({
  selector: 'app-chart',
  standalone: false,
  templateUrl: './chart.component.html',
  styleUrl: './chart.component.scss',
})
export class ChartComponent {
  readonly type = input<'bar' | 'line'>('bar');
  readonly labels = input.required<readonly string[]>();
  readonly series = input.required<readonly ChartSeries[]>();
  /** Stands behind each number. */
  readonly unit = input('');
  /** The place of the label whose values were tapped. */
  readonly picked = output<number>();

  readonly lines = computed(() => {
    const numbers = scale(Math.max(0, ...this.series().flatMap(({ values }) => values)));
    return numbers.map((number) => ({ number, height: (100 * number) / (numbers.at(-1) ?? 1) }));
  });
  readonly grid = computed(() =>
    this.lines()
      .map(({ height }) => `M0 ${100 - height}H100`)
      .join(''),
  );
  /** The room of one label, in hundredths of the whole, like everything in the drawing. */
  readonly slot = computed(() => 100 / this.labels().length);

  readonly shown = computed(() => {
    const longest = Math.max(1, ...this.labels().map(({ length }) => length));
    const every = Math.ceil(this.labels().length / Math.min(ROOM.labels, Math.floor(ROOM.letters / (longest + 1)) || 1));
    const places = this.labels().map((label, place) => ({ label, at: (place + 0.5) * this.slot(), room: every * this.slot() }));
    return places.filter((_, place) => place % every === 0);
  });

  readonly drawn = computed(() => {
    const [all, slot, top] = [this.series(), this.slot(), this.lines().at(-1)?.number ?? 1];
    const width = (0.7 * slot) / Math.max(1, all.filter(({ goal }) => !goal).length);
    const line = this.type() === 'line';
    return all.map(({ label, values, goal = false }, place) => {
      const heights = values.map((value) => (100 * value) / top);
      const points = heights.map((height, index) => `${(index + 0.5) * slot} ${100 - height}`);
      return {
        label,
        colour: COLOURS[place % COLOURS.length],
        goal,
        width: goal ? 0.86 * slot : 0.92 * width,
        bars: heights.map((height, index) => ({ height, x: goal ? (index + 0.07) * slot : (index + 0.15) * slot + place * width })),
        line: `M${points.join('L')}`,
        ground: line && !goal && !place && points.length > 1 ? `M${0.5 * slot} 100L${points.join('L')}V100Z` : null,
        dots: goal || points.length > MANY ? null : points.map((point) => `M${point}h0`).join(''),
        text: `${label}: ${values.map((value, index) => `${this.labels()[index]} ${value}${this.unit()}`).join(', ')}`,
      };
    });
  });
  /** Goals lie under what they are for. */
  readonly layers = computed(() => [...this.drawn()].sort((one, other) => Number(other.goal) - Number(one.goal)));

  pick({ offsetX, currentTarget }: MouseEvent): void {
    const place = Math.floor((offsetX / (currentTarget as Element).clientWidth) * this.labels().length);
    if (place >= 0 && place < this.labels().length) this.picked.emit(place);
  }

  readonly summary = computed(() =>
    this.drawn()
      .map(({ text }) => text)
      .join('. '),
  );
}
