/*
 * Collects the name, the days and the time of one weekly class over a few slides, and closes with
 * the finished rule. The hour and minute are kept apart from the rule until addClass joins them.
 * The template is expected to ask disableClass first, as addClass itself checks nothing.
 */
import { Component, inject, signal } from '@angular/core';

import { type BookableWeeklyRecurranceConfig, newWeeklyRule } from '../../../records/bookable';
import { GenerateIdService } from '../../services/generateId/generateId.service';
import { modalResult } from '../../services/overlays/modal-result';

/** From five in the morning to nine in the evening, as people say it. */
const HOURS = Array.from({ length: 17 }, (_, place) => {
  // Place 0 is 5 am, place 7 is 12 pm, place 8 turns 13 into 1 pm, and place 16 is 9 pm.
  const tfh = place + 5;
  const hs = String(tfh > 12 ? tfh - 12 : tfh);
  return { tfh, hs, half: tfh < 12 ? 'am' : 'pm' };
});
const MINUTES = ['00', '15', '30', '45'];
/**
 * The highest slide, counted from 0; both slide methods stay between 0 and this.
 */
const LAST = 3;

/** Builds one weekly class by taps, for staff who set up their business. */
@Component({
  standalone: false,
  templateUrl: './wizard-inspector-helper.component.html',
  styleUrl: './wizard-inspector-helper.component.scss',
})
export class WizardInspectorHelperComponent {
  private readonly ids = inject(GenerateIdService);
  readonly result = modalResult<BookableWeeklyRecurranceConfig, 'add'>();
  readonly hourSelections = HOURS;
  readonly minutesSelections = MINUTES;
  readonly last = LAST;
  readonly slide = signal(0);
  readonly subjectBookableWeeklyRecurranceConfig = { ...newWeeklyRule(), rewardEarner: false, rewardClaimable: false };
  hour: (typeof HOURS)[number] | null = null;
  minute: string | null = null;

  slideNext(): void {
    this.slide.update((place) => Math.min(place + 1, LAST));
  }

  slidePrev(): void {
    this.slide.update((place) => Math.max(place - 1, 0));
  }

  clearTime(): void {
    this.hour = this.minute = null;
  }

  disableClass(): boolean {
    const { name, days } = this.subjectBookableWeeklyRecurranceConfig;
    // The minute is a text, so '00' counts as chosen, where the number 0 would count as missing.
    return !this.hour || !this.minute || !name || !days.some(({ selected }) => selected);
  }

  addClass(): void {
    // Uses the 24-hour value, not the spoken one: 1 pm with '30' gives '13:30', and 9 am with '00'
    // gives '9:0'.
    const startTime = `${this.hour?.tfh}:${Number(this.minute)}`;
    // The id is made on adding, and the rule is copied so that both values go into the result
    // alone.
    void this.result.close('add', { ...this.subjectBookableWeeklyRecurranceConfig, id: this.ids.generatePushID(), startTime });
  }
}
