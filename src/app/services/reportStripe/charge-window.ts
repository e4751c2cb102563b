import type { ChargeRecord } from '../../../records/payment';
import { round } from '../../../rules/money';

const CHARGE_KINDS = {
  all: () => true,
  purchases: ({ metadata }: ChargeRecord) => metadata?.type === 'product',
  bookings: ({ metadata }: ChargeRecord) => metadata?.type === 'booking',
  subscriptions: ({ invoice }: ChargeRecord) => !!invoice,
} as const;
export type ChargeKind = keyof typeof CHARGE_KINDS;

export const ofKind = (kind: ChargeKind, charges: readonly ChargeRecord[]): ChargeRecord[] => charges.filter(CHARGE_KINDS[kind]);

/** The charges of one kind in one period, with what they come to. */
export class ChargeWindow {
  start: Date | null = null;
  end: Date | null = null;
  charges: ChargeRecord[] = [];
  loading = false;
  loaded = false;
  gross = 0;
  net = 0;
  number = 0;

  /** Totals stay until they are counted again. */
  reset(): void {
    Object.assign(this, { start: null, end: null, charges: [], loading: false, loaded: false });
  }

  /** Charges that were refused are listed by the provider too, but brought no money. */
  compute(): void {
    const paid = this.charges.filter((charge) => charge.paid !== false);
    this.gross = this.net = 0;
    for (const { amount, amount_refunded } of paid) {
      this.gross = round(this.gross + amount / 100);
      this.net = round(this.net + (amount - amount_refunded) / 100);
    }
    this.number = paid.length;
  }
}
