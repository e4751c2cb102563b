import type { ShippingAddress } from '../../src/records/order';
import { PLAN_INTERVALS, type ChargeMeta } from '../../src/records/payment';
import { userPath, type UserRecord } from '../../src/records/user';
import type { Context } from '../context';
import { HttpError } from '../http';
import { sell, type Wanted } from '../sales/charge';
import { refundCharge } from '../sales/refund';
import { isTeam } from '../segments';
import { changeBilling, offeredTo, offerOf, prorationOf, recordsOf, storeSubscription } from '../subscriptions';
import { id, number, text, type Answers, type Call } from './route';

const PAGE = 10;

const knownCustomer = ({ own }: Context, uid: string) => own.read<UserRecord>(userPath(uid))?.stripeCustomerId ?? null;

/** The payment customer comes from the user's record, never from the request. */
function customerOf(context: Context, uid: string): string {
  const customer = knownCustomer(context, uid);
  if (!customer) throw new HttpError(404, 'There is no card on this account.');
  return customer;
}

function oneOf<T extends string>(values: readonly T[], value: unknown, field: string): T {
  const found = values.find((one) => one === value);
  if (!found) throw new HttpError(400, `"${field}" must be one of: ${values.join(', ')}.`);
  return found;
}

function currency(body: Call['body']): string {
  const code = text(body, 'currency');
  if (!/^[a-z]{3}$/.test(code)) throw new HttpError(400, '"currency" is no currency.');
  return code;
}

/** A payment by `uid`, whoever the request says the buyer is. */
function newCharge(context: Context, uid: string, body: Call['body']): Wanted {
  const meta = (body['meta'] ?? {}) as Partial<Record<keyof ChargeMeta, unknown>>;
  const location = typeof meta.location === 'string' ? meta.location : null;
  return {
    customer: customerOf(context, uid),
    source: id(body, 'sourceId'),
    amount: number(body, 'amount'),
    metadata: { type: oneOf(['product', 'booking'], meta.type, 'meta.type'), location, uid },
    paidFor: id(body, 'paidFor'),
  };
}

/** A subscription is changed by its own customer or by staff. */
function mayChange(context: Context, uid: string, customer: string): void {
  if (knownCustomer(context, uid) !== customer && !isTeam(context.own, uid)) throw new HttpError(403, 'This is not your subscription.');
}

/** A field that the caller may leave out. */
const optional = <T>(body: Call['body'], field: string, read: (body: Call['body'], field: string) => T): T | undefined =>
  body[field] == null ? undefined : read(body, field);

export const cardCalls: Answers<
  | 'getCustomer'
  | 'createCustomer'
  | 'getSubordinateCustomer'
  | 'attachSourceWithToken'
  | 'attachSource'
  | 'detachSource'
  | 'chargeSource'
  | 'chargeSubordinateSource'
  | 'refundCharge'
  | 'listCharges'
  | 'listChargesDateRestricted'
  | 'listCustomerCharges'
> = {
  getCustomer: ({ uid }, context) => context.payments.customer(customerOf(context, uid)),

  async createCustomer({ uid }, context) {
    if (knownCustomer(context, uid)) return;
    const user = context.own.read<UserRecord>(userPath(uid));
    if (!user) throw new HttpError(404, 'Your account is not ready yet.');
    await context.own.update(userPath(uid), { stripeCustomerId: await context.payments.createCustomer(uid, user.email) });
  },

  getSubordinateCustomer: ({ body }, context) => context.payments.customer(customerOf(context, id(body, 'uid'))),

  /** Phones send the whole token, which is a text or a record with an id. */
  attachSourceWithToken({ uid, body }, context) {
    const token = body['token'];
    const source = token && typeof token === 'object' ? id(token as Call['body'], 'id') : id(body, 'token');
    return context.payments.addCard(customerOf(context, uid), source);
  },

  attachSource: ({ uid, body }, context) => context.payments.addCard(customerOf(context, uid), id(body, 'sourceId')),
  detachSource: ({ uid, body }, context) => context.payments.removeCard(customerOf(context, uid), id(body, 'sourceId')),

  chargeSource: ({ uid, body }, context) => sell(context, newCharge(context, uid, body), body['sale'] ?? {}, false),
  chargeSubordinateSource: ({ body }, context) => sell(context, newCharge(context, id(body, 'uid'), body), body['sale'] ?? {}, true),

  refundCharge: ({ uid, body }, context) =>
    refundCharge(context, uid, {
      chargeId: id(body, 'chargeId'),
      amount: number(body, 'refundAmount'),
      bookingId: optional(body, 'bookingId', id),
      paidFor: optional(body, 'paidFor', id),
      before: optional(body, 'refundedBefore', number),
    }),

  listCharges: ({ body }, { payments }) => payments.charges({ limit: PAGE, after: optional(body, 'startingAfter', id) }),
  listChargesDateRestricted: ({ body }, { payments }) =>
    payments.charges({ limit: PAGE, after: optional(body, 'startingAfter', id), from: number(body, 'gte'), to: number(body, 'lte') }),
  listCustomerCharges: async ({ uid }, context) => {
    const customer = knownCustomer(context, uid);
    return customer ? context.payments.charges({ limit: 100, customer }) : { data: [] };
  },
};

