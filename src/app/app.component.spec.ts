import { TestBed } from '@angular/core/testing';
import { Router } from '@angular/router';
import { SwUpdate } from '@angular/service-worker';
import { AlertController } from '@ionic/angular/alert-controller';
import { Platform } from '@ionic/angular/platform';
import { EMPTY } from 'rxjs';

import { FAILSAFE_LOCK_PATH } from '../records/failsafe-lock';
import { THEME } from '../records/theme';
import { AppComponent } from './app.component';
import { BlankPage } from './pages/blank/blank.page';
import { AuthService } from './services/auth/auth.service';
import { SignInService } from './services/firebase/sign-in.service';
import { Overlays } from './services/overlays/overlays.service';
import { ThemeService } from './services/theme/theme.service';
import { setScene, settled } from './testing';

/** Opens the app at an address. The router is ahead of the root screen, as with a slow sign-in service. `last` is home as the device knows it. */
async function start(address: string, user: string | null = 'anna', last: string | null = null, meanwhile = (_: Router) => {}) {
  const providers = [{ provide: SwUpdate, useValue: { versionUpdates: EMPTY, unrecoverable: EMPTY } }, Overlays];
  const scene = await setScene({ [THEME.path]: { ...THEME.blank(), homepage: 'checkout' } }, { user, providers });
  const [router, theme] = [TestBed.inject(Router), TestBed.inject(ThemeService)];
  await theme.loadThemeInInitializer();
  if (last) {
    theme.homeRoute = last;
    router.resetConfig([{ path: '', pathMatch: 'full', redirectTo: last }, ...router.config]);
  }
  await router.navigateByUrl(address);
  meanwhile(router);
  const app = TestBed.runInInjectionContext(() => new AppComponent());
  await settled();
  const pressBack = async () => {
    const register = (_priority: number, work: (next: () => void) => void) => work(() => {});
    TestBed.inject(Platform).backButton.next({ register } as never);
    await settled();
  };
  return { ...scene, app, router, theme, pressBack };
}

test('the app leads on from its start address, not from a page that was asked for', async () => {
  const home = await start('/home');
  expect([home.router.url, home.theme.homeRoute]).toEqual(['/checkout', '/checkout']);
  TestBed.resetTestingModule();
  const visitor = await start('/home', null);
  expect(visitor.router.url).toBe('/signin');
  TestBed.resetTestingModule();
  const deep = await start('/products/p1');
  expect([deep.router.url, deep.theme.homeRoute]).toEqual(['/products/p1', null]);
});

test('a page that is opened while home is looked up stays, however long it takes to load', async () => {
  let load = (_: boolean) => {};
  const loaded = new Promise<boolean>((resolve) => (load = resolve));
  const { router } = await start('/home', 'anna', null, (router) => {
    router.resetConfig([{ path: 'slow', canActivate: [() => loaded], children: [] }, ...router.config]);
    void router.navigateByUrl('/slow');
  });
  load(true);
  await settled();
  expect(router.url).toBe('/slow');
});

test('a page shows that it is on its way, until it is there, missed or no longer wanted', async () => {
  const { app, router } = await start('/products/p1');
  const answers: Record<string, { come: (routes: []) => void; fail: (reason: Error) => void }> = {};
  const slow = (path: string) => ({ path, loadChildren: () => new Promise<[]>((come, fail) => (answers[path] = { come, fail })) });
  router.resetConfig([...['there', 'missed', 'left'].map(slow), ...router.config]);
  const shown = (ring: boolean) => vi.waitFor(() => expect(app.fetching()).toBe(ring));
  for (const [path, end] of [
    ['there', () => answers['there'].come([])],
    ['missed', () => answers['missed'].fail(new Error('missed'))],
    ['left', () => router.navigateByUrl('/products/p1')],
  ] as const) {
    const opened = router.navigateByUrl(`/${path}`).catch(() => {});
    await shown(true);
    void end();
    await shown(false);
    await opened;
  }
});

test('the app begins at the home page of its last visit, and leads on when home is elsewhere by now', async () => {
  const { router, theme } = await start('/', 'anna', '/pages/old');
  expect([router.url, theme.homeRoute]).toEqual(['/checkout', '/checkout']);
  expect(JSON.parse(localStorage.getItem('home')!)).toEqual([['route', '/checkout']]); // for the next start
  TestBed.resetTestingModule();
  const shared = await start('/pages/old', 'anna', '/pages/old');
  expect(shared.router.url).toBe('/pages/old');
});

test('the start address leads home in the running app too; an unknown one is not found', async () => {
  const { router } = await start('/products/p1');
  const open = async (address: string) => {
    await router.navigateByUrl(address);
    const blank = TestBed.runInInjectionContext(() => new BlankPage());
    await blank.ionViewDidEnter();
    return router.url;
  };
  expect([await open('/home'), await open('/'), await open('/no/page')]).toEqual(['/checkout', '/checkout', '/no/page']);
});

test('the back button stays in the app: at home for a user, at the sign-in page for a visitor', async () => {
  const user = await start('/home');
  await user.pressBack();
  expect(user.router.url).toBe('/checkout');
  TestBed.resetTestingModule();
  const visitor = await start('/products/p1', null);
  await visitor.pressBack();
  expect(visitor.router.url).toBe('/signin');
});

test('the remote lock takes everybody to its page, out of any dialog, and lets them go home again', async () => {
  const { database, router, theme } = await start('/products/p1');
  const dialog = await TestBed.inject(AlertController).create({ header: 'Delete?' });
  await dialog.present();
  const after = async (state: unknown) => {
    await database.replace(FAILSAFE_LOCK_PATH, { state });
    await settled();
    return [theme.locked, router.url];
  };
  expect(await after('true')).toEqual([false, '/products/p1']);
  expect(dialog.isConnected).toBe(true);
  expect(await after(true)).toEqual([true, '/locked']);
  expect(dialog.isConnected).toBe(false);
  expect(await after(false)).toEqual([false, '/checkout']);
});

test('the next start after a sign-out begins where a visitor does, though the app is closed at once', async () => {
  const { theme } = await start('/home');
  await TestBed.inject(SignInService).signOut();
  await settled();
  expect([theme.homeRoute, localStorage.getItem('home')]).toEqual(['/signin', '[["route","/signin"]]']);
});

test.each([
  ['signed in', '/signin', '/page'],
  ['staff', '/signin', null],
  ['public', '/page', null],
])('whoever signs out in another window leaves a page that is not for visitors: %s', async (access, stands, later) => {
  const { router } = await start('/products/p1');
  router.resetConfig([{ path: 'page', data: { access }, children: [] }, ...router.config]);
  await router.navigateByUrl('/page');
  await TestBed.inject(SignInService).signOut();
  await settled();
  expect([router.url, TestBed.inject(AuthService).signupRoute]).toEqual([stands, later]);
});
