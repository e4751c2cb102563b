import { inject, Type } from '@angular/core';
import { CanActivate, CanActivateFn, Router } from '@angular/router';

import type { Access } from '../routes/page';
import { ThemeService } from '../services/theme/theme.service';
import { GuardGuard } from './guard.guard';
import { ManagerGuard } from './manager.guard';
import { StaffGuard } from './staff.guard';

const GUARDS: Record<Access, Type<CanActivate> | null> = {
  public: null,
  'signed in': GuardGuard,
  staff: StaffGuard,
  manager: ManagerGuard,
};

/** Stands before every page: the locked page opens while the app is locked, and no other; then the page's own access counts. */
export const enter =
  (access: Access): CanActivateFn =>
  (route, state) => {
    const router = inject(Router);
    const { locked } = inject(ThemeService);
    if (locked !== (state.url === '/locked')) return router.parseUrl(locked ? '/locked' : '/home');
    // An id with a slash in it would lead to a record of another kind.
    if (/%2f/i.test(state.url.split('?')[0])) return router.parseUrl('/home');
    const guard = GUARDS[access];
    return !guard || inject(guard).canActivate(route, state);
  };
