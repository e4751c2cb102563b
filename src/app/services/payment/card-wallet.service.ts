import { inject, Injectable } from '@angular/core';
import { Capacitor } from '@capacitor/core';

import { AuthService } from '../auth/auth.service';
import { Overlays } from '../overlays/overlays.service';
import { browserWallet, phoneWallet } from '../overlays/windows';
import { UiFeedbackService } from '../uiFeedback/uiFeedback.service';
import { PaymentService } from './payment.service';

@Injectable({ providedIn: 'root' })
export class CardWalletService {
  private readonly overlays = inject(Overlays);
  private readonly payment = inject(PaymentService);
  private readonly ui = inject(UiFeedbackService);
  private readonly auth = inject(AuthService);

  /** The wallet of this device. Done when it has closed; a card that was added stands in `myPaymentSources` by then. */
  async openCardWallet(inputs: { manage?: boolean } = {}): Promise<void> {
    if (Capacitor.isNativePlatform()) {
      await this.overlays.openModal(phoneWallet, inputs);
    } else {
      await this.overlays.openModal(browserWallet, inputs);
    }
  }

  /** For what only people with a saved card may send: whoever has none is led to his wallet until he has one, or gives up. */
  async ensureCard(message: string | null): Promise<boolean> {
    const { uid } = this.auth;
    while (!(await this.ui.busy(this.hasCard()))) {
      if ((await this.ui.ask('Add Card', null, ['Cancel', 'Add Card'], message)) !== 'Add Card') return false;
      await this.openCardWallet();
      if (uid !== this.auth.uid) return false;
    }
    return true;
  }

  private hasCard(): Promise<boolean> {
    return this.payment.checkPaymentMethod().then(
      () => true,
      () => false,
    );
  }
}
