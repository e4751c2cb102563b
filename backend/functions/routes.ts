import { CLOUD_ROUTES, type CloudOperation } from '../../src/records/cloud-routes';
import { BOOKINGS } from './bookings';
import { BILLING, CARDS } from './cards';
import { FRIENDS } from './friends';
import { INTEGRATIONS } from './integrations';
import type { Answers, Route } from './route';
import { SEGMENTS } from './segments';
import { STOCK } from './stock';
import { USERS } from './users';

/** The compiler sees to it that every operation of the app has its answer. */
const ANSWERS: Answers<CloudOperation> = {
  ...CARDS,
  ...BILLING,
  ...STOCK,
  ...BOOKINGS,
  ...USERS,
  ...SEGMENTS,
  ...FRIENDS,
  ...INTEGRATIONS,
};

export const ROUTES: readonly Route[] = (Object.keys(CLOUD_ROUTES) as CloudOperation[]).map((operation) => ({
  ...CLOUD_ROUTES[operation],
  answer: ANSWERS[operation],
}));
