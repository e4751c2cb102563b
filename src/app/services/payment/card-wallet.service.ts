import { inject, Injectable } from '@angular/core';
import { Capacitor } from '@capacitor/core';

import { Overlays } from '../overlays/overlays.service';

@Injectable({ providedIn: 'root' })
export class CardWalletService {
  private readonly overlays = inject(Overlays);

  /** The wallet of this device. Done when it has closed; a card that was added stands in `myPaymentSources` by then. */
  async openCardWallet(inputs: { manage?: boolean } = {}): Promise<void> {
    if (Capacitor.isNativePlatform()) {
      await this.overlays.openModal(
        () => import('../../pages/card-manager-cordova/card-manager-cordova.page').then((m) => m.CardManagerCordovaPage),
        inputs,
      );
    } else {
      await this.overlays.openModal(
        () => import('../../pages/card-manager-web/card-manager-web.page').then((m) => m.CardManagerWebPage),
        inputs,
      );
    }
  }
}
