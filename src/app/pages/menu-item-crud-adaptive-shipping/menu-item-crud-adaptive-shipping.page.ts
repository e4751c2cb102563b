import { Component, inject, input, linkedSignal } from '@angular/core';

import type { AdaptiveShippingObject, Product } from '../../../records/product';
import { AuthService } from '../../services/auth/auth.service';
import { LocationService } from '../../services/location/location.service';
import { modalResult } from '../../services/overlays/modal-result';
import { ShippingService } from '../../services/shipping/shipping.service';

const blank = (locationId = ''): AdaptiveShippingObject => ({ locationId, shippingMethodId: '', price: 0 });

/** What a product adds to the price of each shipping method. */
@Component({ standalone: false, templateUrl: './menu-item-crud-adaptive-shipping.page.html' })
export class MenuItemCrudAdaptiveShippingPage {
  readonly places = inject(LocationService);
  readonly shipping = inject(ShippingService);

  readonly product = input<Pick<Product, 'title' | 'adaptiveShipping'>>();
  readonly result = modalResult<AdaptiveShippingObject[]>();
  readonly adaptiveShippingObjects = linkedSignal(() => structuredClone(this.product()?.adaptiveShipping ?? []));

  mode: 'manage' | 'crud' = 'manage';
  subjectAdaptiveShippingObject = blank(inject(AuthService).userObject?.activeLocation ?? '');
  /** The place of the entry in the form; null while it is a new one. */
  editingIndex: number | null = null;

  loadAdaptiveShippingObjectEdit(entry: AdaptiveShippingObject, place: number): void {
    this.subjectAdaptiveShippingObject = { ...entry };
    this.editingIndex = place;
    this.mode = 'crud';
  }

  addAdaptiveShippingObject(): void {
    this.change((list) => list.push(this.subjectAdaptiveShippingObject));
  }

  editAdaptiveShippingObject(): void {
    this.change((list) => list.splice(this.editingIndex ?? list.length, 1, this.subjectAdaptiveShippingObject));
  }

  deleteAdaptiveShippingObject(): void {
    this.change((list) => list.splice(this.editingIndex ?? list.length, 1));
  }

  private change(edit: (list: AdaptiveShippingObject[]) => unknown): void {
    edit(this.adaptiveShippingObjects());
    this.subjectAdaptiveShippingObject = blank();
    this.editingIndex = null;
    this.mode = 'manage';
  }

  returnAdaptiveShippingObjects(): void {
    void this.result.close('save', this.adaptiveShippingObjects());
  }
}