export const billingCalls: Answers<
  'createProduct' | 'addProductPricingPlan' | 'subscribeToPlan' | 'editPlan' | 'unsubscribeToPlan' | 'getInvoice'
> = {
  createProduct: async ({ body }, { payments }) => ({ id: await payments.addProduct(text(body, 'name')) }),

  addProductPricingPlan: async ({ body }, { payments }) => ({
    id: await payments.addPlan({
      product: id(body, 'productid'),
      amount: number(body, 'amount'),
      currency: currency(body),
      interval: oneOf(PLAN_INTERVALS, body['interval'], 'interval'),
      nickname: text(body, 'nickname'),
    }),
  }),

  async subscribeToPlan({ uid, body }, context) {
    const [customerId, planId] = [customerOf(context, uid), id(body, 'planId')];
    if ((body['customerId'] ?? customerId) !== customerId) throw new HttpError(403, 'This is not your account.');
    const subscribable = offeredTo(context.own, uid, planId);
    const begun = await context.payments.running(customerId, planId);
    const isStored = begun && recordsOf(context.own, begun).some(({ status }) => status === 'active');
    const billing = begun && !isStored ? begun : await context.payments.subscribe(customerId, planId);
    const shippingAddress = (body['shippingAddress'] ?? null) as ShippingAddress | null;
    await storeSubscription(context, uid, { subscribable, planId, customerId, shippingAddress }, billing);
    return { id: billing };
  },

  async editPlan({ uid, body }, context) {
    const [subscription, planId] = [id(body, 'subscriptionId'), id(body, 'newPlanId')];
    const billing = await context.payments.billing(subscription);
    if (!billing?.active) throw new HttpError(404, 'There is no such subscription.');
    mayChange(context, uid, billing.customer);
    const records = recordsOf(context.own, subscription);
    if (!isTeam(context.own, uid)) for (const held of records) offeredTo(context.own, uid, planId, held);
    const sold = offerOf(context.own, planId)?.subscribable.id;
    if (sold && records.some(({ subscribableId }) => subscribableId !== sold)) throw new HttpError(403, 'This plan is for something else.');
    // What a move costs depends on the plan before it, and that is what was agreed to.
    if (![planId, body['oldPlanId']].includes(billing.plan))
      throw new HttpError(409, 'The plan has been changed in the meantime. Please open the subscription again.');
    const proration = prorationOf(context.own, planId);
    await changeBilling(context, billing.customer, () => context.payments.changePlan(subscription, planId, proration));
  },

  async unsubscribeToPlan({ uid, body }, context) {
    const customer = id(body, 'customerId');
    mayChange(context, uid, customer);
    const [planId, subscription] = [id(body, 'planId'), optional(body, 'subscriptionId', id)];
    await changeBilling(context, customer, () => context.payments.unsubscribe(customer, planId, subscription));
  },

  async getInvoice({ uid, body }, context) {
    const invoice = await context.payments.invoice(id(body, 'invoiceId'));
    if (invoice.customer !== knownCustomer(context, uid)) throw new HttpError(404, 'There is no such invoice.');
    return invoice;
  },
};
