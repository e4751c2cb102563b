import { userPath } from '../../src/records/user';
import { DEMO_ACCOUNTS } from './accounts';
import type { Seed } from './seed';

/** Only who has a payment account can charge a customer's card. */
export const seedPayments: Seed = async ({ own, payments }) => {
  for (const { role, email } of DEMO_ACCOUNTS) {
    const uid = `demo-${role}`;
    if (role !== 'customer') await own.update(userPath(uid), { stripeCustomerId: await payments.createCustomer(uid, email) });
  }
};
