import { TestBed } from '@angular/core/testing';
import { ActivatedRouteSnapshot, RouterStateSnapshot, UrlTree } from '@angular/router';
import { ToastController } from '@ionic/angular/toast-controller';

import type { Role } from '../../records/user';
import type { Access } from '../routes/page';
import { AuthService } from '../services/auth/auth.service';
import { Database } from '../services/database/database.service';
import { ThemeService } from '../services/theme/theme.service';
import { setScene } from '../testing';
import { enter } from './enter';

/** True or false, or where the visitor is sent instead. */
async function answer(access: Access, url = '/page'): Promise<boolean | string> {
  const answer = await TestBed.runInInjectionContext(() => enter(access)({} as ActivatedRouteSnapshot, { url } as RouterStateSnapshot));
  return answer instanceof UrlTree ? answer.toString() : (answer as boolean);
}

const all = async () => [await answer('public'), await answer('signed in'), await answer('staff'), await answer('manager')];

test.each<[who: string, user: string | null, roles: Role[], answers: (boolean | string)[]]>([
  ['a visitor', null, [], [true, '/signin', false, false]],
  ['a customer', 'anna', [], [true, true, false, false]],
  ['staff', 'anna', ['staff'], [true, true, true, false]],
  ['a manager', 'anna', ['manager'], [true, true, true, true]],
  ['a developer alone', 'anna', ['developer'], [true, true, false, false]],
])('%s passes where the access allows it, also before the roles are known', async (_who, user, roles, answers) => {
  await setScene({}, { user, roles });
  expect(await all()).toEqual(answers);
  Object.assign(TestBed.inject(AuthService), { staff: false, manager: false, director: false });
  expect(await all()).toEqual(answers);
});

test('staff who start without a connection wait for their page, and are not sent elsewhere', async () => {
  await setScene({}, { user: 'anna', roles: ['staff'] });
  TestBed.inject(AuthService).staff = false;
  vi.spyOn(TestBed.inject(Database), 'readList').mockRejectedValue(new Error('The client is offline.'));
  expect(await answer('staff')).toBe(true);
});

test('a visitor is told once to sign in, and led back to the last page he asked for', async () => {
  await setScene({}, { user: null });
  const create = vi.spyOn(TestBed.inject(ToastController), 'create');
  await answer('signed in', '/checkout');
  await answer('signed in', '/bookings?day=2');
  expect(create).toHaveBeenCalledTimes(1);
  expect(TestBed.inject(AuthService).signupRoute).toBe('/bookings?day=2');
});

test('while the app is locked only the locked page opens, and only then', async () => {
  await setScene({}, { roles: ['director'] });
  expect(await answer('public', '/locked')).toBe('/home');
  TestBed.inject(ThemeService).locked = true;
  expect([await answer('public'), await answer('manager'), await answer('public', '/locked')]).toEqual(['/locked', '/locked', true]);
});

test('an id with a slash in it names no page', async () => {
  await setScene();
  expect([await answer('public', '/pages/a%2Fb%2Fc'), await answer('public', '/signin?next=%2Fhome')]).toEqual(['/home', true]);
});
