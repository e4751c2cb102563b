import { inject } from '@angular/core';
import type { CanActivate } from '@angular/router';
import { firstValueFrom } from 'rxjs';

import type { Role } from '../../records/user';
import { AuthService } from '../services/auth/auth.service';
import { SignInService } from '../services/firebase/sign-in.service';

/** Lets whoever holds one of the roles pass, and refuses others without a word. */
export abstract class RoleGuard implements CanActivate {
  protected abstract readonly roles: readonly Exclude<Role, 'developer'>[];
  private readonly signIn = inject(SignInService);
  private readonly auth = inject(AuthService);

  async canActivate(): Promise<boolean> {
    if (this.roles.some((role) => this.auth[role])) return true;
    // The flags may be late, such as after a reload on a staff page: then the memberships themselves decide.
    const account = await firstValueFrom(this.signIn.account);
    if (!account) return false;
    const groups = await this.auth.checkMyGroups(account.uid).catch((): string[] => []);
    return this.roles.some((role) => groups.includes(role));
  }
}
