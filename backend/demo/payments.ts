import { LOCAL_KEY, PUBLISHABLE_KEY } from '../../src/records/payment';
import { userPath } from '../../src/records/user';
import { DEMO_ACCOUNTS } from './accounts';
import type { Seed } from './seed';

/** Card payments work from the start, through the provider's stand-in. Only who has a payment account can charge a customer's card. */
export const seedPayments: Seed = async ({ own, payments }) => {
  await own.replace(PUBLISHABLE_KEY, { publishableKey: LOCAL_KEY });
  for (const { role, email } of DEMO_ACCOUNTS) {
    const uid = `demo-${role}`;
    if (role !== 'customer') await own.update(userPath(uid), { stripeCustomerId: await payments.createCustomer(uid, email) });
  }
};
