import { friendshipsPath, type FriendEntry, type Friendship, type FriendStatus } from '../../src/records/friend';
import { userPath, type UserRecord } from '../../src/records/user';
import { personName } from '../../src/rules/person';
import type { Context } from '../context';
import { HttpError } from '../http';
import { notify } from '../jobs/notify';
import { id, text, type Answers } from './route';

const sidePath = (uid: string, friend: string) => `${friendshipsPath(uid)}/${friend}`;

/** Both sides always change together. */
const write = (context: Context, [uid, status]: [string, FriendStatus], [friend, friendStatus]: [string, FriendStatus]) =>
  context.own.batch((batch) => {
    const since = context.clock.now();
    batch.replace(sidePath(uid, friend), { id: friend, status, since });
    batch.replace(sidePath(friend, uid), { id: uid, status: friendStatus, since });
  });

const fullName = (user: UserRecord | null) => personName(user ?? {}).replace(/(^|\s)\S/g, (letter) => letter.toUpperCase()) || user?.email;

/** One line of the friends page; null once the friend's account is gone. */
function entry({ own }: Context, { id: friend, status }: Friendship): FriendEntry | null {
  const user = own.read<UserRecord>(userPath(friend ?? ''));
  return user && { uid: user.uid, firstName: user.firstName, lastName: user.lastName, email: user.email, photo: user.photo, status };
}

export const FRIENDS: Answers<'friendsGet' | 'friendGet' | 'addFriend' | 'friendConfirm' | 'friendDelete'> = {
  friendsGet: ({ uid }, context) =>
    context.own.readList<Friendship>(friendshipsPath(uid)).flatMap((friendship) => entry(context, friendship) ?? []),

  friendGet({ uid, body }, context) {
    const friendship = context.own.read<Friendship>(sidePath(uid, id(body, 'friendUid')));
    const friend = friendship && entry(context, friendship);
    if (!friend) throw new HttpError(404, 'not found');
    return friend;
  },

  async addFriend({ uid, body }, context) {
    const friend = context.accounts.find(text(body, 'email').toLowerCase());
    if (!friend) throw new HttpError(404, 'not found');
    if (friend.uid === uid) throw new HttpError(400, 'Cannot become friends with yourself.');
    if (context.own.read(sidePath(uid, friend.uid))) throw new HttpError(409, 'You already have a friend with this email.');
    await write(context, [uid, 'requested'], [friend.uid, 'request']);
  },

  async friendConfirm({ uid, body }, context) {
    const friend = id(body, 'friendUid');
    if (context.own.read<Friendship>(sidePath(uid, friend))?.status !== 'request') throw new HttpError(404, 'not found');
    await write(context, [uid, 'confirmed'], [friend, 'confirmed']);
    const name = fullName(context.own.read<UserRecord>(userPath(uid)));
    await notify(context, friend, {
      title: 'Friend request accepted',
      body: `You and ${name} are friends now.`,
      route: '/profile/friends?mode=confirmed',
    });
  },

  async friendDelete({ uid, body }, { own }) {
    const friend = id(body, 'friendUid');
    await own.batch((batch) => {
      batch.remove(sidePath(uid, friend));
      batch.remove(sidePath(friend, uid));
    });
  },
};
