import { inject, Injectable } from '@angular/core';
import { Event, NavigationCancel, NavigationCancellationCode, NavigationError, Router } from '@angular/router';
import { filter, firstValueFrom } from 'rxjs';

import { SignInService } from '../firebase/sign-in.service';
import { HomeService } from './home.service';

/** What the router says of an address that no page has. */
const NO_PAGE = 4002;

const isRefused = (event: Event): boolean =>
  event instanceof NavigationCancel
    ? event.code === NavigationCancellationCode.GuardRejected
    : event instanceof NavigationError && (event.error as { code?: number }).code === NO_PAGE;

/** Leads on from addresses that are not for this user, or that there are not. The router alone leaves them in the address bar. */
@Injectable({ providedIn: 'root' })
export class RefusedAddressService {
  private readonly router = inject(Router);
  private readonly signIn = inject(SignInService);
  private readonly home = inject(HomeService);
  private ledHome = false;

  follow(): void {
    this.router.events.pipe(filter(isRefused)).subscribe(() => void this.leadOn());
  }

  private async leadOn(): Promise<void> {
    if (!this.router.lastSuccessfulNavigation()) {
      // A home that is not for this user either: the start says so, with the ways on.
      if (this.ledHome) return void this.router.navigateByUrl('/home');
      this.ledHome = true;
      await this.home.make((await firstValueFrom(this.signIn.account))?.uid ?? null);
    }
    // Only a typed address has no state of the router yet; it goes, and the page that stays has its own again.
    else if (!history.state) history.back();
  }
}
