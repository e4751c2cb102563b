import { booleanAttribute, Component, inject, input, output } from '@angular/core';

import type { FormItem } from '../../../records/form-item';
import { isReviewed, pictureIn } from '../../../rules/answers';
import { summaryText } from '../../../rules/date-answer';
import { Overlays } from '../../services/overlays/overlays.service';
import { explanationPage } from './helpers';

/**
 * One question of a form with what answers it, for a card. In a list its words stay on one line each until they are `unfolded`; a slide has
 * room for all of them.
 */
@Component({
  selector: 'app-form-item',
  standalone: false,
  host: { '[class.slide]': 'slide()', '[class.folded]': '!slide() && !unfolded()', '[class.small]': 'isSmall()' },
  template: `
    @let it = item();
    <div class="asked">
      <div class="words" (click)="unfold.emit()">
        <h2 class="header">
          <span>{{ it.name }}</span>{{ it.required && !readOnly() ? ' *' : '' }}
        </h2>
        @if (slide()) {
          <app-rich-text class="subheader" [text]="it.description" />
        } @else if (it.description) {
          <p class="subheader">{{ it.description | plain }}</p>
        }
        @if (it.type === 'location' && it.value) {
          <p class="subheader">lat,lng: {{ it.value }}</p>
        }
      </div>
      @if (it.explanation) {
        <ion-button icon="information-circle-outline" [attr.aria-label]="'Explain: ' + it.name" (click)="itemExplanation()" />
      }
    </div>
    @if (readOnly()) {
      @if (pictureIn(it); as picture) {
        <img alt="" [src]="picture" />
      } @else {
        <p class="answer">{{ answerOf(it) }}</p>
      }
    } @else if (isReviewed(it)) {
      <app-answer-field [item]="it" [slide]="slide()" (reached)="reached.emit($event)" />
    } @else {
      <ion-button fill="outline" [attr.aria-label]="'Read before you answer: ' + it.name" (click)="reviewToRespond()"
        ><ion-icon slot="start" name="list" />Read before you answer</ion-button
      >
    }
  `,
  styleUrl: './form-item.component.scss',
})
export class FormItemComponent {
  private readonly overlays = inject(Overlays);
  readonly item = input.required<FormItem>();
  readonly slide = input(false, { transform: booleanAttribute });
  readonly unfolded = input(false, { transform: booleanAttribute });
  /** Shows the answer alone. */
  readonly readOnly = input(false);
  /** A number that was counted up or down may save or send its form. */
  readonly reached = output<'save' | 'submit'>();
  /** A tap on words that may be cut off. */
  readonly unfold = output();
  readonly isReviewed = isReviewed;
  readonly pictureIn = pictureIn;
  /** In a record 0 and "off" are answers; a summary counts them as none. */
  readonly answerOf = (item: FormItem): string => (item.value === 0 || item.value === false ? String(item.value) : summaryText(item));

  /** Such an answer stands beside its question. */
  isSmall(): boolean {
    const item = this.item();
    return !this.readOnly() && isReviewed(item) && ['toggle', 'image', 'location'].includes(item.type ?? '');
  }

  async itemExplanation(): Promise<void> {
    await this.explain('explanation');
  }

  /** A switch is then turned on: whoever has read the rules agrees to them. */
  async reviewToRespond(): Promise<void> {
    if (!(await this.explain('reviewToRespond'))) return;
    const item = this.item();
    item.reviewedSatisfied = true;
    if (item.type === 'toggle') item.value = true;
  }

  private explain(mode: 'explanation' | 'reviewToRespond') {
    return this.overlays.openModal(explanationPage, { item: this.item(), mode });
  }
}
