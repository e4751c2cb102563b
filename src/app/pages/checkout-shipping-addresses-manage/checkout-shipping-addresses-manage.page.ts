import { Component, inject, input, OnInit } from '@angular/core';

import { CHECKOUT_SETTINGS, type CheckoutSettings, type ShippingAddressConfig } from '../../../records/checkout-settings';
import { blankShippingAddress, shippingAddressesPath, type ShippingAddress } from '../../../records/order';
import type { Position } from '../../../rules/locations';
import { AuthService } from '../../services/auth/auth.service';
import { Database } from '../../services/database/database.service';
import { devicePosition } from '../../services/device/position';
import { LocationService } from '../../services/location/location.service';
import { modalResult } from '../../services/overlays/modal-result';
import { Overlays } from '../../services/overlays/overlays.service';
import { UiFeedbackService } from '../../services/uiFeedback/uiFeedback.service';

/** The typed fields, each under the switch that shows it. */
const FIELDS = [
  { shown: 'name', label: 'Name', placeholder: 'name', field: 'recipientName', fill: 'name' },
  { shown: 'co', label: 'C/O', placeholder: 'co', field: 'co', fill: 'address-line2' },
  { shown: 'address', label: 'Address', placeholder: 'address', field: 'streetAddress', fill: 'street-address' },
  { shown: 'city', label: 'City', placeholder: 'city', field: 'city', fill: 'address-level2' },
  { shown: 'postcode', label: 'Postcode', placeholder: 'postcode', field: 'postcode', fill: 'postal-code' },
] as const;

/** One of the customer's addresses. Staff decide which fields there are. It answers "add" with the id of a new one. */
@Component({ standalone: false, templateUrl: './checkout-shipping-addresses-manage.page.html' })
export class CheckoutShippingAddressesManagePage implements OnInit {
  private readonly database = inject(Database);
  private readonly auth = inject(AuthService);
  private readonly overlays = inject(Overlays);
  private readonly ui = inject(UiFeedbackService);
  readonly countries = inject(LocationService).countryList;

  readonly mode = input<'add' | 'edit'>('add');
  readonly subjectAddress = input<ShippingAddress>();
  readonly result = modalResult<{ id: string }, 'add'>();

  address = blankShippingAddress();
  /** Chosen once: a second tap, while the form closes, stores the same address. */
  private readonly newId = this.database.newId();
  config: ShippingAddressConfig | null = null;

  async ngOnInit(): Promise<void> {
    const subject = this.mode() === 'edit' && this.subjectAddress();
    if (subject) this.address = { ...subject };
    const settings = await this.database.read<CheckoutSettings>(CHECKOUT_SETTINGS.path).catch(() => null);
    this.config = settings?.shippingAddressConfig ?? null;
    if (!subject) this.address = blankShippingAddress(this.config);
  }

  get fields() {
    return FIELDS.filter(({ shown }) => this.config?.[shown]);
  }

  /** A default country may be stored in small letters. */
  readonly sameCountry = (one: string | null, other: string | null): boolean => one?.toLowerCase() === other?.toLowerCase();

  async inputLocation(): Promise<void> {
    const way = await this.ui.ask('Location', null, ['Cancel', 'GPS', 'Choose'], 'Choose location?');
    const point = way === 'GPS' ? await this.position() : way === 'Choose' ? await this.pick() : null;
    if (point) this.address.location = `${point.lat},${point.lng}`;
  }

  private async position(): Promise<Position | null> {
    try {
      return await this.ui.busy(devicePosition({ timeout: 30_000 }));
    } catch (error) {
      console.error(error);
      const failed = 'Failed to fetch gps location. Ensure you have granted this app permission.';
      await this.ui.presentToastWithOptions(failed, true, 'Ok');
      return null;
    }
  }

  private async pick(): Promise<Position | undefined> {
    const picked = await this.overlays.openModal(() =>
      import('../form-item-location-picker/form-item-location-picker.page').then((m) => m.FormItemLocationPickerPage),
    );
    return picked?.data;
  }

  addShippingAddress(): void {
    const { newId: id } = this;
    this.finish((path) => this.database.add(path, this.address, id), id);
  }

  editShippingAddress = (): void => this.finish((path) => this.database.replace(`${path}/${this.address.id}`, this.address));

  async deleteShippingAddress(): Promise<void> {
    if (await this.ui.confirmDelete('address')) this.finish((path) => this.database.remove(`${path}/${this.address.id}`));
  }

  /** The form closes at once, since the lists show the write already; only a refusal is told. */
  private finish(write: (path: string) => Promise<unknown>, added?: string): void {
    if (this.auth.uid) void this.ui.report(write(shippingAddressesPath(this.auth.uid)));
    void (added ? this.result.close('add', { id: added }) : this.result.close());
  }
}
