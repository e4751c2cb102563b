import { Component, inject } from '@angular/core';

import type { ShippingAddress } from '../../../records/order';
import type { ShippingMethod } from '../../../records/shipping-method';
import { adaptivePrice, offeredMethods, pickupAddress } from '../../../rules/shipping';
import { AuthService } from '../../services/auth/auth.service';
import { GroupsService } from '../../services/groups/groups.service';
import { LocationService } from '../../services/location/location.service';
import { OrderService } from '../../services/order/order.service';
import { modalResult } from '../../services/overlays/modal-result';
import { ShippingService } from '../../services/shipping/shipping.service';

/** How the order is to reach the customer, and where. The choice lives in the shipping service, so nothing is answered. */
@Component({ standalone: false, templateUrl: './checkout-shipping-selections.page.html' })
export class CheckoutShippingSelectionsPage {
  readonly shipping = inject(ShippingService);
  readonly order = inject(OrderService);
  private readonly groups = inject(GroupsService);
  private readonly auth = inject(AuthService);
  private readonly places = inject(LocationService);
  readonly result = modalResult();

  get methods(): ShippingMethod[] {
    const { selectedShippingMethod: chosen, shippingMethods } = this.shipping;
    return chosen ? [chosen] : offeredMethods(shippingMethods, (id) => this.groups.checkIfUserIsInGroup(id));
  }

  /** Choosing a method hides the others: the arrow keys only lead from one to the next, and the space bar chooses. */
  lookAround(event: KeyboardEvent): void {
    const step = { ArrowDown: 1, ArrowRight: 1, ArrowUp: -1, ArrowLeft: -1 }[event.key];
    if (!step) return;
    event.stopPropagation();
    event.preventDefault();
    const choices = [...(event.currentTarget as HTMLElement).querySelectorAll<HTMLIonRadioElement>('ion-radio:not(.radio-disabled)')];
    choices.at((choices.indexOf(event.target as HTMLIonRadioElement) + step) % choices.length)?.focus();
  }

  /** What the products ask for this method, whether or not that will be charged. */
  estimate = (method: ShippingMethod): number | null => adaptivePrice(method, this.order.cart);

  /** An order that is picked up goes to the customer's location. One that is sent needs an address that he picks himself. */
  selectMethod(method: ShippingMethod | null): void {
    this.shipping.selectedShippingMethod = method;
    if (method) this.shipping.selectedShippingAddress = method.requiresAddress ? null : this.noShippingAddress();
    this.order.calculateTotal();
  }

  private noShippingAddress(): ShippingAddress {
    const location = this.places.returnLocationObjectFromId(this.auth.getCurrentActiveLocationLid());
    return pickupAddress(this.auth.userObject, location);
  }

  selectAddress = (id: string): void => this.shipping.selectAddress(id);
}
