import { LOCATION } from '../../src/records/location';
import { staffDisplayPath } from '../../src/records/staff-display';
import { type Subscription, SUBSCRIPTIONS } from '../../src/records/subscription';
import { blankUser, DEFAULT_PHOTO, userPath, type UserRecord } from '../../src/records/user';
import { storedName } from '../../src/rules/person';
import type { Account, Context } from '../context';
import { together } from '../turns';
import type { Job } from './job';
import { once } from './marks';

/** The user record of a new account. The app counts somebody as signed in only once it exists. */
export async function addUserRecord({ uid, email, displayName, created }: Account, { own }: Context): Promise<void> {
  if (own.documents.get(userPath(uid))) return;
  const [firstName, ...rest] = storedName(displayName ?? '').split(' ');
  const names = { firstName: firstName || null, lastName: rest.join(' ') || null };
  await own.replace(userPath(uid), { ...blankUser(uid, email, created), ...names, photo: DEFAULT_PHOTO });
}

/** An imported customer who has chosen a password is not asked to choose one again. */
export async function notePassword({ uid }: Account, { own }: Context): Promise<void> {
  if (own.read<UserRecord>(userPath(uid))?.passwordUnknown) await own.update(userPath(uid), { passwordUnknown: false });
}

/** Desks, stock and counters go by a user's location: while there is only one, everybody gets it. */
export const settleUsers: Job = {
  follows: [userPath('{uid}'), `${LOCATION.path}/{location}`],
  async settle({ uid }, { own, accounts }) {
    const [location, another] = own.readList(LOCATION.path);
    if (!location || another) return;
    await together(uid ? [uid] : accounts.all().map((account) => account.uid), async (id) => {
      const user = own.read<UserRecord>(userPath(id));
      if (user && user.activeLocation !== location.id) await own.update(userPath(id), { activeLocation: location.id });
    });
  },
};

/** Raises a counter of a location; one that has no counters, or is gone, is passed over. */
async function count({ own }: Context, record: string, location: string | null | undefined, field: string): Promise<void> {
  if (!location || !own.documents.get(staffDisplayPath(location))) return;
  await once(own, record, field, (batch) => batch.increment(staffDisplayPath(location), field, 1));
}

/** A new user has no location yet, so he counts where he first chooses one. */
export const countCustomers: Job = {
  follows: [userPath('{uid}')],
  settle: (_, context, path) => count(context, path, context.own.read<UserRecord>(path)?.activeLocation, 'newCustomers'),
};

export const countSubscriptions: Job = {
  follows: [`${SUBSCRIPTIONS}/{id}`],
  settle: (_, context, path) => count(context, path, context.own.read<Subscription>(path)?.location, 'newSubscriptions'),
};
