import { TestBed } from '@angular/core/testing';

import type { FriendEntry } from '../../../records/friend';
import { noticesPath } from '../../../records/notice';
import { blankUser, userPath } from '../../../records/user';
import { FcmService } from '../../services/fcm/fcm.service';
import { SignInService } from '../../services/firebase/sign-in.service';
import { settled, showPage } from '../../testing';
import { FriendsPage } from './friends.page';
import { FriendsPageModule } from './friends.module';

const ben: FriendEntry = { uid: 'ben', firstName: 'ben', lastName: 'ode', email: 'ben@quellon.test', photo: null, status: 'request' };

const open = (friends: FriendEntry[], cloud = {}, mode = 'requests') =>
  showPage(
    FriendsPageModule,
    FriendsPage,
    {},
    {},
    { query: { mode }, cloud: { '/friends/get': () => structuredClone(friends), ...cloud } },
  );

test('a confirmed request becomes a friend', async () => {
  const friends: FriendEntry[] = [{ ...ben }, { ...ben, uid: 'zoe', status: 'requested' }];
  const confirm = ({ friendUid }: { friendUid: string }) => (friends.find(({ uid }) => uid === friendUid)!.status = 'confirmed');
  const { page, said } = await open(friends, { '/friend/confirm': confirm });
  expect(page.shown.map(({ uid }) => uid)).toEqual(['ben']);
  await page.confirmFriend('ben');
  expect([page.mode, page.shown.length, ...said]).toEqual(['confirmed', 1, 'Confirmed: Friend request confimed.']);
});

test('a request appears in its list when that is open, and as a toast over another one', async () => {
  const friends: FriendEntry[] = [];
  const url = '/profile/friends?mode=confirmed';
  const cloud = { '/friends/get': () => structuredClone(friends) };
  const { database, page, said } = await showPage(FriendsPageModule, FriendsPage, {}, {}, { url, query: { mode: 'confirmed' }, cloud });
  TestBed.inject(FcmService).listenToNotifications();
  const ask = (friend: FriendEntry) => {
    friends.push(friend);
    const notice = { title: 'Friend request', body: friend.uid, route: '/profile/friends?mode=requests', sentAt: new Date(), seen: false };
    return database.add(noticesPath('anna'), notice);
  };
  page.show('requests');
  await settled();
  await ask(ben);
  await vi.waitFor(() => expect(page.shown).toHaveLength(1));
  expect(said).toEqual([]);
  page.show('confirmed');
  await settled();
  await ask({ ...ben, uid: 'zoe' });
  await vi.waitFor(() => expect(said).toEqual(['Friend request : zoe']));
});

test.each([
  ['', 'Enter an email address.'],
  ['Anna@quellon.test', 'Cannot become friends with yourself.'],
  ['zoe@quellon', 'Email address is invalid.'],
  ['Ben@quellon.test', 'You already have a friend request  with this email.'],
  ['zoe@quellon.test', ''],
])('an address is checked before it is sent: "%s"', async (address, message) => {
  const { page } = await open([ben]);
  page.requestEmail = address;
  expect(page.isValidEmail()).toEqual({ valid: !message, message });
});

test('an address of nobody is told apart from other failures', async () => {
  const { page, said, world } = await open([]);
  page.requestEmail = 'zoe@quellon.test';
  await page.addFriend();
  world.cloud['/friend/request'] = () => {
    throw new Error('The server is tired.');
  };
  await page.addFriend();
  expect(said).toEqual([
    'Error: An error occurred. Cannot add friend.Not users found with this email address',
    'Error: An error occurred. Cannot add friend.',
  ]);
});

test('whoever signs in next sees his own friends', async () => {
  const lists = [[ben], []];
  const cloud = { '/friends/get': () => lists.shift() };
  const stored = { [userPath('zoe')]: blankUser('zoe', 'zoe@quellon.test', new Date(0)) };
  const { page, world } = await showPage(FriendsPageModule, FriendsPage, {}, stored, { query: { mode: 'requests' }, cloud });
  expect(page.shown).toHaveLength(1);
  world.passwords.set('zoe@quellon.test', 'secret');
  const signIn = TestBed.inject(SignInService);
  await signIn.signOut();
  await settled();
  expect(page.shown).toEqual([]);
  await signIn.signIn('zoe@quellon.test', 'secret');
  await settled();
  expect([page.shown, lists]).toEqual([[], []]);
});
