import {
  INVOICE_EVENTS,
  type InvoiceEvent,
  PAYMENT_HOOKS,
  PROVIDER_WEBHOOKS,
  type ProviderWebhook,
} from '../../src/records/subscription-payment';
import type { Context } from '../context';
import { HttpError, readBody, sendJson, type Area } from '../http';
import { isSigned } from '../payments/signature';
import { id, PREFIX } from './route';

/** Where the card provider tells of the bills of subscriptions. What is not accepted it tells again. */
export const billEventAreas = ({ own, clock }: Context): Area[] =>
  PAYMENT_HOOKS.map(({ url, enabledEvents }): Area => [
    PREFIX + url,
    async (request, response) => {
      const body = (await readBody(request, 1_000_000)).toString('utf8');
      const hooks = own.readList<ProviderWebhook>(PROVIDER_WEBHOOKS, { where: [['url', '==', url]] });
      const secrets = hooks.map(({ secret }) => secret);
      if (!isSigned(String(request.headers['stripe-signature']), body, secrets, clock.now()))
        throw new HttpError(400, 'This event is not signed by the card provider.');
      const event = JSON.parse(body) as InvoiceEvent;
      if (enabledEvents.includes(event.type)) await own.replace(`${INVOICE_EVENTS}/${id({ ...event }, 'id')}`, event);
      sendJson(response, {});
    },
  ]);
