import { friendshipsPath, type FriendEntry, type Friendship, type FriendStatus } from '../../src/records/friend';
import { userPath, type UserRecord } from '../../src/records/user';
import { personName } from '../../src/rules/person';
import type { Context } from '../context';
import { HttpError } from '../http';
import { notify } from '../jobs/notify';
import { text, type Answers, type Call } from './route';

const sidePath = (uid: string, friend: string) => `${friendshipsPath(uid)}/${friend}`;

/** Both sides always change together. */
const write = (context: Context, [uid, status]: [string, FriendStatus], [friend, friendStatus]: [string, FriendStatus], more = {}) =>
  context.own.batch((batch) => {
    const since = context.clock.now();
    batch.replace(sidePath(uid, friend), { id: friend, status, since, ...more });
    batch.replace(sidePath(friend, uid), { id: uid, status: friendStatus, since });
  });

const fullName = (user: UserRecord | null) => personName(user ?? {}).replace(/(^|\s)\S/g, (letter) => letter.toUpperCase()) || user?.email;

/**
 * One line of the friends page; null once the friend's account is gone. Whoever asks learns nothing about an address before its owner agrees,
 * not even the id: leaderboards show a name and a picture beside it.
 */
function entry({ own }: Context, { id: friend, status, asked }: Friendship): FriendEntry | null {
  const user = own.read<UserRecord>(userPath(friend ?? ''));
  if (!user) return null;
  const { uid, firstName, lastName, email, photo } = user;
  if (status !== 'requested') return { uid, firstName, lastName, email, photo, status };
  const address = asked ?? email;
  return { uid: address, firstName: null, lastName: null, email: address, photo: null, status };
}

/** The friendship that the caller means, by what he has been told of it. He may have asked somebody who has agreed since. */
function named({ uid, body }: Call, context: Context): Friendship | undefined {
  const friend = text(body, 'friendUid');
  const all = context.own.readList<Friendship>(friendshipsPath(uid));
  const by = (key: 'uid' | 'email') => all.find((friendship) => entry(context, friendship)?.[key] === friend);
  return by('uid') ?? by('email'); // another friend may have that address by now
}

export const FRIENDS: Answers<'friendsGet' | 'friendGet' | 'addFriend' | 'friendConfirm' | 'friendDelete'> = {
  friendsGet: ({ uid }, context) =>
    context.own.readList<Friendship>(friendshipsPath(uid)).flatMap((friendship) => entry(context, friendship) ?? []),

  friendGet(call, context) {
    const friendship = named(call, context);
    const friend = friendship && entry(context, friendship);
    if (!friend) throw new HttpError(404, 'not found');
    return friend;
  },

  async addFriend({ uid, body }, context) {
    const asked = text(body, 'email').toLowerCase();
    const friend = context.accounts.find(asked);
    if (!friend) throw new HttpError(404, 'not found');
    if (friend.uid === uid) throw new HttpError(400, 'Cannot become friends with yourself.');
    if (context.own.read(sidePath(uid, friend.uid))) throw new HttpError(409, 'You already have a friend with this email.');
    await write(context, [uid, 'requested'], [friend.uid, 'request'], { asked });
  },

  async friendConfirm(call, context) {
    const { uid } = call;
    const { id: friend, status } = named(call, context) ?? {};
    if (!friend || status !== 'request') throw new HttpError(404, 'not found');
    await write(context, [uid, 'confirmed'], [friend, 'confirmed']);
    const name = fullName(context.own.read<UserRecord>(userPath(uid)));
    await notify(context, friend, {
      title: 'Friend request accepted',
      body: `You and ${name} are friends now.`,
      route: '/profile/friends?mode=confirmed',
    });
  },

  async friendDelete(call, context) {
    const { uid } = call;
    const friend = named(call, context)?.id;
    if (!friend) return;
    await context.own.batch((batch) => {
      batch.remove(sidePath(uid, friend));
      batch.remove(sidePath(friend, uid));
    });
  },
};
