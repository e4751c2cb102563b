import type { Proration } from '../../src/records/cloud-routes';
import type { Invoice } from '../../src/records/payment';
import type { Stored } from '../../src/records/stored';
import { billingPeriod } from '../../src/rules/subscriptions';
import type { Clock, Records } from '../context';
import { newId } from '../firestore/paths';
import { HttpError } from '../http';
import { checkAmount, seconds, type Charges } from './charges';
import type { Events } from './events';
import type { Billed, Plan } from './provider';

interface SavedPlan extends Plan, Stored {}

interface Subscription extends Stored {
  customer: string;
  plan: string;
  active: boolean;
  since: Date;
  /** How many have begun. */
  periods: number;
  start: Date;
  end: Date;
  /** What a change of plan left to be paid with the next invoice, in cents; below zero it is credit. */
  open: number;
  /** The price at which this period is paid: less than that of the plan after a move without proration, nothing after a refusal. */
  paidAt: number;
  /** Periods go by without a bill. */
  paused?: boolean;
}

/** Plans, subscriptions and their invoices. */
export class Billing {
  constructor(
    private readonly store: Records,
    private readonly clock: Clock,
    private readonly charges: Charges,
    private readonly events: Events,
  ) {}

  async addProduct(name: string): Promise<string> {
    const id = `prod_${newId()}`;
    await this.store.replace(`products/${id}`, { name });
    return id;
  }

  async addPlan(plan: Plan): Promise<string> {
    if (!this.store.read(`products/${plan.product}`)) throw new HttpError(404, 'There is no such product.');
    checkAmount(plan.amount);
    const id = `plan_${newId()}`;
    await this.store.replace(`plans/${id}`, plan);
    return id;
  }

  async subscribe(customer: string, plan: string, since = this.clock.now()): Promise<string> {
    const chosen = this.plan(plan);
    this.refuseSecond(customer, ({ product }) => product === chosen.product);
    const id = `sub_${newId()}`;
    await this.collect({ id, customer, plan, active: true, since, open: 0, ...period(since, 0, chosen) }, chosen.amount, since);
    return id;
  }

  /** The customer's subscription to a plan, while it runs. */
  running(customer: string, plan: string): string | null {
    return this.subscriptions(customer, plan).find(({ active }) => active)?.id ?? null;
  }

  billing(id: string): Billed | null {
    return this.store.read<Subscription>(`subscriptions/${id}`);
  }

  async changePlan(id: string, newPlan: string, proration: Proration): Promise<void> {
    const subscription = this.subscription(id);
    if (newPlan === subscription.plan) return; // the answer to an earlier try was lost
    this.refuseSecond(subscription.customer, ({ id: other }) => other === newPlan);
    const [before, after, now] = [this.plan(subscription.plan), this.plan(newPlan), this.clock.now()];
    const { start, end, open, paidAt = before.amount } = subscription;
    const left = proration === 'none' ? 0 : (end.getTime() - now.getTime()) / (end.getTime() - start.getTime());

    if (before.interval !== after.interval) {
      // A new period begins now, less what is left of the old one.
      const credit = open - Math.round(paidAt * left);
      await this.collect({ ...subscription, plan: newPlan, since: now, open: credit, ...period(now, 0, after) }, after.amount, now);
      return;
    }
    if (proration === 'none') return this.store.update(`subscriptions/${id}`, { plan: newPlan, paidAt });
    const changed = { ...subscription, plan: newPlan, paidAt: after.amount, open: open + Math.round((after.amount - paidAt) * left) };
    if (proration === 'always_invoice') await this.collect(changed, 0, now);
    else await this.store.replace(`subscriptions/${id}`, changed);
  }

  /** What has ended already is no fault: the app may ask again, to finish its own records. */
  async unsubscribe(customer: string, plan: string, subscription?: string): Promise<void> {
    const found = subscription ? this.subscriptions(customer).filter(({ id }) => id === subscription) : this.subscriptions(customer, plan);
    if (!found.length) throw new HttpError(404, 'There is no such subscription.');
    for (const { id, active } of found) if (active) await this.store.update(`subscriptions/${id}`, { active: false });
  }

  pause(id: string): Promise<void> {
    return this.store.update(`subscriptions/${id}`, { paused: true });
  }

