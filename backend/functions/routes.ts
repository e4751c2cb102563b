import { CLOUD_ROUTES, type CloudOperation } from '../../src/records/cloud-routes';
import { bookingCalls } from './bookings';
import { billingCalls, cardCalls } from './cards';
import { friendCalls } from './friends';
import { integrationCalls } from './integrations';
import type { Answers, Route } from './route';
import { segmentCalls } from './segments';
import { stockCalls } from './stock';
import { userCalls } from './users';

/** The compiler sees to it that every operation of the app has its answer. */
const ANSWERS: Answers<CloudOperation> = {
  ...cardCalls,
  ...billingCalls,
  ...stockCalls,
  ...bookingCalls,
  ...userCalls,
  ...segmentCalls,
  ...friendCalls,
  ...integrationCalls,
};

export const ROUTES: readonly Route[] = (Object.keys(CLOUD_ROUTES) as CloudOperation[]).map((operation) => ({
  ...CLOUD_ROUTES[operation],
  answer: ANSWERS[operation],
}));
