import { afterNextRender, Component, computed, input, model, output } from '@angular/core';

import type { FormItem } from '../../../records/form-item';
import type { FormSubmission } from '../../../records/form-submission';
import { lacksAnswers, mayGoOn, pictureIn, shownItems, slideOf, summaryIcon } from '../../../rules/answers';
import { summaryText } from '../../../rules/date-answer';
import { limitTexts, NO_LIMITS } from '../../../rules/submissions';
import { fetchHelpers } from './helpers';

/** The first questions come before what later ones need. */
const CALM = 1_000;

/**
 * A whole form to fill, as a list or as slides, with its buttons. The answers go into the submission's copy of the form; what becomes of them
 * is up to the page, whose own buttons stand below them.
 */
@Component({
  selector: 'app-form-sheet',
  standalone: false,
  templateUrl: './form-sheet.component.html',
  styleUrl: './form-sheet.component.scss',
})
export class FormSheetComponent {
  readonly submission = input.required<FormSubmission>();
  readonly reached = input(NO_LIMITS);
  /** For who may not store the answers. */
  readonly readOnly = input(false);
  /** The slide on show: the introduction, the questions that are asked, the summary. A double tap leads on by one. */
  readonly place = model(0);
  /** Whether a list shows all words of its questions. */
  readonly showDetail = model(false);
  /** What stands on the form was typed at an earlier visit. */
  readonly resumed = input(false);
  /** The answers shall go. */
  readonly again = output();
  /** "Save" of a form that can be finished later. */
  readonly save = output();
  /** The button that ends the form. */
  readonly send = output();

  readonly limits = computed(() => limitTexts(this.submission(), this.reached(), new Date()));
  readonly shownItems = shownItems;
  readonly mayGoOn = mayGoOn;
  readonly summaryIcon = summaryIcon;
  readonly summaryText = summaryText;
  readonly pictureIn = pictureIn;

  constructor() {
    afterNextRender(() => setTimeout(() => fetchHelpers(this.submission().form.items), CALM));
  }

  disableSubmit(): boolean {
    const { number, interval } = this.reached();
    return number || interval !== null || lacksAnswers(this.submission().form.items);
  }

  /** Long forms draw only what the next swipe can bring. */
  isNear(place: number): boolean {
    return Math.abs(place - this.place()) < 2;
  }

  /** The keyboard's own button leads on like the one below the question. */
  enter({ target }: Event, item: FormItem, next: number): void {
    if (!(target instanceof HTMLInputElement) || !mayGoOn(item)) return;
    target.blur();
    this.place.set(next);
  }

  toItem(item: FormItem): void {
    this.place.set(slideOf(item, this.submission().form.items) ?? this.place());
  }

  /** A record has no drafts: its form ends with being saved. */
  act(reached: 'save' | 'submit'): void {
    if (reached === 'save' && !this.submission().form.object) this.save.emit();
    else this.send.emit();
  }
}
