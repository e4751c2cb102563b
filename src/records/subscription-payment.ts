import type { Invoice } from './payment';
import type { Stored } from './stored';
import type { Subscription } from './subscription';

/** An event of the card provider about a bill, as it arrives. */
export interface InvoiceEvent {
  id: string;
  type: string;
  /** Seconds since 1970. */
  created: number;
  data: { object: Invoice };
}

/** One bill of a subscription, for staff to work off. The server writes it when the provider tells of the bill. */
export interface SubscriptionPayment extends Stored {
  location: string | null;
  status: string;
  date: Date;
  subscription: Subscription;
  subscribable: Subscription['subscribable'];
  invoice: InvoiceEvent;
}

/** What the server has been told and not written yet; nobody else sees it. */
export const INVOICE_EVENTS = 'invoiceEvents';
export const SUBSCRIPTION_PAYMENTS = 'subscriptionPayments';
export const SUBSCRIPTION_PAYMENTS_ARCHIVE = 'subscriptionPaymentsArchive';
export const FAILED = 'failed';

/** Something that the provider tells the server, once staff have asked it to. */
export interface PaymentHook {
  id: 'sps' | 'spf';
  title: string;
  /** Below the address of the cloud functions. */
  url: string;
  enabledEvents: string[];
  route: string;
}

/** As it is stored, with the id of the table's entry in its field. The provider signs with the secret, so no screen shows it. */
export interface ProviderWebhook extends PaymentHook {
  secret: string;
}

export const PROVIDER_WEBHOOKS = 'config/stripe/hooks';

const hook = (id: PaymentHook['id'], outcome: 'Succeeded' | 'Failed'): PaymentHook => ({
  id,
  title: `Subscription Payment ${outcome}`,
  url: `/webhook/subscription/payment_${outcome.toLowerCase()}`,
  enabledEvents: [`invoice.payment_${outcome.toLowerCase()}`],
  route: '/subscriptions/subscription-payment-manager',
});

export const PAYMENT_HOOKS: readonly PaymentHook[] = [hook('sps', 'Succeeded'), hook('spf', 'Failed')];
