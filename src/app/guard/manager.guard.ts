import { Injectable } from '@angular/core';

import { RoleGuard } from './role.guard';

@Injectable({ providedIn: 'root' })
export class ManagerGuard extends RoleGuard {
  protected readonly roles = ['manager', 'director'] as const;
}
