import { Component, computed, inject, input } from '@angular/core';

import { type HomepageRule, newHomepageRule } from '../../../records/theme';
import { GroupsService } from '../../services/groups/groups.service';
import { LocationService } from '../../services/location/location.service';
import { modalResult } from '../../services/overlays/modal-result';
import type { Option } from '../../services/uiFeedback/uiFeedback.service';

/** One rule for the home page. An existing one is changed as it is typed; its list is stored by whoever opened this. */
@Component({ standalone: false, templateUrl: './pellion-pages-homepage.page.html' })
export class PellionPagesHomepagePage {
  readonly groups = inject(GroupsService);
  readonly places = inject(LocationService);
  readonly mode = input<'add' | 'edit'>('add');
  /** Where a new rule leads. */
  readonly route = input<string | null>(null);
  readonly page = input<HomepageRule>();
  readonly result = modalResult<HomepageRule, 'add' | 'edit'>();
  readonly rule = computed<HomepageRule>(() => this.page() ?? { ...newHomepageRule(), route: this.route() });

  readonly states: Option<HomepageRule['mode']>[] = [
    { value: 'authenticated', label: 'Logged In' },
    { value: 'unauthenticated', label: 'Not Logged In' },
    { value: 'signup', label: 'On Signup' },
    { value: 'platform', label: 'Platform' },
  ];
  readonly platforms: readonly HomepageRule['platform'][] = ['ios', 'android', 'desktop'];
}
