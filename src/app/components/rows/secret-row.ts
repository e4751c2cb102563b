import { Component, computed, input, model } from '@angular/core';

/**
 * A key that is typed in and never comes back. Left empty it gives undefined, which no save writes, so the stored one stays; null removes that
 * one.
 */
@Component({
  selector: 'app-secret-row',
  standalone: false,
  template: `
    <ion-item>
      <ion-input
        type="password"
        autocomplete="new-password"
        labelPlacement="stacked"
        [label]="label()"
        [placeholder]="note()"
        [ngModel]="value() ?? ''"
        (ngModelChange)="value.set($event || undefined)"
      />
      @if (stored() && value() !== null) {
        <ion-button slot="end" icon="trash" [attr.aria-label]="'Remove ' + label()" (click)="value.set(null)" />
      }
    </ion-item>
  `,
})
export class SecretRowComponent {
  readonly label = input.required<string>();
  readonly placeholder = input('');
  /** There is one already. */
  readonly stored = input.required<boolean>();
  readonly value = model.required<string | null | undefined>();
  readonly note = computed(() => {
    if (!this.stored()) return this.placeholder();
    return this.value() === null ? 'will be removed when you save' : 'stored; type to replace it';
  });
}
