/*
 * Lets staff choose when a question is asked, where each choice stands for a pair of deciding
 * question and required answer. The pairs become string keys for the select row, and a chosen key
 * is looked up among the same pairs to write both fields onto the item.
 */
import { Component, input } from '@angular/core';

import type { FormItem } from '../../../records/form-item';
import { type Condition, conditionsFor, conditionText, conditionWarning, deciderOf, isWritten } from '../../../rules/form-building';

const ALWAYS: Condition = { conditionalItemId: null, conditionalRequiredValue: null };

/** When a question is asked: a choice of whole sentences. Where customers write the answer that decides, staff write it here. */
@Component({
  selector: 'app-item-condition',
  standalone: false,
  template: `
    @let it = item();
    <app-select-row label="Ask this" [options]="choices" [value]="keyOf(it)" (valueChange)="choose($event)" />
    @if (takesWords(it)) {
      <app-text-row label="These words" placeholder="exactly as they are written" [(value)]="it.conditionalRequiredValue" />
    }
    @if (warning(it, items()); as warning) {
      <app-warning-row>{{ warning }}</app-warning-row>
    }
  `,
})
export class ItemConditionComponent {
  readonly item = input.required<FormItem>();
  readonly items = input.required<readonly FormItem[]>();
  readonly warning = conditionWarning;

  /** One that is stored already stays among them, whether it can be met or not. */
  get conditions(): Condition[] {
    const found = [ALWAYS, ...conditionsFor(this.item(), this.items())];
    const isListed = found.some((condition) => this.keyOf(condition) === this.keyOf(this.item()));
    return isListed ? found : [...found, this.item()];
  }

  get choices() {
    return this.conditions.map((condition) => ({ value: this.keyOf(condition), label: conditionText(condition, this.items()) }));
  }

  choose(key: string): void {
    // Takes just the two condition fields, since the match can be a whole question. An unknown key
    // falls back to ALWAYS and clears both.
    const { conditionalItemId, conditionalRequiredValue } = this.conditions.find((condition) => this.keyOf(condition) === key) ?? ALWAYS;
    Object.assign(this.item(), { conditionalItemId, conditionalRequiredValue });
  }

  keyOf(condition: Condition): string {
    const { conditionalItemId: id, conditionalRequiredValue: answer } = condition;
    // Free words enter the key as true, so typing does not change which choice is selected: "Yes"
    // and "Yes, a bit" after q1 both give ["q1",true]. A fixed option gives ["q1","Yes"].
    return id ? JSON.stringify([id, this.takesWords(condition) || answer]) : '';
  }

  takesWords(condition: Condition): boolean {
    const decider = deciderOf(condition, this.items());
    // Null asks for no particular words; an empty string still counts as words, so the text row
    // stays.
    return !!decider && condition.conditionalRequiredValue !== null && isWritten(decider);
  }
}
