import { LOCAL_CARDS } from '../../src/records/payment';
import type { Clock, Records } from '../context';
import type { Area } from '../http';
import { oneByOne } from '../turns';
import { Billing } from './billing';
import { Charges } from './charges';
import { Events } from './events';
import type { CardProvider } from './provider';
import { openTypedCards } from './typed-cards';

export interface StandIn extends CardProvider {
  /** Where browsers and phones hand over typed cards. */
  areas(): Area[];
  /** Such a card without anybody's hands: the demo's customers have some. */
  typeCard(number: string): string;
  /** A subscription may have begun earlier; what has fallen due since is billed when time passes. */
  subscribe(customer: string, plan: string, since?: Date): Promise<string>;
  /** Ends its bills until staff go on with it in the provider's console, which nobody has here. */
  pause(subscription: string): Promise<void>;
}

/** Behaves like a card provider, without moving any money. It keeps its own records in a database of its own. */
export function openStandIn(store: Records, clock: Clock): StandIn {
  const typed = openTypedCards(clock);
  const charges = new Charges(store, clock);
  const events = new Events(store, clock);
  const billing = new Billing(store, clock, charges, events);

  // One after the other, so that two refunds at once never give back more than is left.
  const next = oneByOne();
  const inTurn =
    <Given extends unknown[], T>(work: (...given: Given) => T | Promise<T>) =>
    (...given: Given): Promise<T> =>
      next('', () => work(...given));

  return {
    createCustomer: inTurn((uid, email) => charges.createCustomer(uid, email)),
    removeCustomer: inTurn(async (customer) => {
      await billing.endAll(customer);
      await charges.removeCustomer(customer);
    }),
    customer: inTurn((customer) => charges.customer(customer)),
    addCard: inTurn((customer, source) => charges.addCard(customer, typed.take(source), source)),
    removeCard: inTurn((customer, card) => charges.removeCard(customer, card)),
    charge: inTurn((charge) => charges.charge(charge)),
    payment: inTurn((charge) => charges.payment(charge)),
    refund: inTurn((charge, amount, before, reason) => charges.refund(charge, amount, before, reason)),
    charges: inTurn((wanted) => charges.list(wanted)),
    addProduct: inTurn((name) => billing.addProduct(name)),
    addPlan: inTurn((plan) => billing.addPlan(plan)),
    subscribe: inTurn((customer, plan, since) => billing.subscribe(customer, plan, since)),
    running: inTurn((customer, plan) => billing.running(customer, plan)),
    pause: inTurn((subscription) => billing.pause(subscription)),
    billing: inTurn((subscription) => billing.billing(subscription)),
    changePlan: inTurn((subscription, plan, proration) => billing.changePlan(subscription, plan, proration)),
    unsubscribe: inTurn((customer, plan, subscription) => billing.unsubscribe(customer, plan, subscription)),
    invoice: inTurn((invoice) => billing.invoice(invoice)),
    addEndpoint: inTurn((address, types) => events.addEndpoint(address, types)),
    typeCard: (number) => typed.accept({ number, month: '12', year: '39', cvc: '123' }).id,
    areas: () => [typed.area(`/functions${LOCAL_CARDS}`)],
    async passTime() {
      await inTurn(() => billing.renew())();
      await events.deliver();
    },
  };
}
