import { HttpErrorResponse } from '@angular/common/http';
import { TestBed } from '@angular/core/testing';

import type { CardSource } from '../../../records/payment';
import { blankUser, userPath } from '../../../records/user';
import { type Options, setScene, settled } from '../../testing';
import { SignInService } from '../firebase/sign-in.service';
import { Overlays } from '../overlays/overlays.service';
import { AuthService } from './auth.service';

test('whoever signs in after staff finds none of their dialogs and holds none of their roles, not even until his own are known', async () => {
  const stored = { [userPath('ben')]: blankUser('ben', 'ben@quellon.test', new Date(0)) };
  const { world, database } = await setScene(stored, { roles: ['staff', 'director'] });
  const auth = TestBed.inject(AuthService);
  const seen: unknown[] = [];
  auth.account.subscribe((uid) => seen.push([uid, auth.staff, auth.manager, auth.director, auth.mygroups.length]));
  world.passwords.set('ben@quellon.test', 'secret');
  const closeAll = vi.spyOn(TestBed.inject(Overlays), 'closeAll');
  await database.update(userPath('anna'), { phone: '1' });
  await settled();
  expect(closeAll).not.toHaveBeenCalled();
  await TestBed.inject(SignInService).signIn('ben@quellon.test', 'secret');
  await settled();
  expect(seen).toEqual([
    ['anna', true, false, true, 2],
    ['ben', false, false, false, 0],
  ]);
  expect(closeAll).toHaveBeenCalledOnce();
});

test('the saved cards stay while they are asked for again, also without an answer, and go with their owner', async () => {
  const card = { id: 'card_1' } as CardSource;
  const cloud: Options['cloud'] = { '/customer/': () => ({ sources: { data: [card] } }) };
  const stored = {
    [userPath('anna')]: { stripeCustomerId: 'cus_1' },
    [userPath('ben')]: blankUser('ben', 'ben@quellon.test', new Date(0)),
  };
  const { database, world } = await setScene(stored, { cloud });
  const auth = TestBed.inject(AuthService);
  await settled();
  cloud['/customer/'] = () => {
    throw new HttpErrorResponse({ status: 0 });
  };
  vi.spyOn(console, 'error').mockImplementation(() => {});
  await database.update(userPath('anna'), { lastPurchase: new Date() }); // every purchase does
  await settled();
  expect(auth.myPaymentSources).toEqual([card]);
  world.passwords.set('ben@quellon.test', 'secret');
  await TestBed.inject(SignInService).signIn('ben@quellon.test', 'secret');
  await settled();
  expect(auth.myPaymentSources).toEqual([]);
});
