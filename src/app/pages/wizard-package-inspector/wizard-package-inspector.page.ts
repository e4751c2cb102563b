import { Component, computed, inject, input, signal } from '@angular/core';

import type { BookableWeeklyRecurranceConfig } from '../../../records/bookable';
import type { PlanInterval } from '../../../records/payment';
import type { PlatformAsset, SubscribableConfig } from '../../../records/maker-asset';
import { isConfigured, isFilled, isRecurring } from '../../../rules/asset-import';
import { modalResult } from '../../services/overlays/modal-result';
import { Overlays } from '../../services/overlays/overlays.service';
import type { Option } from '../../services/uiFeedback/uiFeedback.service';

const INTERVALS: Option<PlanInterval>[] = [
  { value: 'month', label: 'monthly' },
  { value: 'week', label: 'weekly' },
  { value: 'day', label: 'daily' },
  { value: 'year', label: 'yearly' },
];

const helper = () =>
  import('../wizard-inspector-helper/wizard-inspector-helper.component').then((file) => file.WizardInspectorHelperComponent);

/** Asks for what an asset needs before it can be installed. The answers go into the asset itself: the wizard follows them at once. */
@Component({
  standalone: false,
  templateUrl: './wizard-package-inspector.page.html',
  styleUrl: './wizard-package-inspector.page.scss',
})
export class WizardPackageInspectorPage {
  private readonly overlays = inject(Overlays);
  readonly zuvoAsset = input.required<PlatformAsset>();
  readonly result = modalResult();
  readonly isFilled = isFilled;
  readonly isConfigured = isConfigured;
  readonly recurring = computed(() => isRecurring(this.zuvoAsset()));
  readonly intervals = INTERVALS;
  readonly slide = signal(0);
  subjectSubscribableConfig = this.blankPrice();

  private blankPrice(): Pick<SubscribableConfig, 'interval'> & { price: number | null } {
    return { price: null, interval: 'week' };
  }

  private get last(): number {
    const { mergeFields, type } = this.zuvoAsset();
    return [mergeFields.length > 0, type === 'subscribable', this.recurring()].filter(Boolean).length + 1;
  }

  slideNext(): void {
    this.slide.update((place) => Math.min(place + 1, this.last));
  }

  slidePrev(): void {
    this.slide.update((place) => Math.max(place - 1, 0));
  }

  mergesConfigured(): boolean {
    return this.zuvoAsset().mergeFields.some(({ value }) => isFilled(value));
  }

  addSubscribableConfig(): void {
    const { price, interval } = this.subjectSubscribableConfig;
    if (!price) return;
    this.zuvoAsset().subscribableConfig = { price, interval };
    this.subjectSubscribableConfig = this.blankPrice();
  }

  clearSubscribableConfig(): void {
    this.zuvoAsset().subscribableConfig = null;
  }

  get classes(): BookableWeeklyRecurranceConfig[] {
    return (this.zuvoAsset().bookableConfigs ??= []); // older entries of the library have none
  }

  /** "mo,we,fr," */
  daysOf({ days }: BookableWeeklyRecurranceConfig): string {
    return days.map(({ day, selected }) => (selected ? `${day.slice(0, 2)},` : '')).join('');
  }

  async presentPopover(event: Event): Promise<void> {
    const answer = await this.overlays.openPopover(helper, {}, event);
    if (answer) this.classes.push(answer.data);
  }

  removeBookableConifg(place: number): void {
    this.classes.splice(place, 1);
  }

  completeConfiguration(): void {
    this.zuvoAsset().skip = false;
    void this.result.close();
  }
}
