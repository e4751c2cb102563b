import { Component, inject } from '@angular/core';
import { ActivatedRoute } from '@angular/router';

import { CHECKOUT_SETTINGS, type CheckoutSettings } from '../../../records/checkout-settings';
import { settingsEditor } from '../../components/settings-editor/settings-editor';
import { GroupsService } from '../../services/groups/groups.service';

const SECTIONS = ['surchages', 'tips', 'ordering', 'order-status', 'shipping-detail', 'invoice', 'instore-payment'] as const;

/** The configuration of the store in seven sections. The address names one of them, or none for all. */
@Component({ standalone: false, templateUrl: './checkout-settings.page.html' })
export class CheckoutSettingsPage {
  readonly groups = inject(GroupsService);
  readonly checkoutSettingsParam = inject(ActivatedRoute).snapshot.paramMap.get('cst');
  readonly missing = this.checkoutSettingsParam !== null && !SECTIONS.some((section) => this.shows(section));
  readonly settings = settingsEditor(CHECKOUT_SETTINGS);
  readonly everybody = { id: 'all', name: 'all' };
  newPaymentMethod: string | null = null;
  newTipSuggestion: number | null = null;

  shows(section: (typeof SECTIONS)[number]): boolean {
    return this.checkoutSettingsParam === null || this.checkoutSettingsParam === section;
  }

  /** Older records hold numbers. */
  digits(stored: string | number | null): string | null {
    return stored === null ? null : String(stored);
  }

  /** With what stands in the fields and has not been added. */
  updateSettings(): Promise<boolean> {
    this.addTipSuggestion(this.settings.record);
    this.addInstorePaymentMethod(this.settings.record);
    return this.settings.save(['Saved', 'Saved checkout settings.']);
  }

  addTipSuggestion({ tipSuggestions }: CheckoutSettings): void {
    if (this.newTipSuggestion && this.newTipSuggestion > 0) tipSuggestions.push(this.newTipSuggestion);
    this.newTipSuggestion = null;
  }

  addInstorePaymentMethod({ instorePaymentMethods }: CheckoutSettings): void {
    if (this.newPaymentMethod) instorePaymentMethods.push(this.newPaymentMethod.toLowerCase());
    this.newPaymentMethod = null;
  }
}
