import { inject, Injectable } from '@angular/core';

import type { Order } from '../../../records/order';
import { AuthService } from '../auth/auth.service';

/** Hands a record from the list it was tapped in to the page that shows it. The next user of the device gets nothing of it. */
@Injectable({ providedIn: 'root' })
export class UserDetailService {
  selectedOrder: Order | null = null;

  constructor() {
    inject(AuthService).account.subscribe(() => (this.selectedOrder = null));
  }
}
