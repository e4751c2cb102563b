import { inject, Injectable } from '@angular/core';
import { of, switchMap, tap } from 'rxjs';

import { shippingAddressesPath, type ShippingAddress } from '../../../records/order';
import { SHIPPING_METHOD, type ShippingMethod } from '../../../records/shipping-method';
import { keptAddress } from '../../../rules/shipping';
import { AuthService } from '../auth/auth.service';
import { Database } from '../database/database.service';

/** The store's shipping methods, the customer's addresses, and what he has chosen of both for his order. */
@Injectable({ providedIn: 'root' })
export class ShippingService {
  private readonly database = inject(Database);

  shippingMethods: ShippingMethod[] = [];
  shippingAddresses: ShippingAddress[] = [];
  selectedShippingMethod: ShippingMethod | null = null;
  selectedShippingAddress: ShippingAddress | null = null;

  constructor() {
    this.database.liveList<ShippingMethod>(SHIPPING_METHOD.path).subscribe((methods) => {
      this.shippingMethods = methods.sort((one, other) => one.index - other.index);
    });
    inject(AuthService)
      .account.pipe(
        tap(() => this.clearSelection()),
        switchMap((uid) => (uid ? this.database.liveList<ShippingAddress>(shippingAddressesPath(uid)) : of([]))),
      )
      .subscribe((addresses) => {
        this.shippingAddresses = addresses;
        this.selectedShippingAddress = keptAddress(addresses, this.selectedShippingAddress);
      });
  }

  clearSelection(): void {
    this.selectedShippingMethod = this.selectedShippingAddress = null;
  }

  returnShippingMethodFromId(smid: string | null): ShippingMethod | null {
    return this.shippingMethods.find(({ id }) => id === smid) ?? null;
  }
}
