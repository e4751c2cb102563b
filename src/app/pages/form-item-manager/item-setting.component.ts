/*
 * Edits one setting of a question with the row that suits what the setting holds: a switch, a
 * number, options or text. Values are read from the item's configurations and go back through
 * setSetting, so the item itself is the shared state. Options are typed as lines, and the text on
 * screen is kept apart from the list that is read from it.
 */
import { Component, input, linkedSignal, model } from '@angular/core';

import { type FormItem, type FormItemConfiguration, ITEM_KEYS } from '../../../records/form-item';
import { configValue, isOn } from '../../../rules/answers';
import { optionsIn, setSetting } from '../../../rules/form-building';
import { same } from '../../../rules/same';
import { typedNumber } from '../../../rules/typed-number';

/** One setting of a question in the words of the staff. Without a value the question goes by the default, which the placeholder names. */
@Component({
  selector: 'app-item-setting',
  standalone: false,
  template: `
    @switch (holds) {
      @case ('switch') {
        <app-toggle-row [label]="label()" [value]="isOn(item(), key())" (valueChange)="set($event ? 'yes' : null)" />
      }
      @case ('number') {
        <app-number-row
          [label]="label()"
          [placeholder]="placeholder()"
          [empty]="null"
          [value]="number"
          (valueChange)="set($event === null ? null : '' + $event)"
        />
      }
      @case ('options') {
        <app-option-lines [label]="label()" [placeholder]="placeholder()" [value]="value" (valueChange)="set($event)" />
      }
      @default {
        <app-text-row [label]="label()" [placeholder]="placeholder()" [value]="'' + (value ?? '')" (valueChange)="set($event)" />
      }
    }
  `,
})
export class ItemSettingComponent {
  readonly item = input.required<FormItem>();
  readonly key = input.required<string>();
  readonly label = input.required<string>();
  readonly placeholder = input('');
  readonly isOn = isOn;

  get holds() {
    // Looked up by type and key together. A pair that is not listed gives undefined, and the
    // template falls through to the text row.
    return ITEM_KEYS.find(({ on, keyName }) => on === this.item().type && keyName === this.key())?.holds;
  }

  get value(): FormItemConfiguration['value'] {
    return configValue(this.item(), this.key());
  }

  get number(): number | null {
    const number = typedNumber(String(this.value));
    return Number.isNaN(number) ? null : number;
  }

  /**
   * Switches pass 'yes' or null and numbers pass text, so 5 arrives as '5'.
   */
  set(value: FormItemConfiguration['value']): void {
    setSetting(this.item(), this.key(), value);
  }
}

/** Options, each on a line of its own. */
@Component({
  selector: 'app-option-lines',
  standalone: false,
  template: `<app-area-row [label]="label()" [placeholder]="placeholder()" [rows]="3" [value]="written()" (valueChange)="write($event)" />`,
})
export class OptionLinesComponent {
  readonly label = input.required<string>();
  readonly placeholder = input('');
  readonly value = model.required<FormItemConfiguration['value']>();
  /** With the empty line on which the next option begins. */
  readonly written = linkedSignal<FormItemConfiguration['value'], string>({
    source: this.value,
    // Typed text stays as long as it still reads as the bound options; otherwise the line break
    // after "Yes" would vanish as soon as it is typed. Options from elsewhere are joined anew:
    // ['a', 'b'] gives two lines, a single string one, null an empty text.
    computation: (value, before) => (before && same(optionsIn(before.value), value ?? []) ? before.value : [value ?? []].flat().join('\n')),
  });

  write(text: string): void {
    this.written.set(text);
    // This triggers the computation above, which finds the text just set as the previous value and
    // keeps it.
    this.value.set(optionsIn(text));
  }
}
