import { inject, Injectable } from '@angular/core';
import { map, of, switchMap, tap } from 'rxjs';

import { shippingAddressesPath, type ShippingAddress } from '../../../records/order';
import { SHIPPING_METHOD, type ShippingMethod } from '../../../records/shipping-method';
import { byIndex } from '../../../rules/by-index';
import { defaultAddress, keptAddress } from '../../../rules/shipping';
import { AuthService } from '../auth/auth.service';
import { Database } from '../database/database.service';
import { Overlays } from '../overlays/overlays.service';
import { addressForm } from '../overlays/windows';
import { UiFeedbackService } from '../uiFeedback/uiFeedback.service';

/** The store's shipping methods, the customer's addresses, and what he has chosen of both for his order. */
@Injectable({ providedIn: 'root' })
export class ShippingService {
  private readonly database = inject(Database);
  private readonly auth = inject(AuthService);
  private readonly overlays = inject(Overlays);
  private readonly ui = inject(UiFeedbackService);

  shippingMethods: ShippingMethod[] = [];
  /** Until the methods have arrived. */
  loading = true;
  shippingAddresses: ShippingAddress[] = [];
  loadingAddresses = true;
  selectedShippingMethod: ShippingMethod | null = null;
  selectedShippingAddress: ShippingAddress | null = null;

  constructor() {
    this.database.liveList<ShippingMethod>(SHIPPING_METHOD.path).subscribe((methods) => {
      this.shippingMethods = byIndex(methods);
      this.loading = false;
    });
    this.auth.account
      .pipe(
        tap(() => {
          this.shippingAddresses = [];
          this.loadingAddresses = true;
          this.clearSelection();
        }),
        switchMap((uid) =>
          (uid ? this.database.liveList<ShippingAddress>(shippingAddressesPath(uid)) : of([])).pipe(
            map((addresses, change) => ({ addresses, change })),
          ),
        ),
      )
      .subscribe(({ addresses, change }) => {
        this.shippingAddresses = addresses;
        this.loadingAddresses = false;
        this.selectedShippingAddress = change
          ? keptAddress(addresses, this.selectedShippingAddress)
          : (this.selectedShippingAddress ?? defaultAddress(addresses));
      });
  }

  /**
   * The address that is chosen from the start, and at once where the customer has picked no other. Marks of others go with it, each by a write of
   * its own: one may have been deleted.
   */
  async setDefault(address: ShippingAddress): Promise<void> {
    const { uid } = this.auth;
    if (!uid) return;
    const isPicked = this.selectedShippingAddress?.default === false;
    const changed = this.shippingAddresses.filter((each) => each.default !== (each.id === address.id));
    const marks = changed.map(({ id }) => this.database.update(`${shippingAddressesPath(uid)}/${id}`, { default: id === address.id }));
    const isSet = await this.ui.report(Promise.all(marks), ['Set Default', 'Default Shipping Address Set', 'Shipping Address']);
    if (isSet && !isPicked) this.selectAddress(address.id as string);
  }

  /** A new address, which is chosen at once, or one of the saved ones. */
  async editAddress(address?: ShippingAddress): Promise<void> {
    const answer = await this.overlays.openModal(addressForm, address ? { mode: 'edit', subjectAddress: address } : { mode: 'add' });
    this.selectAddress(answer?.data.id);
  }

  /** An order that is picked up keeps the address of its location. */
  selectAddress(id: string | undefined): void {
    const address = this.shippingAddresses.find((saved) => saved.id === id);
    if (address && this.selectedShippingMethod?.requiresAddress !== false) this.selectedShippingAddress = address;
  }

  clearSelection(): void {
    this.selectedShippingMethod = this.selectedShippingAddress = null;
  }

  returnShippingMethodFromId(smid: string | null): ShippingMethod | null {
    return this.shippingMethods.find(({ id }) => id === smid) ?? null;
  }
}
