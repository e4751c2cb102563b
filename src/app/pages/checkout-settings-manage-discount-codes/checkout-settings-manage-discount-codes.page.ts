import { Component, inject } from '@angular/core';
import { toSignal } from '@angular/core/rxjs-interop';
import { ActivatedRoute } from '@angular/router';
import { NavController } from '@ionic/angular/nav-controller';
import { map } from 'rxjs';

import { CHECKOUT_SETTINGS } from '../../../records/checkout-settings';
import type { DiscountCode } from '../../../records/discount-code';
import { settingsEditor } from '../../components/settings-editor/settings-editor';
import { STAYS } from '../../services/unsaved/unsaved.service';
import { UiFeedbackService } from '../../services/uiFeedback/uiFeedback.service';

/** The discount codes of the store, of the bookings, or all of them, with the switches that let customers type one. */
@Component({ standalone: false, templateUrl: './checkout-settings-manage-discount-codes.page.html' })
export class CheckoutSettingsManageDiscountCodesPage {
  private readonly ui = inject(UiFeedbackService);
  private readonly nav = inject(NavController);
  readonly settings = settingsEditor(CHECKOUT_SETTINGS);
  readonly mode = toSignal(inject(ActivatedRoute).queryParamMap.pipe(map((asked) => asked.get('mode'))), { initialValue: null });

  /** With their places in the whole list. */
  returnRelevantCodes(): { code: DiscountCode; place: number }[] {
    const mode = this.mode();
    return this.settings.record.discountCodes
      .map((code, place) => ({ code, place }))
      .filter(({ code }) => !(mode === 'booking' ? code.onlyProduct : mode === 'store' ? code.onlyBookable : null));
  }

  save(): Promise<boolean> {
    return this.settings.save(['Saved', 'Saved discount codes']);
  }

  addCode(): void {
    void this.nav.navigateForward('/checkout/manager/discount/add', { info: STAYS });
  }

  async loadEditCode(place: number): Promise<void> {
    if (await this.ui.confirm('Edit code', 'Edit code?', 'Edit'))
      void this.nav.navigateForward(`/checkout/manager/discount/${place}`, { info: STAYS });
  }
}
