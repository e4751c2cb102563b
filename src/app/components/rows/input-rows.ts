import { Component, computed, Directive, ElementRef, inject, input, linkedSignal, model } from '@angular/core';

import { FITTING, typedNumber } from '../../../rules/typed-number';
import { Overlays } from '../../services/overlays/overlays.service';
import type { Option } from '../../services/uiFeedback/uiFeedback.service';
import { ChoiceSearchComponent } from './choice-search';

/** Rows are generic, so that null cannot slip into a field that takes none. */
@Component({
  selector: 'app-text-row',
  standalone: false,
  template: `
    <ion-item>
      <ion-input
        labelPlacement="stacked"
        [label]="label()"
        [placeholder]="placeholder()"
        [type]="type()"
        [disabled]="disabled()"
        [ngModel]="written()"
        (ngModelChange)="value.set($event)"
      />
      <ng-content select="[end]" />
    </ion-item>
  `,
})
export class TextRowComponent<T extends string | null> {
  readonly label = input.required<string>();
  readonly placeholder = input('');
  readonly type = input<'text' | 'email' | 'url' | 'tel' | 'password'>('text');
  readonly disabled = input(false);
  readonly value = model.required<T>();
  /** Staff also correct records that customers have stored, in which a text may be anything. */
  readonly written = computed(() => (typeof this.value() === 'object' ? null : this.value()));
}

@Component({
  selector: 'app-area-row',
  standalone: false,
  template: `
    <ion-item>
      <ion-textarea
        labelPlacement="stacked"
        [autoGrow]="true"
        [rows]="rows()"
        [label]="label()"
        [placeholder]="placeholder()"
        [ngModel]="value()"
        (ngModelChange)="value.set($event)"
      />
    </ion-item>
  `,
})
export class AreaRowComponent<T extends string | null> {
  readonly label = input.required<string>();
  readonly placeholder = input('');
  readonly rows = input(2);
  readonly value = model.required<T>();
}

/** Gives numbers that fit, never text. Emptied, it gives what `empty` says; else the last valid number stays and returns to the field. */
@Component({
  selector: 'app-number-row',
  standalone: false,
  template: `
    <ion-item>
      <ion-input
        inputmode="decimal"
        labelPlacement="stacked"
        [label]="label()"
        [placeholder]="placeholder()"
        [disabled]="disabled()"
        [value]="typed() ?? value()"
        (ionInput)="read($event.detail.value ?? '')"
        (ionBlur)="typed.set(null)"
      />
      <ng-content select="[end]" />
    </ion-item>
  `,
})
export class NumberRowComponent<T extends number | null> {
  readonly label = input.required<string>();
  readonly placeholder = input('');
  readonly disabled = input(false);
  readonly value = model.required<T>();
  readonly empty = input<NoInfer<T>>();
  readonly fits = input<keyof typeof FITTING>('any');
  /** The text in the field, while somebody writes there and it stands for the value: 12.0 may become 12.05. */
  readonly typed = linkedSignal<T, string | null>({
    source: this.value,
    computation: (value, before) => (before?.value != null && this.numberIn(before.value) === value ? before.value : null),
  });

  read(typed: string): void {
    this.typed.set(typed);
    const number = this.numberIn(typed);
    if (number !== undefined) this.value.set(number);
  }

  private numberIn(typed: string): T | undefined {
    const number = typedNumber(typed, ['price', 'surcharge'].includes(this.fits()));
    if (!typed) return this.empty();
    return Number.isNaN(number) || !FITTING[this.fits()](number) ? undefined : (number as T);
  }
}

@Component({
  selector: 'app-toggle-row',
  standalone: false,
  template: `
    <ion-item>
      <ion-toggle justify="space-between" [disabled]="disabled()" [checked]="!!value()" (ionChange)="value.set($event.detail.checked)"
        >{{ label() }}<ng-content
      /></ion-toggle>
      <ng-content select="[end]" />
    </ion-item>
  `,
})
export class ToggleRowComponent {
  readonly label = input.required<string>();
  readonly disabled = input(false);
  readonly value = model.required<boolean>();
}

type Options<T> = readonly (T | Option<T>)[];

const isOption = <T>(option: T | Option<T>): option is Option<T> =>
  typeof option === 'object' && option !== null && 'label' in option && 'value' in option;

/** One whose label changes is drawn anew, because the select notices nothing else. */
const SELECT = `
  <ion-item>
    <ion-select
      labelPlacement="stacked"
      interface="alert"
      okText="Select"
      [multiple]="multiple"
      [label]="label()"
      [placeholder]="placeholder()"
      [disabled]="disabled()"
      [ngModel]="value()"
      (ngModelChange)="value.set($event ?? (multiple ? [] : null))"
    >
      @for (option of drawn(); track $index + option.label) {
        <ion-select-option [value]="option.value">{{ option.label }}</ion-select-option>
      }
    </ion-select>
    <ng-content select="[end]" />
  </ion-item>
`;

/** From here on choices are searched for in a modal; the kit's own list can only be scrolled. */
const MANY = 40;

/** Options may be plain values or `{ value, label }`. */
@Directive()
abstract class ChoiceRow<T, Chosen> {
  private readonly overlays = inject(Overlays);
  readonly label = input.required<string>();
  readonly placeholder = input('select');
  readonly disabled = input(false);
  readonly options = input.required<Options<NoInfer<T>>>();
  readonly value = model.required<Chosen>();
  private readonly all = computed(() =>
    this.options().map((option) => (isOption(option) ? option : { value: option, label: String(option) })),
  );
  private readonly many = computed(() => this.all().length >= MANY);
  private readonly chosen = computed(() => this.all().filter(({ value }) => this.isChosen(value)));
  readonly drawn = computed(() => (this.many() ? this.chosen() : this.all()));
  abstract readonly multiple: boolean;
  protected abstract isChosen(value: T): boolean;

  constructor() {
    const search = (event: Event) => {
      if (!this.many() || this.disabled() || !(event.target as Element).closest('ion-select')) return;
      event.stopPropagation();
      event.preventDefault(); // or its label clicks a second time
      void this.search();
    };
    // On the way down, before the kit hears of it.
    inject<ElementRef<HTMLElement>>(ElementRef).nativeElement.addEventListener('click', search, { capture: true });
  }

  private async search(): Promise<void> {
    const chosen = this.chosen().map(({ value }) => value);
    const inputs = { title: this.label(), options: this.all(), chosen, multiple: this.multiple };
    const answer = await this.overlays.openModal(() => Promise.resolve(ChoiceSearchComponent), inputs);
    if (answer) this.value.set((this.multiple ? answer.data : answer.data[0]) as Chosen);
  }
}

@Component({ selector: 'app-select-row', standalone: false, template: SELECT })
export class SelectRowComponent<T> extends ChoiceRow<T, T> {
  readonly multiple = false;
  protected isChosen(value: T): boolean {
    return value === this.value();
  }
}

@Component({ selector: 'app-multi-row', standalone: false, template: SELECT })
export class MultiRowComponent<T> extends ChoiceRow<T, T[]> {
  readonly multiple = true;
  protected isChosen(value: T): boolean {
    return this.value().includes(value);
  }
}
