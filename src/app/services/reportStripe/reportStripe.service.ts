import { inject, Injectable } from '@angular/core';

import type { ChargePage } from '../../../records/cloud-routes';
import type { ChargeRecord } from '../../../records/payment';
import { PaymentService } from '../payment/payment.service';
import { type ChargeKind, ChargeWindow, ofKind } from './charge-window';

/** The business's card income as the provider lists it, for the reports. What was loaded stays until the app closes. */
@Injectable({ providedIn: 'root' })
export class ReportStripeService {
  private readonly payment = inject(PaymentService);

  /** Every charge loaded so far, the newest first. */
  allCharges: ChargeRecord[] = [];
  allChargesLoading = false;
  allChargesLoaded = false;
  readonly windows: Record<ChargeKind, ChargeWindow> = {
    all: new ChargeWindow(),
    purchases: new ChargeWindow(),
    bookings: new ChargeWindow(),
    subscriptions: new ChargeWindow(),
  };
  /** The newest load of each list: pages of an older one are dropped. */
  private readonly loads = new Map<ChargeKind | 'everything', symbol>();

  get allSubscriptionFilteredChargesCreatedBetween(): ChargeRecord[] {
    return this.windows.subscriptions.charges;
  }

  async getAllCharges(): Promise<void> {
    this.allChargesLoading = true;
    const ask = (after?: string) => this.payment.listCharges(after);
    const end = await this.load(
      'everything',
      ask,
      (charges, first) => (this.allCharges = first ? charges : [...this.allCharges, ...charges]),
    );
    if (end === 'replaced') return;
    this.allChargesLoading = false;
    this.allChargesLoaded = end === 'complete';
  }

  /** Fills the window of one kind from charges that are there already. */
  filterAllChargesTimeRestricted(charges: readonly ChargeRecord[], start: Date, end: Date, kind: ChargeKind): void {
    if (kind === 'all' || !(kind in this.windows)) return;
    const inside = charges.filter(({ created }) => start.getTime() <= created * 1000 && created * 1000 <= end.getTime());
    Object.assign(this.windows[kind], { start, end, charges: ofKind(kind, inside) });
  }

  compute(kind: ChargeKind): void {
    this.windows[kind].compute();
  }

  reset(kind: ChargeKind): void {
    this.loads.delete(kind);
    this.windows[kind].reset();
  }

  /** One page after another. A page that fails ends the load, and what has arrived stays. */
  private async load(
    list: ChargeKind | 'everything',
    ask: (after?: string) => PromiseLike<ChargePage>,
    take: (charges: ChargeRecord[], first: boolean) => void,
  ): Promise<'complete' | 'failed' | 'replaced'> {
    const load = Symbol();
    this.loads.set(list, load);
    for (let after: string | undefined, first = true; first || after !== undefined; first = false) {
      const page = await ask(after).then(null, (error: unknown) => console.error(error));
      if (this.loads.get(list) !== load) return 'replaced';
      if (!page) return 'failed';
      take(page.data, first);
      after = page.has_more ? page.data.at(-1)?.id : undefined;
    }
    return 'complete';
  }

  // ---- @public: agreed names that no screen asks for yet ----

  /** Adds a period from the server to the window of one kind; `reset` empties it first. */
  async initiateGetChargesDateRestricted(kind: ChargeKind, start: Date, end: Date): Promise<void> {
    const window = Object.assign(this.windows[kind], { start, end, loading: true });
    const [from, to] = [start.getTime() / 1000, end.getTime() / 1000];
    const ask = (after?: string) => this.payment.listChargesDateRestricted(from, to, after);
    const result = await this.load(kind, ask, (charges) => {
      window.charges = [...window.charges, ...ofKind(kind, charges)].sort((one, other) => one.created - other.created);
    });
    if (result === 'replaced') return;
    if (result === 'complete') window.compute();
    Object.assign(window, { loaded: result === 'complete', loading: false });
  }

  get allPurchasesCharges(): ChargeRecord[] {
    return ofKind('purchases', this.allCharges);
  }

  get allBookingCharges(): ChargeRecord[] {
    return ofKind('bookings', this.allCharges);
  }

  get allSubscriptionCharges(): ChargeRecord[] {
    return ofKind('subscriptions', this.allCharges);
  }

  get allChargesCreatedBetween(): ChargeRecord[] {
    return this.windows.all.charges;
  }

  get allPurchasesFilteredChargesCreatedBetween(): ChargeRecord[] {
    return this.windows.purchases.charges;
  }

  get allBookingFilteredChargesCreatedBetween(): ChargeRecord[] {
    return this.windows.bookings.charges;
  }

  get allChargesGross(): number {
    return this.windows.all.gross;
  }

  get allChargesNet(): number {
    return this.windows.all.net;
  }

  get purchasesGross(): number {
    return this.windows.purchases.gross;
  }

  get purchasesNet(): number {
    return this.windows.purchases.net;
  }

  get purchasesNumber(): number {
    return this.windows.purchases.number;
  }

  get bookingsGross(): number {
    return this.windows.bookings.gross;
  }

  get bookingsNet(): number {
    return this.windows.bookings.net;
  }

  get bookingsNumber(): number {
    return this.windows.bookings.number;
  }

  get subscriptionGross(): number {
    return this.windows.subscriptions.gross;
  }

  get subscriptionNet(): number {
    return this.windows.subscriptions.net;
  }
}
