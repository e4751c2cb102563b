import { inject } from '@angular/core';

import type { Bookable, BookableWeeklyRecurranceConfig } from '../../../records/bookable';
import { type Classes, convertedToRule, OLD_CLASSES, withEditedRule, withNewRule, withoutRule } from '../../../rules/class-dates';
import type { Entries } from '../../components/entries/entry-list';
import { BookablesService } from '../../services/bookables/bookables.service';
import { Overlays } from '../../services/overlays/overlays.service';
import { UiFeedbackService } from '../../services/uiFeedback/uiFeedback.service';

type Rule = BookableWeeklyRecurranceConfig;

const ANSWERS = { 'Reconcile Old Items': 'reconcile', 'Retain Old Items': 'retain', 'Delete Old Items': 'delete' } as const;

/** The weekly rules in a bookable's editor. Whatever happens to them happens to their dated classes too. */
export class ClassRules implements Entries<Rule> {
  private readonly overlays = inject(Overlays);
  private readonly bookables = inject(BookablesService);
  private readonly ui = inject(UiFeedbackService);

  constructor(private readonly bookable: Bookable) {}

  get list(): Rule[] {
    return this.bookable.recurranceConfigs;
  }

  /** The place of an item's rule, as staff count: from 1. Null when the rule is gone. */
  numberOf(configId: string | null): number | null {
    return this.list.findIndex(({ id }) => id === configId) + 1 || null;
  }

  /** "mo,we,fr," */
  daysOf = ({ days }: Rule): string => days.map(({ day, selected }) => (selected ? `${day.slice(0, 2)},` : '')).join('');

  async add(): Promise<void> {
    const answer = await this.overlays.openModal(ruleEditor, { mode: 'add' });
    if (!answer) return;
    const made = this.bookables.returnRecurrancesFromRecConfigArray([answer.data]);
    this.classes = withNewRule(this.classes, answer.data, made);
  }

  async edit(place: number): Promise<void> {
    const config = this.list[place];
    const answer = await this.overlays.openModal(ruleEditor, { mode: 'edit', config });
    const now = this.placeOf(config);
    if (!answer || now < 0) return;
    const zones = this.bookables.zonesOf(this.bookable);
    const { classes, moves } = withEditedRule(this.classes, now, answer.data, zones, new Date(), this.bookables.newId);
    this.classes = classes;
    if (!moves.size) return;
    const said = `Your rule change has removed or changed start/end times for ${moves.size} bookable items previously created by the rule.`;
    const question =
      'Would you like to delete those items automatically or retain them and create the new items aswell. or reconcile to adjust the old items to the new times.';
    const answers = Object.keys(ANSWERS) as (keyof typeof ANSWERS)[];
    const chosen = (await this.ui.ask('Rule Items', null, answers, `${said}\n\n${question}`)) ?? 'Retain Old Items';
    this.classes = { ...this.classes, items: OLD_CLASSES[ANSWERS[chosen]](this.classes.items, moves) };
  }

  async remove(place: number): Promise<void> {
    const rule = this.list[place];
    const answers = ['Cancel', 'Delete Rule Only', 'Delete Rule & Items'] as const;
    const chosen = await this.ui.ask('Delete Rule', null, answers, 'Choose from the following rule deletion options.');
    const now = this.placeOf(rule);
    if (chosen && chosen !== 'Cancel' && now >= 0) this.classes = withoutRule(this.classes, now, chosen === 'Delete Rule & Items');
  }

  /** Makes a class by hand weekly, by the clocks of its location. */
  convert(itemId: string, zone: string): void {
    this.classes = convertedToRule(this.classes, itemId, zone, new Date(), this.bookables.newId);
  }

  /** Others may have changed the list while a dialog was open. */
  private readonly placeOf = (rule: Rule) => this.list.findIndex((each) => each === rule || (!!each.id && each.id === rule.id));

  private get classes(): Classes {
    return { rules: this.list, items: this.bookable.recurringOptions.bookableItems };
  }

  private set classes({ rules, items }: Classes) {
    this.bookable.recurranceConfigs = rules;
    this.bookable.recurringOptions.bookableItems = items;
  }
}

const ruleEditor = () =>
  import('../bookable-weekly-recurrance-config-crud/bookable-weekly-recurrance-config-crud.page').then(
    (file) => file.BookableWeeklyRecurranceConfigCrudPage,
  );
