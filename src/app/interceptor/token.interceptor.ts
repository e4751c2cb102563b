import { HttpEvent, HttpHandler, HttpInterceptor, HttpRequest } from '@angular/common/http';
import { inject, Injectable, Injector } from '@angular/core';
import { Observable, of, switchMap, take } from 'rxjs';

import { environment } from '../../environments/environment';
import { AuthService } from '../services/auth/auth.service';

/** Tells the business's own cloud functions who calls. No other address ever gets the token. */
@Injectable()
export class TokenInterceptor implements HttpInterceptor {
  private readonly injector = inject(Injector);

  intercept(request: HttpRequest<unknown>, next: HttpHandler): Observable<HttpEvent<unknown>> {
    if (request.url.includes('oauthCallback') || !request.url.startsWith(`${environment.functionsURL}/`)) return next.handle(request);
    const auth = this.injector.get(AuthService); // at each call, because that service needs the HTTP client itself
    // A page that is opened by its address may ask before the app knows who is there.
    return auth.user.pipe(
      take(1),
      switchMap(() => (auth.uid ? auth.getUserIdToken() : of(null))),
      switchMap((token) => next.handle(token ? request.clone({ setHeaders: { Authorization: `Bearer ${token}` } }) : request)),
    );
  }
}
