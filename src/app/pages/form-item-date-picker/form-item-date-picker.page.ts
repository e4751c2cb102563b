import { Component, computed, input } from '@angular/core';

import { type FormItem, newFormItem } from '../../../records/form-item';
import { dateLimits, datePartsOf, hoursOf, pickedFirst } from '../../../rules/date-answer';
import { fromField } from '../../../rules/time';
import { modalResult } from '../../services/overlays/modal-result';

/** Picks what a question for a date asks for: a day with its time, or only a part of that. Without an answer it begins with the present. */
@Component({
  standalone: false,
  template: `
    <ion-datetime
      size="cover"
      [presentation]="parts()"
      [hourCycle]="hours()"
      [min]="limits().min"
      [max]="limits().max"
      [value]="shown()"
      (ionChange)="chosen = $event.detail.value"
    />
    <div class="ion-text-end">
      <ion-button fill="clear" (click)="result.close()">Cancel</ion-button>
      <ion-button fill="clear" (click)="result.close('save', null)">Clear</ion-button>
      <ion-button fill="clear" (click)="done()">Done</ion-button>
    </div>
  `,
})
export class FormItemDatePickerPage {
  readonly item = input<FormItem>(newFormItem(null));
  readonly result = modalResult<string | null>();
  readonly parts = computed(() => datePartsOf(this.item()));
  readonly hours = computed(() => hoursOf(this.item()));
  readonly limits = computed(() => dateLimits(this.item()));
  readonly shown = computed(() => pickedFirst(this.item(), new Date()));
  chosen: string | string[] | null | undefined;

  done(): void {
    const local = String(this.chosen || this.shown()).slice(0, 'YYYY-MM-DDTHH:mm'.length);
    void this.result.close('save', fromField(local)?.toISOString() ?? null);
  }
}
