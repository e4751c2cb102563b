import { inject, Injectable } from '@angular/core';
import {
  ActivatedRouteSnapshot,
  CanActivate,
  Event,
  NavigationEnd,
  NavigationSkipped,
  Router,
  RouterStateSnapshot,
  UrlTree,
} from '@angular/router';
import { ToastController } from '@ionic/angular/toast-controller';
import { filter, firstValueFrom, pairwise } from 'rxjs';

import type { Access } from '../routes/page';
import { AuthService } from '../services/auth/auth.service';
import { SignInService } from '../services/firebase/sign-in.service';
import { MUST_SIGN_IN } from '../services/uiFeedback/uiFeedback.service';

/** Lets anybody pass who is signed in. A visitor is sent to the sign-in page, which leads back here afterwards. */
@Injectable({ providedIn: 'root' })
export class GuardGuard implements CanActivate {
  private readonly signIn = inject(SignInService);
  private readonly auth = inject(AuthService);
  private readonly router = inject(Router);
  private readonly toasts = inject(ToastController);

  displayedToast = false;

  async canActivate(_route: ActivatedRouteSnapshot, { url }: RouterStateSnapshot) {
    return (await firstValueFrom(this.signIn.account)) ? true : this.toSignIn(url);
  }

  /**
   * Whoever signs out, perhaps in another window, leaves a page that is not for visitors. The next one to sign in is led back to it, but not to
   * one for staff: he may be none.
   */
  follow(): void {
    this.signIn.account.pipe(pairwise()).subscribe(([before, now]) => {
      let page = this.router.routerState.snapshot.root;
      while (page.firstChild) page = page.firstChild;
      const access = (page.data['access'] ?? 'public') as Access;
      if (!before || now || access === 'public') return;
      void this.router.navigateByUrl(access === 'signed in' ? this.toSignIn(this.router.url) : '/signin');
    });
  }

  private toSignIn(url: string): UrlTree {
    this.auth.signupRoute = url;
    void this.mustSignIn();
    return this.router.parseUrl('/signin');
  }

  async mustSignIn(): Promise<void> {
    if (this.displayedToast) return;
    this.displayedToast = true;
    // Skipped is the way back while the sign-in page has not opened yet.
    const elsewhere = (event: Event) => (event instanceof NavigationEnd || event instanceof NavigationSkipped) && event.url !== '/signin';
    const left = firstValueFrom(this.router.events.pipe(filter(elsewhere)), { defaultValue: null });
    const toast = await this.toasts.create({
      message: MUST_SIGN_IN,
      color: 'dark',
      buttons: [{ text: 'Ok', role: 'cancel' }],
      position: 'top', // on a phone the form's button stands below
    });
    await toast.present();
    await Promise.race([toast.onDidDismiss(), left]);
    await toast.dismiss(); // who has signed in, or looks round as a visitor, need not read it any more
    this.displayedToast = false;
  }
}
