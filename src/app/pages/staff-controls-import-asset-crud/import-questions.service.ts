import { inject, Injectable } from '@angular/core';

import type { BookableWeeklyRecurranceConfig } from '../../../records/bookable';
import type { PlanInterval } from '../../../records/payment';
import type { MergeConfig, MergeField, PlatformAsset, SubscribableConfig } from '../../../records/maker-asset';
import { isRecurring } from '../../../rules/asset-import';
import { typedNumber } from '../../../rules/typed-number';
import { Overlays } from '../../services/overlays/overlays.service';
import { type Option, UiFeedbackService } from '../../services/uiFeedback/uiFeedback.service';
import type { ImportAnswers } from '../../services/zuvo/asset-import.service';

const INTERVALS: Option<PlanInterval>[] = [
  { value: 'week', label: 'Weekly' },
  { value: 'month', label: 'Monthly' },
  { value: 'day', label: 'Daily' },
  { value: 'year', label: 'Yearly' },
];

/** Asks an importer for what an asset leaves open. Every answer is null when the question was closed. */
@Injectable({ providedIn: 'root' })
export class ImportQuestions {
  private readonly overlays = inject(Overlays);
  private readonly ui = inject(UiFeedbackService);

  async ask(asset: PlatformAsset): Promise<ImportAnswers | null> {
    const merges: MergeConfig[] = [];
    for (const field of asset.mergeFields) {
      const answer = await this.addMergeConfigAlert(field);
      if (!answer) return null;
      merges.push(answer);
    }
    const classes = isRecurring(asset) ? await this.addClasses() : [];
    const price = asset.type === 'subscribable' ? await this.addSubscribableConfig() : null;
    return asset.type === 'subscribable' && !price ? null : { merges, classes, price };
  }

  private async addMergeConfigAlert({ key, name, description, type }: MergeField): Promise<MergeConfig | null> {
    const header = `${name} merge`;
    if (type === 'boolean') {
      const ticked = await this.ui.chooseSeveral(header, [{ value: true, label: `${name} (true/false)` }], [], 'Ok', description);
      return ticked && { key, value: ticked.length > 0 };
    }
    if (type === 'number') {
      const value = await this.askNumber(header, description);
      return value === null ? null : { key, value };
    }
    if (type === 'string') {
      const typed = await this.ui.prompt(header, [{ name: 'value', placeholder: 'value' }], 'Ok', description);
      return typed && { key, value: typed['value'] ?? '' };
    }
    return (await this.ui.confirm(header, description, 'Ok')) ? { key, value: null } : null;
  }

  /** Asks again until a number is typed: it may be a price. */
  private async askNumber(header: string, message: string | null): Promise<number | null> {
    const typed = await this.ui.prompt(header, [{ name: 'value', placeholder: 'number' }], 'Ok', message);
    const number = typed && typedNumber(typed['value'], true);
    return Number.isNaN(number) ? this.askNumber(header, message) : number;
  }

  private async addClasses(): Promise<BookableWeeklyRecurranceConfig[]> {
    const rules: BookableWeeklyRecurranceConfig[] = [];
    while (await this.ui.confirm('Add Classes', 'Do you want to add another', 'Add', 'No')) {
      const answer = await this.overlays.openModal(ruleEditor, { mode: 'add' });
      if (answer) rules.push(answer.data);
    }
    return rules;
  }

  private async addSubscribableConfig(): Promise<SubscribableConfig | null> {
    const question = 'Select the payment interval for this subscribable?';
    const interval = await this.ui.choose('Subscribable', INTERVALS, 'week', 'Ok', question);
    if (!interval) return null;
    const price = await this.askNumber('Select price', 'Select the subscribable price?');
    return price === null ? null : { interval, price };
  }
}

const ruleEditor = () =>
  import('../bookable-weekly-recurrance-config-crud/bookable-weekly-recurrance-config-crud.page').then(
    (file) => file.BookableWeeklyRecurranceConfigCrudPage,
  );
