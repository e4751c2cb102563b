import { inject, Injectable } from '@angular/core';
import { MenuController } from '@ionic/angular/menu-controller';

import { AuthService } from '../auth/auth.service';
import { ThemeService } from './theme.service';

const DEVICES = {
  phone: { log: 'emulate phone', around: '#333' },
  tablet: { log: 'emulate tablet', around: '#333' },
  full: { log: 'web display', around: '#fff' },
} as const;

/** Shows staff at a computer how the app looks on a phone or a tablet. */
@Injectable({ providedIn: 'root' })
export class EmulationService {
  private readonly theme = inject(ThemeService);
  private readonly auth = inject(AuthService);
  private readonly menus = inject(MenuController);

  /** `split`: the navigation bar keeps its switch for the side menus; without it they close. */
  async show(device: keyof typeof DEVICES, { split }: { split: boolean }): Promise<void> {
    await this.menus.close('start');
    const { log, around } = DEVICES[device];
    console.debug(log);
    for (const service of [this.auth, this.theme]) {
      service.emulatePhone = device === 'phone';
      service.emulateTablet = device === 'tablet';
    }
    this.theme.defaults = { ...this.theme.defaults, booleansplittoggle: split };
    if (!split) this.theme.splitDisabled = true;
    document.body.style.background = around;
  }
}
