import { inject, Injectable } from '@angular/core';
import { distinctUntilChanged, of, switchMap } from 'rxjs';

import { CartItem, cartPath } from '../../../records/order';
import { cartTotals, type Totals } from '../../../rules/totals';
import { AuthService } from '../auth/auth.service';
import { Database } from '../database/database.service';

/** The cart: a visitor's in memory, that of a signed-in user stored. */
@Injectable({ providedIn: 'root' })
export class OrderService implements Totals {
  private readonly database = inject(Database);

  cart: CartItem[] = [];
  discount = 0;
  shipping = 0;
  total = 0;
  gst = 0;

  constructor() {
    inject(AuthService)
      .user.pipe(
        distinctUntilChanged((before, now) => before?.uid === now?.uid),
        switchMap((user) => (user ? this.database.liveList<CartItem>(cartPath(user.uid)) : of([]))),
      )
      .subscribe((cart) => {
        this.cart = cart;
        this.calculateTotal();
      });
  }

  calculateTotal(): void {
    Object.assign(this, cartTotals(this.cart, null, null));
  }
}
