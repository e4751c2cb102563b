import { TestBed } from '@angular/core/testing';

import { blankUser, userPath } from '../../../records/user';
import { setScene, settled } from '../../testing';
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
