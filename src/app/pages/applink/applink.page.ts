import { Component, inject } from '@angular/core';

import { AuthService } from '../../services/auth/auth.service';
import { Device } from '../../services/device/device.service';
import { logged } from '../../services/logged';
import { ZuvoService } from '../../services/zuvo/zuvo.service';

/** Where the app's short addresses lead: the ways to get the app. */
@Component({
  standalone: false,
  templateUrl: './applink.page.html',
  styles: `
    ion-card-content {
      padding: 12px 10px 4px;
    }
    h1 {
      margin-bottom: 4px;
      font-weight: 600;
    }
    .badge {
      flex: 0 1 200px;
      min-width: 0;
      margin: 8px 14px 8px 0;
    }
    .disabled {
      opacity: 0.6;
    }
  `,
})
export class ApplinkPage {
  readonly zuvo = inject(ZuvoService);
  readonly auth = inject(AuthService);
  private readonly device = inject(Device);
  loading = true;

  constructor() {
    void logged(this.zuvo.awaitConfig()).then(() => (this.loading = false));
  }

  open(address: string | null, available: boolean | undefined): void {
    if (available && address) void this.device.openWindow(address);
  }
}
