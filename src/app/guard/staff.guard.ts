import { Injectable } from '@angular/core';

import { RoleGuard } from './role.guard';

@Injectable({ providedIn: 'root' })
export class StaffGuard extends RoleGuard {
  protected readonly roles = ['staff', 'manager', 'director'] as const;
}
