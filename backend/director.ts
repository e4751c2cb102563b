import { randomBytes } from 'node:crypto';
import { membershipsPath, roleMembership } from '../src/records/user';
import type { Context } from './context';
import { cardCalls } from './functions/cards';

export const hasDirector = ({ own, accounts }: Pick<Context, 'own' | 'accounts'>): boolean =>
  accounts.all().some(({ uid }) => own.read(`${membershipsPath(uid)}/director`));

/**
 * Roles are given by directors only, so the first one is named by whoever starts the backend.
 * Answers the password if the account had to be made.
 */
export async function nameDirector(context: Context, email: string): Promise<string | null> {
  const { own, accounts } = context;
  const known = accounts.find(email);
  const password = randomBytes(9).toString('base64url');
  const uid = known?.uid ?? (await accounts.create({ email, password, displayName: email.split('@')[0] }));
  await own.batch((batch) => {
    for (const role of ['staff', 'manager', 'director'] as const) batch.replace(`${membershipsPath(uid)}/${role}`, roleMembership(role));
  });
  // Without a payment account nobody can charge a customer's card.
  await cardCalls.createCustomer({ uid, body: {} }, context);
  return known ? null : password;
}
