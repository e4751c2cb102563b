import { inject, Injectable } from '@angular/core';
import { distinctUntilChanged, of, switchMap } from 'rxjs';

import { CartItem, cartPath, CartProduct } from '../../../records/order';
import { isSameLine, newLine, withQuantity } from '../../../rules/cart';
import { cartTotals, type Totals } from '../../../rules/totals';
import { AuthService } from '../auth/auth.service';
import { Database } from '../database/database.service';
import { UiFeedbackService } from '../uiFeedback/uiFeedback.service';

/** The cart: a visitor's in memory, that of a signed-in user stored. */
@Injectable({ providedIn: 'root' })
export class OrderService implements Totals {
  private readonly database = inject(Database);
  private readonly auth = inject(AuthService);
  private readonly ui = inject(UiFeedbackService);

  cart: CartItem[] = [];
  discount = 0;
  shipping = 0;
  total = 0;
  gst = 0;

  constructor() {
    this.auth.user
      .pipe(
        distinctUntilChanged((before, now) => before?.uid === now?.uid),
        switchMap((user) => (user ? this.database.liveList<CartItem>(cartPath(user.uid)) : of([]))),
      )
      .subscribe((cart) => {
        this.cart = cart;
        this.calculateTotal();
      });
  }

  /** Adds a product with its chosen options; an equal line takes the quantity instead. */
  async addToOrder(product: CartProduct, quantity = 1, toggleCart = true): Promise<void> {
    const line = newLine(product, quantity);
    const equal = this.cart.find((other) => isSameLine(other, line));
    const raised = equal && withQuantity(equal, equal.quantity + quantity);
    const { uid } = this.auth;
    if (uid && raised) await this.database.update(`${cartPath(uid)}/${raised.id}`, { quantity: raised.quantity, price: raised.price });
    else if (uid) await this.database.add(cartPath(uid), line);
    else {
      this.cart = raised ? this.cart.map((other) => (other === equal ? raised : other)) : [...this.cart, line];
      this.calculateTotal();
    }
    if (toggleCart) this.ui.utilityMode = 'cart';
  }

  calculateTotal(): void {
    Object.assign(this, cartTotals(this.cart, null, null));
  }
}
