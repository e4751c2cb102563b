import { Component, input } from '@angular/core';

import type { UserGroupConfigurerResult } from '../../services/auth/menu-tools.service';
import { modalResult } from '../../services/overlays/modal-result';

/** Which records the members of one user group see. */
@Component({ standalone: false, template: '<app-modal-page title="Manager" [result]="result" />' })
export class StaffControlsUserGroupConfigurePage {
  readonly groupId = input.required<string>();
  /** Every address in the navigation: links to a record whose audience changes are told to the opener. */
  readonly flatpaths = input<string[]>([]);
  readonly intention = input(false);
  readonly result = modalResult<UserGroupConfigurerResult, 'adjust'>();
}
