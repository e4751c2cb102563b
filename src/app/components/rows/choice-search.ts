import { Component, computed, input, linkedSignal, signal } from '@angular/core';

import { modalResult } from '../../services/overlays/modal-result';
import type { Option } from '../../services/uiFeedback/uiFeedback.service';

/** So that "new york" finds "America/New_York". */
const plain = (text: string) => text.toLowerCase().replaceAll('_', ' ');

/** A long list of choices, found by a part of their name. What is chosen already stands first. */
@Component({
  selector: 'app-choice-search',
  standalone: false,
  template: `
    <app-modal-page [title]="title()" [result]="result">
      @if (multiple()) {
        <ion-button end icon="checkmark" aria-label="Select" (click)="result.close('save', picked())" />
      }
      <ion-toolbar bar><ion-searchbar [debounce]="0" (ionInput)="text.set($event.detail.value ?? '')" /></ion-toolbar>
      <div class="column">
        <div class="panel">
          <app-long-list>
            @for (option of found() | inSteps; track option.value) {
              <ion-item button [detail]="false" [aria-current]="picked().includes(option.value)" (click)="pick(option.value)">
                <ion-label>{{ option.label }}</ion-label>
                @if (picked().includes(option.value)) {
                  <ion-icon slot="end" name="checkmark" />
                }
              </ion-item>
            } @empty {
              <ion-item><ion-label>None</ion-label></ion-item>
            }
          </app-long-list>
        </div>
      </div>
    </app-modal-page>
  `,
})
export class ChoiceSearchComponent {
  readonly title = input('');
  readonly options = input<Option<unknown>[]>([]);
  readonly chosen = input<unknown[]>([]);
  readonly multiple = input(false);
  readonly result = modalResult<unknown[]>();
  readonly text = signal('');
  readonly picked = linkedSignal(() => this.chosen());
  private readonly ordered = computed(() => {
    const isChosen = ({ value }: Option<unknown>) => this.chosen().includes(value);
    return [...this.options().filter(isChosen), ...this.options().filter((option) => !isChosen(option))];
  });
  readonly found = computed(() => this.ordered().filter(({ label }) => plain(label).includes(plain(this.text().trim()))));

  pick(value: unknown): void {
    if (!this.multiple()) void this.result.close('save', [value]);
    else this.picked.update((picked) => (picked.includes(value) ? picked.filter((other) => other !== value) : [...picked, value]));
  }
}
