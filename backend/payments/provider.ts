import type { ChargePage, Proration } from '../../src/records/cloud-routes';
import type { ChargeMeta, ChargeRecord, Invoice, PaymentCustomer, PlanInterval } from '../../src/records/payment';

export interface NewCharge {
  customer: string;
  source: string;
  /** Whole cents. */
  amount: number;
  currency: string;
  metadata: ChargeMeta;
  /** What is paid for: it is charged once, however often and for whatever amount it is asked for. The answer is the charge as it was made. */
  paidFor: string;
}

export interface Plan {
  product: string;
  amount: number;
  currency: string;
  interval: PlanInterval;
  nickname: string;
}

export interface Billed {
  customer: string;
  plan: string;
  active: boolean;
}

export interface ChargesWanted {
  customer?: string;
  /** Seconds since 1970, both included. */
  from?: number;
  to?: number;
  /** The last charge of the page before. */
  after?: string;
  limit: number;
}

/**
 * What the cloud functions ask of the card provider. On one machine the stand-in answers; a business on a hosted project puts a thin
 * layer over the provider's own client here. A refusal is an `HttpError` in words for the customer. Each call must end: set the client a
 * limit of a minute or so, as one that waits for ever holds up the bills and refunds of everybody.
 */
export interface CardProvider {
  /** The same user always gets the same customer. */
  createCustomer(uid: string, email: string): Promise<string>;
  /** Its subscriptions end with it. */
  removeCustomer(customer: string): Promise<void>;
  customer(customer: string): Promise<PaymentCustomer>;
  /** Saves a card that was typed on a device; the source is all that the device hands over. */
  addCard(customer: string, source: string): Promise<void>;
  removeCard(customer: string, card: string): Promise<void>;

  charge(charge: NewCharge): Promise<ChargeRecord>;
  payment(charge: string): Promise<ChargeRecord>;
  /**
   * With `before`, what was refunded until then, it happens once however often it is asked for. With `reason` it happens once for that
   * reason, whatever else has been refunded. Answers whether it has happened now.
   */
  refund(charge: string, amount: number, before?: number, reason?: string): Promise<boolean>;
  /** The newest first. */
  charges(wanted: ChargesWanted): Promise<ChargePage>;

  addProduct(name: string): Promise<string>;
  addPlan(plan: Plan): Promise<string>;
  /** The first period is paid at once. */
  subscribe(customer: string, plan: string): Promise<string>;
  /** The customer's subscription to a plan, while it runs. */
  running(customer: string, plan: string): Promise<string | null>;
  /** Null for one that was never made. */
  billing(subscription: string): Promise<Billed | null>;
  changePlan(subscription: string, plan: string, proration: Proration): Promise<void>;
  /** The one that is named, or that to the plan. */
  unsubscribe(customer: string, plan: string, subscription?: string): Promise<void>;
  invoice(invoice: string): Promise<Invoice>;

  /** Events of these types are sent to the address, signed with the secret that this answers. */
  addEndpoint(address: string, events: string[]): Promise<string>;

  /** Work of the clock: invoices that have fallen due. A provider that collects them by itself has nothing to do here. */
  passTime(): Promise<void>;
}

/** Every charge since then, in seconds since 1970. The newest stands first. */
export async function chargesSince(payments: CardProvider, from: number): Promise<ChargeRecord[]> {
  const charges: ChargeRecord[] = [];
  for (let more = true; more;) {
    const page = await payments.charges({ from, limit: 100, after: charges.at(-1)?.id });
    charges.push(...page.data);
    more = page.has_more;
  }
  return charges;
}
