import { Component, computed, input, linkedSignal, model } from '@angular/core';

import { fromHsv, type Hsv, isColour, toHsv } from '../../../rules/colours';

const RAINBOW = 'red, yellow, lime, cyan, blue, magenta, red';

/** A beginning for every taste; the sliders take it from there. */
const SWATCHES = [
  '#C62828',
  '#D81B60',
  '#8E24AA',
  '#3949AB',
  '#1E88E5',
  '#00838F',
  '#2E7D32',
  '#9CCC65',
  '#FDD835',
  '#FB8C00',
  '#6D4C41',
  '#546E7A',
  '#000000',
  '#FFFFFF',
];

/** A colour: picked, mixed with sliders, or typed as its code. Every step counts at once. */
@Component({
  selector: 'app-colour-picker',
  standalone: false,
  host: { role: 'group', '[attr.aria-label]': 'label()' },
  templateUrl: './colour-picker.component.html',
  styleUrl: './colour-picker.component.scss',
})
export class ColourPickerComponent {
  readonly label = input('Color');
  readonly value = model.required<string>();
  protected readonly swatches = SWATCHES;
  /** Kept beside the value: a grey has forgotten its hue. */
  private readonly parts = linkedSignal<string, Hsv>({
    source: this.value,
    computation: (colour, before) =>
      before && fromHsv(before.value) === colour ? before.value : toHsv(isColour(colour) ? colour : '#000'),
  });
  protected readonly sliders = computed(() => {
    const [hue, saturation, brightness] = this.parts();
    return [
      { name: 'Hue', value: hue, max: 360, track: RAINBOW },
      { name: 'Saturation', value: saturation, max: 100, track: `${fromHsv([hue, 0, brightness])}, ${fromHsv([hue, 100, brightness])}` },
      { name: 'Brightness', value: brightness, max: 100, track: `#000, ${fromHsv([hue, saturation, 100])}` },
    ];
  });

  protected slide(place: number, event: Event): void {
    const parts = this.parts().map((part, index) => (index === place ? (event.target as HTMLInputElement).valueAsNumber : part)) as Hsv;
    this.parts.set(parts);
    this.value.set(fromHsv(parts));
  }

  protected type(text: string): void {
    const code = `#${text.trim().replace(/^#/, '')}`;
    if (isColour(code)) this.value.set(code);
  }
}
