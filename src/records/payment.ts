import type { Stored } from './stored';

/** What cards are known by, in the card provider's own names. */
export interface CardFacts {
  brand: string;
  last4: string;
  exp_month: number;
  exp_year: number;
}

/** A saved card. Typed on a phone it carries its facts itself, typed in a browser it holds them in `card`; one list mixes both. */
export type CardSource = { id: string } & (({ object: 'card' } & CardFacts) | { object: 'source'; card: CardFacts });

/** Who pays, as the card provider knows him. */
export interface PaymentCustomer {
  id: string;
  /** The card that is charged for subscriptions, the newest one; null without any card. */
  default_source: string | null;
  sources: { data: CardSource[] };
}

/** What a card payment was for. The provider keeps it with the charge, and the reports read it back. */
export interface ChargeMeta {
  type: 'product' | 'booking';
  location: string | null;
  /** The buyer. */
  uid: string;
  /** The id of the order or booking, or of the first of several. */
  paidFor?: string;
  /** The id under which the server has written the sale down before this charge. */
  sale?: string;
}

/** Amounts are whole cents, times are seconds since 1970. */
export interface ChargeRecord {
  id: string;
  amount: number;
  amount_refunded: number;
  created: number;
  currency: string;
  /** False for a card that was refused. */
  paid: boolean;
  customer: string;
  /** Only payments of a subscription have one; they come from the provider and carry no `ChargeMeta`. */
  invoice: string | null;
  metadata: Partial<ChargeMeta>;
}

/** One bill of a subscription. */
export interface Invoice {
  id: string;
  customer: string;
  subscription: string;
  date: number;
  amount_due: number;
  amount_paid: number;
  lines: { data: { description: string; period: { start: number; end: number } }[] };
}

export const PLAN_INTERVALS = ['day', 'week', 'month', 'year'] as const;
export type PlanInterval = (typeof PLAN_INTERVALS)[number];

export interface PublishableKey extends Stored {
  publishableKey: string;
}

export const PUBLISHABLE_KEY = 'config/stripe/publishable/publishable';
/** The other half of the pair. Staff can replace it; nobody but the server reads it. */
export const SECRET_KEY = 'config/stripe/secret/secret';

/** Whether both look like keys of the card provider, of its test or its live mode. */
export const arePaymentKeys = (publishable: string | null, secret: string | null | undefined): boolean =>
  /pk_(test|live)_/.test(publishable ?? '') && /sk_(test|live)_/.test(secret ?? '');

/** The key that the local backend begins with: cards are offered only where there is one. */
export const LOCAL_KEY = 'pk_test_local';

/** Where browsers hand typed cards to the stand-in, below the address of the cloud functions. */
export const LOCAL_CARDS = '/localCards';

export const cardFacts = (source: CardSource): CardFacts | null =>
  source.object === 'card' ? source : source.object === 'source' ? source.card : null;
