import { friendshipsPath, type FriendEntry, type Friendship, type FriendStatus } from '../../src/records/friend';
import { userPath, type UserRecord } from '../../src/records/user';
import { personName } from '../../src/rules/person';
import type { Context } from '../context';
import { HttpError } from '../http';
import { once } from '../jobs/marks';
import { addNotice, notify } from '../jobs/notify';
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
 * What somebody may see of his friendships, without those whose account is gone; `id` is the friend's. Whoever asks learns nothing about an address
 * before its owner agrees, not even the id: leaderboards show a name and a picture beside it.
 */
const friendsOf = ({ own }: Context, uid: string): { id: string; shown: FriendEntry }[] =>
  own.readList<Friendship>(friendshipsPath(uid)).flatMap(({ id, status, asked }) => {
    const user = own.read<UserRecord>(userPath(id));
    if (!user) return [];
    const { firstName, lastName, email, photo } = user;
    const address = asked ?? email;
    const unknown = { uid: address, firstName: null, lastName: null, email: address, photo: null, status };
    return { id, shown: status === 'requested' ? unknown : { uid: user.uid, firstName, lastName, email, photo, status } };
  });

/** The friend that the caller means, by what he has been told of him. He may have asked somebody who has agreed since. */
function named({ uid, body }: Call, context: Context): { id: string; shown: FriendEntry } | undefined {
  const name = text(body, 'friendUid');
  const friends = friendsOf(context, uid);
  return friends.find(({ shown }) => shown.uid === name) ?? friends.find(({ shown }) => shown.email === name); // another may have that address by now
}

export const friendCalls: Answers<'friendsGet' | 'friendGet' | 'addFriend' | 'friendConfirm' | 'friendDelete'> = {
  friendsGet: ({ uid }, context) => friendsOf(context, uid).map(({ shown }) => shown),

  friendGet(call, context) {
    const friend = named(call, context);
    if (!friend) throw new HttpError(404, 'not found');
    return friend.shown;
  },

  async addFriend({ uid, body }, context) {
    const asked = text(body, 'email').toLowerCase();
    const friend = context.accounts.find(asked);
    if (!friend) throw new HttpError(404, 'not found');
    if (friend.uid === uid) throw new HttpError(400, 'Cannot become friends with yourself.');
    if (context.own.read(sidePath(uid, friend.uid))) throw new HttpError(409, 'You already have a friend with this email.');
    await write(context, [uid, 'requested'], [friend.uid, 'request'], { asked });
    const name = fullName(context.own.read<UserRecord>(userPath(uid)));
    const notice = { title: 'Friend request', body: `${name} would like to be your friend.`, route: '/profile/friends?mode=requests' };
    // Whoever takes his request back and asks again bothers nobody twice.
    await once(context.own, sidePath(friend.uid, uid), 'told', (batch) => addNotice(batch, context, friend.uid, notice));
  },

  async friendConfirm(call, context) {
    const { uid } = call;
    const friend = named(call, context);
    if (friend?.shown.status !== 'request') throw new HttpError(404, 'not found');
    await write(context, [uid, 'confirmed'], [friend.id, 'confirmed']);
    const name = fullName(context.own.read<UserRecord>(userPath(uid)));
    await notify(context, friend.id, {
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
