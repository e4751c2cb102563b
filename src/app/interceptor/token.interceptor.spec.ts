import { HTTP_INTERCEPTORS, HttpBackend, HttpClient, HttpRequest, HttpResponse } from '@angular/common/http';
import { TestBed } from '@angular/core/testing';
import { firstValueFrom, of, ReplaySubject } from 'rxjs';

import { environment } from '../../environments/environment';
import type { UserRecord } from '../../records/user';
import { AuthService } from '../services/auth/auth.service';
import { setScene } from '../testing';
import { TokenInterceptor } from './token.interceptor';

const own = environment.functionsURL;

/** What each call tells its address about the caller. */
async function sent(user: string | null, urls: string[]): Promise<(string | null)[]> {
  const backend = {
    handle: ({ headers }: HttpRequest<unknown>) => of(new HttpResponse({ body: headers.get('Authorization') })),
  };
  const providers = [
    { provide: HTTP_INTERCEPTORS, useClass: TokenInterceptor, multi: true },
    { provide: HttpBackend, useValue: backend },
  ];
  await setScene({}, { user, providers });
  return Promise.all(urls.map((url) => firstValueFrom(TestBed.inject(HttpClient).get<string | null>(url))));
}

test('only calls of the own cloud functions carry the token', async () => {
  const urls = [`${own}/stripeExpressApp/customer/`, `${own}.evil.example/x`, 'https://hooks.example/in', `${own}/oauthCallback?code=1`];
  expect(await sent('anna', urls)).toEqual(['Bearer token of anna', null, null, null]);
});

test('a call at the start waits until it is known who is there', async () => {
  expect(await sent('anna', [])).toEqual([]);
  const [auth, user] = [TestBed.inject(AuthService), new ReplaySubject<UserRecord | null>(1)];
  Object.assign(auth, { uid: null, user });
  const call = firstValueFrom(TestBed.inject(HttpClient).get(`${own}/stripeExpressApp/customer/`));
  auth.uid = 'anna';
  user.next(auth.userObject);
  expect(await call).toBe('Bearer token of anna');
});

test('a visitor has no token', async () => {
  expect(await sent(null, [`${own}/stripeExpressApp/users/checkPasswordUnknown`])).toEqual([null]);
});
