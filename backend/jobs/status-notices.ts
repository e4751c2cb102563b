import { CHECKOUT_SETTINGS, type CheckoutSettings, type OrderStatus } from '../../src/records/checkout-settings';
import { FORM_SETTINGS, type FormSettings } from '../../src/records/form';
import { FORM_SUBMISSIONS, type FormSubmission } from '../../src/records/form-submission';
import { type Order, ORDERS } from '../../src/records/order';
import { SUBSCRIPTION_SETTINGS, type SubscriptionSettings } from '../../src/records/subscription';
import { SUBSCRIPTION_PAYMENTS, type SubscriptionPayment } from '../../src/records/subscription-payment';
import { HOUR } from '../../src/rules/duration';
import type { Records } from '../context';
import type { Job } from './job';
import { isDone, markDone } from './marks';
import { addNotice } from './notify';

interface Desk<T> {
  statuses(own: Records): OrderStatus[] | undefined;
  about(record: T): { uid: string | null; at: Date | null; title: string | null; route: string };
}
const desk = <T>(one: Desk<T>): Desk<never> => one;

/** What staff work through statuses, by the collection it is stored in. */
const DESKS: Record<string, Desk<never>> = {
  [ORDERS]: desk<Order>({
    statuses: (own) => own.read<CheckoutSettings>(CHECKOUT_SETTINGS.path)?.orderStatus,
    about: ({ uid, time }) => ({ uid, at: time, title: 'Your order', route: '/purchases' }),
  }),
  [FORM_SUBMISSIONS]: desk<FormSubmission>({
    statuses: (own) => own.read<FormSettings>(FORM_SETTINGS.path)?.formStatus,
    about: ({ uid, submissionTime, form }) => ({ uid, at: submissionTime, title: form?.name, route: '/myforms' }),
  }),
  [SUBSCRIPTION_PAYMENTS]: desk<SubscriptionPayment>({
    statuses: (own) => own.read<SubscriptionSettings>(SUBSCRIPTION_SETTINGS.path)?.subscriptionPaymentStatus,
    about: ({ subscription, date }) => ({
      uid: subscription?.uid,
      at: date,
      title: subscription?.subscribableTitle,
      route: '/subscriptions',
    }),
  }),
};

/** Tells a customer of each status that staff have given a message to. Where an older record stands when it is first seen is no news. */
export const tellOfStatus: Job = {
  follows: Object.keys(DESKS).map((collection) => `${collection}/{id}`),
  async settle(_, context, path) {
    const { own, clock } = context;
    const record = own.read<{ status: string | null }>(path);
    const key = `status-${record?.status}`;
    if (!record?.status || isDone(own, path, key)) return;
    const { statuses, about } = DESKS[path.split('/')[0]];
    const { uid, at, title, route } = about(record as never);
    const status = statuses(own)?.find(({ name }) => name === record.status);
    const isNews = isDone(own, path, 'status') || +(at ?? 0) > +clock.now() - HOUR;
    await own.batch((batch) => {
      for (const done of ['status', key]) markDone(batch, path, done);
      const body = status?.notify && status.notificationMessage;
      if (uid && body && isNews) addNotice(batch, context, uid, { title: title || 'News', body, route });
    });
  },
};
