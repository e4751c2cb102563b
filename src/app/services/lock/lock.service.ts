import { inject, Injectable } from '@angular/core';
import { NavController } from '@ionic/angular/nav-controller';

import { FAILSAFE_LOCK_PATH, type FailsafeLock } from '../../../records/failsafe-lock';
import { AuthService } from '../auth/auth.service';
import { Database } from '../database/database.service';
import { Overlays } from '../overlays/overlays.service';
import { ThemeService } from '../theme/theme.service';

/** The remote lock takes everybody to its page, out of any dialog, and home again. */
@Injectable({ providedIn: 'root' })
export class LockService {
  private readonly database = inject(Database);
  private readonly theme = inject(ThemeService);
  private readonly overlays = inject(Overlays);
  private readonly auth = inject(AuthService);
  private readonly nav = inject(NavController);

  follow(): void {
    this.database.live<FailsafeLock>(FAILSAFE_LOCK_PATH).subscribe((lock) => {
      const wasLocked = this.theme.locked;
      this.theme.locked = lock?.state === true;
      if (this.theme.locked) {
        this.overlays.closeAll();
        void this.nav.navigateRoot('/locked');
      } else if (wasLocked) void this.auth.makeHome();
    });
  }
}
