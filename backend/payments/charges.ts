import type { ChargePage } from '../../src/records/cloud-routes';
import type { CardFacts, CardSource, ChargeRecord, PaymentCustomer } from '../../src/records/payment';
import type { Query, Stored } from '../../src/records/stored';
import { isExpired } from '../../src/rules/card';
import type { Clock, Kept, RecordBatch, Records } from '../context';
import { newId } from '../firestore/paths';
import { HttpError } from '../http';
import type { ChargesWanted, NewCharge } from './provider';
import type { TypedSource } from './typed-cards';

interface Customer extends Stored {
  uid: string;
  email: string;
}

interface SavedCard extends Stored {
  customer: string;
  object: CardSource['object'];
  facts: CardFacts;
  /** Why every charge of it fails; null for a card that works. */
  refusal: string | null;
  added: Date;
}

interface SavedCharge extends ChargeRecord {
  /** The moment of `created`, for the order of the list. */
  time: Date;
  paidFor?: string;
  /** The reasons for which some of it was refunded. */
  refundedFor?: string[];
}

type Attempt = Omit<NewCharge, 'metadata' | 'paidFor'> & Pick<ChargeRecord, 'metadata'> & { at: Date };

export function checkAmount(amount: number): void {
  if (!Number.isSafeInteger(amount) || amount <= 0) throw new HttpError(400, 'The amount must be a whole number of cents above 0.');
}

export const seconds = (time: Date) => Math.floor(time.getTime() / 1000);

const shown = ({ time: _, paidFor: __, refundedFor: ___, ...charge }: SavedCharge): ChargeRecord => charge;

/** Customers, their cards and what was charged to them. */
export class Charges {
  constructor(
    private readonly store: Records,
    private readonly clock: Clock,
  ) {}

  async createCustomer(uid: string, email: string): Promise<string> {
    const [known] = this.store.readList<Customer>('customers', { where: [['uid', '==', uid]] });
    if (known?.id) return known.id;
    const id = `cus_${newId()}`;
    await this.store.replace(`customers/${id}`, { id, uid, email });
    return id;
  }

  async removeCustomer(customer: string): Promise<void> {
    const cards = this.cards(customer);
    await this.store.batch((batch) => {
      batch.remove(`customers/${customer}`);
      for (const { id } of cards) batch.remove(`cards/${id}`);
    });
  }

  customer(id: string): PaymentCustomer {
    if (!this.store.read(`customers/${id}`)) throw new HttpError(404, 'There is no such customer.');
    const data = this.cards(id).map(({ id, object, facts }): CardSource => {
      return object === 'card' ? { id, object, ...facts } : { id, object, card: facts };
    });
    return { id, default_source: data[0]?.id ?? null, sources: { data } };
  }

  async addCard(customer: string, source: TypedSource, id: string): Promise<void> {
    this.customer(customer);
    const { object, facts, refusal } = source;
    if (refusal?.at === 'save') throw new HttpError(402, refusal.message);
    const card: SavedCard = { id, customer, object, facts, refusal: refusal?.message ?? null, added: this.clock.now() };
    await this.store.replace(`cards/${id}`, card);
  }

  async removeCard(customer: string, card: string): Promise<void> {
    this.card(customer, card);
    await this.store.remove(`cards/${card}`);
  }

  async charge({ paidFor, ...charge }: NewCharge): Promise<ChargeRecord> {
    const before = this.paymentOf(charge.customer, paidFor);
    if (before) return shown(before);
    const attempt = this.attempt({ ...charge, at: this.clock.now() });
    await this.store.batch((batch) => this.write(batch, { ...attempt.charge, paidFor }));
    if (attempt.refusal) throw new HttpError(402, attempt.refusal);
    return shown(attempt.charge);
  }

  /** What the card's bank says; nothing is written yet. A refused charge is kept too, as unpaid. */
  attempt({ customer, source, amount, currency, metadata, at }: Attempt): { charge: SavedCharge; refusal: string | null } {
    checkAmount(amount);
    const { facts, refusal: always } = this.card(customer, source);
    const refusal = isExpired(facts.exp_month, facts.exp_year, at) ? 'Your card has expired.' : always;
    const result = { amount, amount_refunded: 0, created: seconds(at), currency, paid: !refusal, customer, invoice: null, metadata };
    return { charge: { id: `ch_${newId()}`, ...result, time: at }, refusal };
  }

  write(batch: RecordBatch, charge: SavedCharge): void {
    batch.replace(`charges/${charge.id}`, charge);
  }

  payment(id: string): ChargeRecord {
    return shown(this.paid(id));
  }

  private paid(id: string): SavedCharge {
    const charge = this.store.read<SavedCharge>(`charges/${id}`);
    if (!charge?.paid) throw new HttpError(404, 'There is no such payment.');
    return charge;
  }

  async refund(id: string, amount: number, before?: number, reason?: string): Promise<boolean> {
    const charge = this.paid(id);
    const refundedFor = charge.refundedFor ?? [];
    if (reason && refundedFor.includes(reason)) return false;
    checkAmount(amount);
    if (before !== undefined && charge.amount_refunded !== before) {
      if (charge.amount_refunded === before + amount) return false;
      throw new HttpError(409, 'Somebody else has refunded this payment in the meantime.');
    }
    const left = charge.amount - charge.amount_refunded;
    if (amount > left) throw new HttpError(400, `Only $${left / 100} of this payment can still be refunded.`);
    await this.store.update(`charges/${id}`, {
      amount_refunded: charge.amount_refunded + amount,
      ...(reason && { refundedFor: [...refundedFor, reason] }),
    });
    return true;
  }

  list({ customer, from, to, after, limit }: ChargesWanted): ChargePage {
    const last = after === undefined ? null : this.store.read<SavedCharge>(`charges/${after}`);
    if (after !== undefined && !last) throw new HttpError(404, 'There is no such charge.');
    const where: Query['where'] = [];
    if (customer !== undefined) where.push(['customer', '==', customer]);
    if (from !== undefined) where.push(['created', '>=', from]);
    if (to !== undefined) where.push(['created', '<=', to]);
    const found = this.store.readList<SavedCharge>('charges', {
      where,
      orderBy: ['-time', '-id'],
      startAfter: last ? [last.time, last.id] : undefined,
      limit: limit + 1,
    });
    return { data: found.slice(0, limit).map(shown), has_more: found.length > limit };
  }

  private paymentOf(customer: string, paidFor: string): SavedCharge | undefined {
    const where: Query['where'] = [
      ['customer', '==', customer],
      ['paidFor', '==', paidFor],
      ['paid', '==', true],
    ];
    return this.store.readList<SavedCharge>('charges', { where })[0];
  }

  /** The newest first: whose card is refused or expires adds another, and means that one from then on. */
  private cards(customer: string): Kept<SavedCard>[] {
    return this.store.readList<SavedCard>('cards', { where: [['customer', '==', customer]], orderBy: ['-added'] });
  }

  private card(customer: string, id: string): SavedCard {
    const card = this.store.read<SavedCard>(`cards/${id}`);
    if (card?.customer !== customer) throw new HttpError(404, 'There is no such card.');
    return card;
  }
}
