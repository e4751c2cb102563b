import { inject } from '@angular/core';
import type { CanActivate } from '@angular/router';
import { firstValueFrom } from 'rxjs';

import { type GroupMembership, membershipsPath, type Role } from '../../records/user';
import { AuthService } from '../services/auth/auth.service';
import { Database } from '../services/database/database.service';
import { SignInService } from '../services/firebase/sign-in.service';

/** Lets whoever holds one of the roles pass, and refuses others without a word. */
export abstract class RoleGuard implements CanActivate {
  protected abstract readonly roles: readonly Exclude<Role, 'developer'>[];
  private readonly signIn = inject(SignInService);
  private readonly auth = inject(AuthService);
  private readonly database = inject(Database);

  async canActivate(): Promise<boolean> {
    if (this.roles.some((role) => this.auth[role])) return true;
    // The flags may be late, such as after a reload on a staff page: then the memberships themselves decide, once there is a connection.
    const account = await firstValueFrom(this.signIn.account);
    if (!account) return false;
    const groups = await firstValueFrom(this.database.liveList<GroupMembership>(membershipsPath(account.uid)));
    return this.roles.some((role) => groups.some(({ id }) => id === role));
  }
}
