/*
 * Shows the text that belongs to one question in a modal. The mode decides between the plain
 * explanation and the markdown that has to be confirmed, and in the second case adds the Reviewed
 * button. Without an item a notice card takes the place of the text.
 */
import { Component, input } from '@angular/core';

import type { FormItem } from '../../../records/form-item';
import { modalResult } from '../../services/overlays/modal-result';

/** What staff explain about a question, or what has to be read and confirmed before it can be answered. */
@Component({
  standalone: false,
  template: `
    @let it = item();
    @let review = mode() === 'reviewToRespond';
    <app-modal-page look="customer" title="Explanation" [result]="result">
      <div class="column">
        @if (it) {
          <ion-card class="displayItem">
            <div class="reading ion-padding">
              <app-rich-text [text]="review ? it.reviewToRespondMarkdown : it.explanation" />
            </div>
          </ion-card>
        } @else {
          <app-notice-card />
        }
        @if (review) {
          <ion-button class="orderbutton" expand="block" (click)="result.close('accepted', {})"
            ><ion-icon slot="start" name="star" />Reviewed</ion-button
          >
        }
      </div>
    </app-modal-page>
  `,
})
export class FormItemExplanationPage {
  readonly item = input<FormItem>();
  readonly mode = input<'explanation' | 'reviewToRespond'>('explanation');
  /**
   * The Reviewed button closes with 'accepted' and an empty object: the role alone carries the
   * confirmation.
   */
  readonly result = modalResult<object, 'accepted'>();
}
