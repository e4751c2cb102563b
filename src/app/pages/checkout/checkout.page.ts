import { Component, inject } from '@angular/core';
import { MenuController } from '@ionic/angular/menu-controller';

import { AuthService } from '../../services/auth/auth.service';
import { LocationService } from '../../services/location/location.service';
import { OpencloseService } from '../../services/openclose/openclose.service';
import { OrderService } from '../../services/order/order.service';

/** What the customer has put together, what he may still choose, and the two ways to order it. */
@Component({ standalone: false, templateUrl: './checkout.page.html' })
export class CheckoutPage {
  readonly order = inject(OrderService);
  readonly places = inject(LocationService);
  readonly menus = inject(MenuController);
  readonly auth = inject(AuthService);
  private readonly hours = inject(OpencloseService);

  get location() {
    return this.places.returnLocationObjectFromId(this.auth.chosenLocation);
  }

  /** Hours that are not known yet keep nobody from buying. */
  get isOpen(): boolean {
    return this.hours.open || !this.location?.applyOpeningHours;
  }
}