  async endAll(customer: string): Promise<void> {
    for (const { id, active } of this.subscriptions(customer))
      if (active) await this.store.update(`subscriptions/${id}`, { active: false });
  }

  invoice(id: string): Invoice {
    const invoice = this.store.read<Invoice>(`invoices/${id}`);
    if (!invoice) throw new HttpError(404, 'There is no such invoice.');
    return invoice;
  }

  /** Bills every period that has begun meanwhile, each at its own time. What is refused stays unpaid, and the subscription goes on. */
  async renew(): Promise<void> {
    for (;;) {
      const [ended] = this.store.readList<Subscription>('subscriptions', {
        where: [
          ['active', '==', true],
          ['end', '<=', this.clock.now()],
        ],
        orderBy: ['end'],
        limit: 1,
      });
      if (!ended) return;
      const plan = this.plan(ended.plan);
      const next = { ...ended, ...period(ended.since, ended.periods, plan) };
      if (ended.paused) await this.store.replace(`subscriptions/${ended.id}`, { ...next, paidAt: 0 });
      else await this.collect(next, plan.amount, ended.end, true);
    }
  }

  /**
   * Charges an invoice to the customer's first card. The subscription is stored as it is from now on, in one batch with the money; when
   * the card is refused, it stays as it was and the customer is told, unless it renews itself.
   */
  private async collect(next: Subscription, price: number, at: Date, renews = false): Promise<void> {
    const { customer, start, end } = next;
    const plan = this.plan(next.plan);
    const due = price + next.open;
    const id = `in_${newId()}`;
    const source = this.charges.customer(customer).default_source;
    const attempt =
      due > 0 && source ? this.charges.attempt({ customer, source, amount: due, currency: plan.currency, metadata: {}, at }) : null;
    const refusal = due > 0 && !source ? 'Please add a card first.' : (attempt?.refusal ?? null);
    const isOff = !!refusal && !renews; // then nothing is owed
    const invoice: Invoice = {
      id,
      customer,
      subscription: next.id as string,
      date: seconds(at),
      amount_due: Math.max(due, 0),
      amount_paid: refusal ? 0 : Math.max(due, 0),
      lines: { data: [{ description: plan.nickname, period: { start: seconds(start), end: seconds(end) } }] },
    };
    await this.store.batch((batch) => {
      if (attempt) this.charges.write(batch, { ...attempt.charge, invoice: isOff ? null : id });
      if (isOff) return;
      batch.replace(`subscriptions/${next.id}`, { ...next, open: Math.min(due, 0), ...(refusal && { paidAt: 0 }) });
      batch.replace(`invoices/${id}`, invoice);
      this.events.announce(batch, refusal ? 'invoice.payment_failed' : 'invoice.payment_succeeded', invoice);
    });
    if (isOff) throw new HttpError(402, refusal);
  }

  private plan(id: string): SavedPlan {
    const plan = this.store.read<SavedPlan>(`plans/${id}`);
    if (!plan) throw new HttpError(404, 'There is no such plan.');
    return plan;
  }

  private subscription(id: string): Subscription {
    const subscription = this.store.read<Subscription>(`subscriptions/${id}`);
    if (!subscription?.active) throw new HttpError(404, 'There is no such subscription.');
    return subscription;
  }

  /** Ended ones too. */
  private subscriptions(customer: string, plan?: string): Subscription[] {
    const all = this.store.readList<Subscription>('subscriptions', { where: [['customer', '==', customer]] });
    return plan === undefined ? all : all.filter((subscription) => subscription.plan === plan);
  }

  /** Somebody who taps on two devices at once pays for one, also when he has chosen different plans there. */
  private refuseSecond(customer: string, isSame: (plan: SavedPlan) => boolean): void {
    if (this.subscriptions(customer).some(({ active, plan }) => active && isSame(this.plan(plan))))
      throw new HttpError(409, 'You are already subscribed to this.');
  }
}

/** A subscription's state in the period after so many others. */
const period = (since: Date, before: number, { interval, amount }: Plan): Pick<Subscription, 'start' | 'end' | 'periods' | 'paidAt'> => ({
  ...billingPeriod(since, before, interval),
  periods: before + 1,
  paidAt: amount,
});
